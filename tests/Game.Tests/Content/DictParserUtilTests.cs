using System.Globalization;
using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

public class DictParserUtilTests
{
    [Theory]
    [InlineData("""{"int":12}""", "12", null)]
    [InlineData("""{"int":" -12 "}""", "-12", null)]
    [InlineData("""{"int":3.0}""", "3", null)]
    [InlineData("""{"int":2.5}""", "0", "Error: Unable to parse int value: 2.5")]
    [InlineData("""{"int":2147483648}""", "0", "Error: Unable to parse int value: 2147483648")]
    [InlineData("""{"int":true}""", "0", "Error: Unable to parse int value: True")]
    [InlineData("""{"int":null}""", "0", "Warning: Dictionary value is missing: int")]
    [InlineData("""{"bool":true}""", "True", null)]
    [InlineData("""{"bool":"TRUE"}""", "True", null)]
    [InlineData("""{"bool":1}""", "False", "Error: Unable to parse bool value: 1")]
    [InlineData("""{"name":"ada"}""", "ada", null)]
    [InlineData("""{"name":5}""", null, "Error: Unable to parse string value: 5")]
    [InlineData("""{"bigInt":"1.5e30"}""", "1500000000000000000000000000000", null)]
    [InlineData("""{"bigInt":null}""", "0", "Warning: Dictionary value is missing: bigInt")]
    [InlineData("""{"bigInt":"lots"}""", "0", "Error: Unable to parse bigInt value: lots")]
    [InlineData("""{"date":"2024-02-29"}""", "1709164800", null)]
    [InlineData("""{"date":"2024-02-29 12:30"}""", "1709209800", null)]
    [InlineData("""{"date":"2024-02-29T12:30:00+02:00"}""", "1709202600", null)]
    [InlineData("""{"date":"2100-01-01"}""", "2147483647", null)]
    [InlineData("""{"date":"someday"}""", "0", "Error: Unable to parse date value: someday")]
    [InlineData("""{"date":1709164800}""", "0", "Error: Unable to parse date value: 1709164800")]
    [InlineData("""{"comparisonType":"lt"}""", "lt", null)]
    [InlineData("""{"comparisonType":""}""", "ge", null)]
    [InlineData("""{"gameMode":"UserEvent"}""", "UserEvent", null)]
    [InlineData("""{"gameMode":null}""", "None", null)]
    [InlineData("""{"gameMode":"userevent"}""", "None", "Warning: userevent is not a member of the Quillfen.GameMode enumerator.")]
    [InlineData("""{"list":["Android","WebGLPlayer"]}""", "Android,WebGLPlayer", null)]
    [InlineData("""{"list":"Android"}""", null, "Error: Unable to parse list value: \"Android\"")]
    [InlineData("""{"dictionary":{"b":"2e3","a":"1"}}""", "b=2000,a=1", null)]
    public void Values_are_read_as_what_their_key_promises(string json, string? expected, string? complaint)
    {
        using var log = new LogCapture();
        CultureInfo.CurrentCulture = GermanCulture.Make();
        var dict = JsonUtil.Deserialize<Parameters>(json)!;

        object? value = dict.Keys.Single() switch
        {
            "int" => DictParserUtil.ParseInt(dict),
            "bool" => DictParserUtil.ParseBool(dict),
            "name" => DictParserUtil.ParseName(dict),
            "bigInt" => DictParserUtil.ParseBigInt(dict),
            "date" => DictParserUtil.ParseDate(dict),
            "comparisonType" => DictParserUtil.ParseComparisonType(dict, "ge"),
            "gameMode" => DictParserUtil.ParseGameMode(dict, false),
            "list" => Joined(DictParserUtil.ParseList<string>(dict)),
            "dictionary" => Joined(DictParserUtil.ParseDictionary<string, BigInteger>(dict)?.Select(entry => $"{entry.Key}={entry.Value}")),
            var key => throw new ArgumentException(key),
        };

        Assert.Equal(expected, value?.ToString());
        Assert.Equal(complaint == null ? 0 : 1, log.Lines.Count);
        Assert.StartsWith(complaint ?? "", log.Lines.FirstOrDefault() ?? "");
    }

    [Fact]
    public void Nested_lists_hold_parameter_dictionaries_again()
    {
        var objective = JsonUtil.Deserialize<Parameters>("""{"list":[{"type":"stat","int":5},{"type":"all","list":[{"int":6}]}]}""");

        var parts = DictParserUtil.ParseList<Parameters>(objective)!;

        Assert.Equal("stat", DictParserUtil.ParseType(parts[0]));
        Assert.Equal(6, DictParserUtil.ParseInt(DictParserUtil.ParseList<Parameters>(parts[1])![0]));
    }

    [Fact]
    public void No_dictionary_reads_as_nothing()
    {
        using var log = new LogCapture();

        Assert.Equal(0, DictParserUtil.ParseCount(null));
        Assert.Null(DictParserUtil.ParseList<string>(null));
        Assert.Equal(["Error: Dictionary is empty.", "Error: Dictionary is empty."], log.Lines);
    }

    static string? Joined(IEnumerable<string>? texts) => texts == null ? null : string.Join(',', texts);
}
