using System.Text.Json.Nodes;
using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

public class JsonUtilTests
{
    [Fact]
    public void Values_of_open_kind_keep_their_kind_and_order()
    {
        const string json = """{"text":"é'","whole":9007199254740993,"part":1.0,"yes":true,"none":null,"z":{"b":[1,{"c":2}],"a":1}}""";

        var values = JsonUtil.Deserialize<Parameters>(json)!;
        var plain = JsonUtil.DeserializeDictionary(json);

        Assert.Equal(["é'", 9007199254740993L, 1.0, true, null], values.Values.Take(5));
        Assert.IsType<JsonObject>(values["z"]);
        Assert.Equal(json.Replace("1.0", "1"), JsonUtil.Serialize(values));
        Assert.Equal(2L, ((Parameters)((object?[])((Parameters)plain["z"]!)["b"]!)[1]!)["c"]);
    }

    [Theory]
    [InlineData(typeof(Dictionary<int, BigInteger?>), """{"20":"1e3","3":null}""", """{"20":"1000","3":"0"}""")]
    [InlineData(typeof(Dictionary<LocalNotificationType, bool>), """{"shop":false,"3":true}""", """{"Shop":false,"EventStart":true}""")]
    [InlineData(typeof(List<List<GearExchange>>), """[[{"type":"EPIC","amount":2}],null,[]]""", """[[{"type":"epic","amount":2}],null,[]]""")]
    [InlineData(typeof(List<DateTime>), """["2024-02-29T20:30:00+02:00","2024-02-29 20:30"]""", """["2024-02-29T18:30:00Z","2024-02-29T20:30:00Z"]""")]
    [InlineData(typeof(List<float?>), """[0.1,16777216,"Infinity",null]""", """[0.1,16777216,"Infinity",null]""")]
    [InlineData(typeof(GearSystemContent), """{"gearComponents":null,"gearBoxes":[null,{"name":null}]}""",
        """{"gearComponents":[],"gearBoxes":[{"name":"","items":{},"rarity":"none","completeItemList":[],"itemsAmount":0}]}""")]
    public void Config_fields_come_in_many_shapes(Type type, string json, string expected) =>
        Assert.Equal(expected, JsonUtil.Serialize(JsonUtil.Deserialize(json, type)));

    [Theory]
    [InlineData("id", "9007199254740993", 9007199254740993, false)]
    [InlineData("idText", "42", 42, false)]
    [InlineData("on", "true", 0, true)]
    [InlineData("part", "2.75", 3, false)]
    [InlineData("urls", null, 0, false)]
    [InlineData("missing", null, 0, false)]
    public void A_tree_reads_as_absent_what_it_lacks(string name, string? text, long number, bool truth)
    {
        var member = JsonNode.Parse("""{"id":9007199254740993,"idText":"42","on":true,"part":2.75,"urls":{"Android":"x"}}""").Member(name);

        Assert.Equal((text, number, truth), (member.Text(), member.Long(), member.Bool()));
        Assert.Null(member.Member("Deeper").Member("still").Text());
    }
}
