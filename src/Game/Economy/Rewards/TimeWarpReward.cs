/*
 * Grants income for a span of time, either at once or as a pack put aside. TimeWarpReward
 * multiplies its period by the count and has IdleManager process the result, while
 * TimeWarpPackReward only hands a pack name to UserManager. The texts of the first derive from the
 * same period; those of the second look the pack up by name.
 */
namespace Quillfen;

/// <summary>The income of some seconds, at once.</summary>
sealed class TimeWarpReward : RewardKind
{
    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var period = RewardHelper.GetTimeWarpRewardPeriod(reward);
        if (period < 1)
        {
            Log.Warning("Invalid TimeWarp period " + period);
            return false;
        }
        if (call.count < 1)
            return false;
        // A count of 3 with a period of 3600 processes 10800. The product is built as long and
        // capped, so a huge one becomes int.MaxValue instead of wrapping to a negative span.
        IdleManager.instance.ProcessTimeWarp((int)Math.Min((long)call.count * period, int.MaxValue), true);
        return true;
    }

    public override string Icon(RewardConfig reward) => SpriteManager.instance.GetSprite("TimeWarp_icon");

    public override string Name(RewardConfig reward) => texts.GetText("TimeWarp");

    public override string Amount(RewardConfig reward, int count) => Duration((long)count * RewardHelper.GetTimeWarpRewardPeriod(reward));

    public override string Description(RewardConfig reward) => texts.LocalizeTimeWarpRewardDescription(RewardHelper.GetTimeWarpRewardPeriod(reward));

    public override Dictionary<string, string> Words(RewardConfig reward) => new() { ["duration"] = Amount(reward, 1) };

    public override string LeaderboardText(RewardConfig reward) => Amount(reward, 1);

    public override string Summary(RewardConfig reward) => "TimeWarp " + Digits(RewardHelper.GetTimeWarpRewardPeriod(reward));
}

/// <summary>Time warps to keep for later.</summary>
sealed class TimeWarpPackReward : RewardKind
{
    public override bool opensOnce => true;

    /// <summary>
    /// Adds the pack with a single call and doesn't read call.count. The result is held back
    /// because TimeWarpPackAdded runs first, whichever way it went.
    /// </summary>
    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var added = UserManager.instance.AddTimeWarps(PackName(reward), GameMode.None);
        RewardHelper.TimeWarpPackAdded();
        return added;
    }

    public override Dictionary<string, string> Words(RewardConfig reward) => new() { ["packName"] = texts.GetLocalizedTimeWarpPackName(PackName(reward)) };

    /// <summary>
    /// Null when the shop has no item by the pack's name. An item without a matching pack still
    /// gets a summary, with 0 for amount and value.
    /// </summary>
    public override string? Summary(RewardConfig reward)
    {
        var name = PackName(reward);
        if (ShopManager.instance.GetShopItemConfigByName(name) is not { } shopItem)
            return null;
        var pack = InvestmentSpeedBoostManager.instance.GetTimeWarpPack(name);
        var bought = ShopManager.instance.GetShopItemPurchasedAmount(shopItem, GameManager.instance.gameMode);
        return $"Amount {pack?.amount ?? 0},value {pack?.period ?? 0},rebuy {bought}";
    }

    static string PackName(RewardConfig reward) => DictParserUtil.ParseString(reward.parameters) ?? "";
}
