/*
 * Gives out politicians from gacha boxes in two ways. The first reward draws a number of times
 * from a named box and reports what PullGachaBox answers. The second asks an event's box for set
 * numbers by rarity, going from Legendary down to Common and carrying along what could not be
 * given, then shows the result and pays a resource for the rest. Its rarity counts come from the
 * reward's parameters through Wanted, which serves both the drawing and the text.
 */
namespace Quillfen;

/// <summary>Draws from a box of politicians. The box asks its own price.</summary>
sealed class PoliticianGachaBoxPullReward : RewardKind
{
    public override bool opensOnce => true;

    public override string? drawsKey => "count";

    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var (boxes, pulled) = (GachaBoxManager.instance, false);
        if (RewardHelper.GetPoliticianPullRewardName(reward) is { Length: > 0 } box)
            pulled = boxes.PullGachaBox(boxes.GetGachaBoxConfig(box), LimitDraws(RewardHelper.GetGachaBoxPullRewardAmount(reward)), false, false);
        else
            Log.Warning("Invalid or null Gacha Box Name");
        // Runs after a failed draw or an invalid name too, so whatever waits for the end of the
        // pull is told in either case.
        RewardHelper.GachaPullRewardEnd();
        return pulled;
    }

    public override string Description(RewardConfig reward) =>
        GachaBoxManager.instance.LocalizeGachaBoxPullDescription(RewardHelper.GetPoliticianPullRewardName(reward) ?? "");

    public override Dictionary<string, string> Words(RewardConfig reward) => new()
    {
        ["name"] = texts.GetText("politician_box_name_" + reward.parameters.Text("name")),
        ["amount"] = Digits(RewardHelper.GetGachaBoxPullRewardAmount(reward)),
    };

    public override string Summary(RewardConfig reward) =>
        $"GachaBoxPull {RewardHelper.GetPoliticianPullRewardName(reward)} {Digits(RewardHelper.GetGachaBoxPullRewardAmount(reward))}";
}

/// <summary>
/// Chosen rarities from an event's box. What a rarity can't give falls to the next lower one, and what is left in the end is paid in a resource.
/// </summary>
sealed class ItemFromGachaBoxByRarityReward : RewardKind
{
    /// <summary>
    /// The order matters: Apply hands shortfalls on from left to right, so a higher rarity has to
    /// stand before the lower ones.
    /// </summary>
    static readonly GachaBoxItemRarity[] s_rarities =
        [GachaBoxItemRarity.Legendary, GachaBoxItemRarity.Epic, GachaBoxItemRarity.Rare, GachaBoxItemRarity.Common];

    public override bool isBox => true;

    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var box = DictParserUtil.ParseString(reward.parameters);
        if (string.IsNullOrEmpty(box))
        {
            Log.Warning("Unable to apply gacha box reward. Fail trying to get gacha box name");
            return false;
        }
        var (boxes, missing, pulled) = (GachaBoxManager.instance, 0, new Dictionary<string, int>());
        var wasCompleted = boxes.IsGachaBoxCompleted(box); // Then its last prize is no news.
        // The sum is worked out before the call can change missing. With 1 Legendary still missing
        // and 2 Epic wanted, the Epic call asks for 3. What is missing after Common is left for
        // Compensate.
        foreach (var rarity in s_rarities)
            boxes.TryPullItemByRarity(box, missing + Wanted(reward, rarity), rarity, ref missing, ref pulled, out _);
        GachaBoxRevealDialog.Show(boxes.GetGachaBoxConfig(box), pulled, !wasCompleted && boxes.IsGachaBoxCompleted(box));
        // With nothing missing, Compensate isn't called and warns of nothing. One drawn item is
        // enough for success, even if the compensation then fails.
        var compensated = missing > 0 && Compensate(reward, missing);
        return pulled.Count > 0 || compensated;
    }

    static bool Compensate(RewardConfig reward, int missing)
    {
        // Pays per missing item: 500 each for 3 missing makes 1500. The cast comes before the
        // multiplication, so the product can't overflow an int.
        if (reward.parameters.Text("resourceType") is { Length: > 0 } resource)
            return ResourceReward.Pay(resource, (BigInteger)Int(reward) * missing, 1);
        Log.Warning("Unable to grant resources. Null or empty resource name");
        return false;
    }

    /// <summary>
    /// The rarity's own name is the key, such as "Epic"; a value that doesn't come back as an int
    /// counts as 0.
    /// </summary>
    static int Wanted(RewardConfig reward, GachaBoxItemRarity rarity) =>
        DictParserUtil.ParseDictionaryValue(reward.parameters, rarity.ToString(), DictParserUtil.ValueType.INT, false, false) as int? ?? 0;

    public override Dictionary<string, string> Words(RewardConfig reward) => new()
    {
        ["dynamicPullContent"] = string.Concat(s_rarities
            .Where(rarity => Wanted(reward, rarity) > 0)
            .Select(rarity => texts.GetText("rarity_loot_box", new() { ["amount"] = Digits(Wanted(reward, rarity)), ["rarity"] = rarity.ToString() }) + "\n")),
    };

    public override string Summary(RewardConfig reward) => "PullByRarityFrom " + reward.parameters.Text(DictParserKey.STRING);
}
