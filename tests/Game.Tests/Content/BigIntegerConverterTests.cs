/*
 * Checks through JsonUtil that big amounts are read from JSON texts, written back as plain digits,
 * and refused in any other form.
 */
using System.Text.Json;
using Xunit;

namespace Quillfen.Tests;

public class BigIntegerConverterTests
{
    public sealed class Purse
    {
        /// <summary>
        /// Begins at 1 so that a missing key, which keeps the 1, differs from null or empty text,
        /// which give 0.
        /// </summary>
        public BigInteger gold = 1;
        public BigInteger? debt;
    }

    [Theory]
    [InlineData("""{"gold":"-1500","debt":"1.2e30"}""", """{"gold":"-1500","debt":"1200000000000000000000000000000"}""")]
    [InlineData("""{"gold":"","debt":""}""", """{"gold":"0","debt":"0"}""")]
    [InlineData("""{"gold":null,"debt":null}""", """{"gold":"0","debt":"0"}""")]
    [InlineData("{}", """{"gold":"1","debt":null}""")]
    public void Reads_and_writes_amounts_as_texts(string json, string written) =>
        Assert.Equal(written, JsonUtil.Serialize(JsonUtil.Deserialize<Purse>(json)));

    /// <summary>
    /// Even a plain number fails, since amounts must be texts, and so does an exponent too large to
    /// write out.
    /// </summary>
    [Theory]
    [InlineData("""{"gold":5}""")]
    [InlineData("""{"debt":5}""")]
    [InlineData("""{"gold":true}""")]
    [InlineData("""{"gold":{}}""")]
    [InlineData("""{"gold":"12a"}""")]
    [InlineData("""{"gold":"5e"}""")]
    [InlineData("""{"gold":"1e999999999"}""")]
    public void Fails_the_whole_file_on_anything_else(string json) =>
        Assert.Throws<JsonException>(() => JsonUtil.Deserialize<Purse>(json));
}
