using System.Text.Json;
using Xunit;

namespace Quillfen.Tests;

public class BigIntegerConverterTests
{
    static readonly JsonSerializerOptions options = new() { Converters = { new BigIntegerConverter() } };

    class Purse
    {
        public BigInteger gold { get; set; } = 1;
        public BigInteger? debt { get; set; }
    }

    [Theory]
    [InlineData("""{"gold":"-1500","debt":"1.2e30"}""", """{"gold":"-1500","debt":"1200000000000000000000000000000"}""")]
    [InlineData("""{"gold":"","debt":""}""", """{"gold":"0","debt":"0"}""")]
    [InlineData("""{"gold":null,"debt":null}""", """{"gold":"0","debt":"0"}""")]
    [InlineData("{}", """{"gold":"1","debt":null}""")]
    public void Reads_and_writes_amounts_as_texts(string json, string written) =>
        Assert.Equal(written, JsonSerializer.Serialize(JsonSerializer.Deserialize<Purse>(json, options), options));

    [Theory]
    [InlineData("""{"gold":5}""")]
    [InlineData("""{"debt":5}""")]
    [InlineData("""{"gold":true}""")]
    [InlineData("""{"gold":{}}""")]
    [InlineData("""{"gold":"12a"}""")]
    [InlineData("""{"gold":"5e"}""")]
    [InlineData("""{"gold":"1e999999999"}""")]
    public void Fails_the_whole_file_on_anything_else(string json)
    {
        var error = Assert.Throws<JsonException>(() => JsonSerializer.Deserialize<Purse>(json, options));
        Assert.NotNull(error.Path);
    }
}
