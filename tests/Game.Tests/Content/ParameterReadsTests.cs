using System.Text.Json.Nodes;
using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

public sealed class ParameterReadsTests(SmallStore store) : IClassFixture<SmallStore>
{
    /// <summary>The price of an item, the number in a prize, the option of an effect and a value of a JSON tree.</summary>
    [Theory]
    [InlineData("7", 7)]
    [InlineData("2.5", 2)]
    [InlineData("3.5", 4)]
    [InlineData("\"2.5\"", 2)]
    [InlineData("\" 12 \"", 12)]
    [InlineData("1e3", 1000)]
    public void A_number_is_the_same_for_everybody(string json, int number)
    {
        store.Hold("crumb 0");
        var parameters = JsonUtil.Deserialize<Parameters>($$"""{ "name": "crumb", "count": {{json}} }""")!;
        Assert.Equal(number.ToString("#,##0"), CostHelper.LocalizeCostAmount(new() { type = CostType.Item, parameters = parameters }, 1));
        Assert.Equal(number, RewardHelper.GetItemRewardCount(new() { type = RewardType.Item, parameters = parameters }));
        Assert.Equal(number, BaseEffect.CreateEffect("BaseEffect", parameters, "", 0)!.GetOptionCount());
        Assert.Equal(number, JsonNode.Parse(json).Int());
    }
}
