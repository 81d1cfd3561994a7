/*
 * Measures frequent questions to the game's managers and helpers against the running game that the
 * base class provides. The costs, conditions and reward are parsed once, when the object is made,
 * so the benchmarks do not time the reading of JSON. Prepare stocks the goods that the costs ask
 * for.
 */
using BenchmarkDotNet.Attributes;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>What the rows and dots of every screen ask again and again: how much there is, whether it is enough, and whether something is open yet.</summary>
public class GoodsBench : RunningGame
{
    /// <summary>
    /// Amounts appear both as text and as a number.
    /// </summary>
    readonly List<CostConfig> costs = JsonUtil.Deserialize<List<CostConfig>>("""
        [
          { "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "25" } },
          { "type": "Item", "parameters": { "name": "CampaignButton", "count": 2 } }
        ]
        """)!;

    readonly List<Dictionary<string, object?>> prereqs = JsonUtil.Deserialize<List<Dictionary<string, object?>>>("""
        [
          { "type": "flag", "string": "bench", "bool": false },
          { "type": "ascensionLevel", "int": 0 },
          { "type": "logicalConnector", "operator": "or", "prerequisites": [{ "type": "candidateLevel", "int": 0 }, { "type": "disabled", "bool": true }] }
        ]
        """)!;

    readonly RewardConfig reward = JsonUtil.Deserialize<RewardConfig>("""{ "type": "Resource", "parameters": { "resourceType": "Epic", "resourceAmount": "1" } }""")!;

    /// <summary>
    /// Adds far more than three times the costs, 75 Premium and 6 buttons, so CheckPurchase has to
    /// look at both and cannot stop at a shortage.
    /// </summary>
    protected override void Prepare()
    {
        ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, 1_000_000);
        ItemManager.instance.AddItem("CampaignButton", 1000, true);
    }

    [Benchmark]
    public Quillfen.BigInteger ReadResource() => ResourceManager.instance.GetResource(ResourceType.POINTS, GameMode.None);

    [Benchmark]
    public bool CheckPurchase() => CostHelper.CanCoverCosts(costs, 3);

    [Benchmark]
    public bool CheckPrerequisites() => PrerequisiteHelper.CheckPrerequisites(prereqs);

    /// <summary>
    /// Unlike the questions above, this changes the game: the reward is applied anew with each
    /// call.
    /// </summary>
    [Benchmark]
    public void GiveReward() => RewardHelper.ApplyReward(reward, 1, 0, true, null);
}
