namespace Quillfen;

/// <summary>What rewards contain, and whether the player has room for it. Asking a reward for something that its kind doesn't have is logged.</summary>
public static partial class RewardHelper
{
    const int MOST_DRAWS = 50;

    // ---- Items ----

    public static string? GetItemRewardName(RewardConfig? reward) => Is(reward, RewardType.Item) ? reward!.parameters.Text("name") : null;

    public static string? GetItemRewardNameOnIndex(List<RewardConfig>? rewards, int index) => GetRewardParemeterOnIndex(rewards, index, "name");

    public static int GetItemRewardCount(RewardConfig? reward) => Is(reward, RewardType.Item) ? reward!.parameters.Whole("count") ?? 1 : 1;

    public static bool WithinItemRewardLimits(RewardConfig? reward, int count) =>
        reward is not { type: RewardType.Item } || ItemReward.Room(reward) >= (long)count * GetItemRewardCount(reward);

    // ---- Spells ----

    public static string? GetSpellRewardName(RewardConfig? reward) => Is(reward, RewardType.Spell) ? reward!.parameters.Text("name") : null;

    /// <summary>The first spell of the list that has a name.</summary>
    public static string? GetSpellRewardName(IList<RewardConfig>? rewards)
    {
        var names = (rewards ?? []).Where(reward => reward is { type: RewardType.Spell }).Select(GetSpellRewardName).ToList();
        return names.Find(name => !string.IsNullOrEmpty(name)) ?? names.FirstOrDefault();
    }

    public static int GetSpellRewardCount(RewardConfig? reward) => Is(reward, RewardType.Spell) ? reward!.parameters.Whole("count") ?? 1 : 1;

    public static bool WithinSpellRewardLimits(RewardConfig? reward) =>
        reward is not { type: RewardType.Spell } || SpellReward.Room(reward) >= GetSpellRewardCount(reward);

    // ---- Resources and time ----

    public static string? GetResourceRewardType(RewardConfig? reward) =>
        reward is { type: RewardType.ResourceGambling } || Is(reward, RewardType.Resource) ? reward!.parameters.Text("resourceType") : null;

    public static BigInteger? GetResourceRewardAmount(RewardConfig? reward) =>
        Is(reward, RewardType.Resource) ? reward!.parameters.Amount("resourceAmount") : null;

    public static bool ContainsResourceRewardType(IList<RewardConfig>? rewards, string resourceType) =>
        !string.IsNullOrEmpty(resourceType) && rewards?.Any(reward => GetResourceRewardType(reward) == resourceType) == true;

    /// <summary>What the list pays in all, by resource.</summary>
    public static Dictionary<string, BigInteger> GetAllResourceRewardAmounts(IList<RewardConfig>? rewards)
    {
        var amounts = new Dictionary<string, BigInteger>();
        foreach (var reward in (rewards ?? []).Where(reward => reward is { type: RewardType.Resource }))
        {
            if (GetResourceRewardType(reward) is { Length: > 0 } type && GetResourceRewardAmount(reward) is { } amount && amount > 0)
                amounts[type] = amounts.GetValueOrDefault(type) + amount;
        }
        return amounts;
    }

    /// <summary>Seconds.</summary>
    public static int GetTimeWarpRewardPeriod(RewardConfig? reward) => Is(reward, RewardType.TimeWarp) ? reward!.parameters.Whole("period") ?? 0 : 0;

    // ---- Boxes ----

    public static int GetPullRewardCount(RewardConfig? reward) =>
        Is(reward, RewardType.PoliticianGachaBoxPull) ? reward!.parameters.Whole("count") ?? 0 : 0;

    public static int GetGachaBoxPullRewardAmount(RewardConfig? reward) =>
        Is(reward, RewardType.PoliticianGachaBoxPull) ? reward!.parameters.Whole("count") ?? 1 : 1;

    public static string? GetPoliticianPullRewardName(RewardConfig? reward)
    {
        if (!Is(reward, RewardType.PoliticianGachaBoxPull))
            return "";
        if (reward!.parameters == null)
            Log.Warning("Reward parameter == null");
        return reward.parameters?.ContainsKey("name") == true ? reward.parameters.Text("name") : "";
    }

    public static string? GetGearBoxRewardName(RewardConfig? reward) =>
        reward is { type: RewardType.TargetGearBox } || Is(reward, RewardType.GearBox) ? reward!.parameters.Text("boxName") : null;

    public static int GetGearBoxRewardAmount(RewardConfig? reward)
    {
        if (reward is not { type: RewardType.TargetGearBox } && !Is(reward, RewardType.GearBox))
            return 0;
        if (reward!.parameters != null)
            return DictParserUtil.ParseInt(reward.parameters);
        Log.Warning("Unable to get gear reward amount. Null parameters");
        return 0;
    }

    public static string? GetTargetItemName(RewardConfig? reward) => Is(reward, RewardType.TargetGearBox) ? reward!.parameters.Text("itemName") : null;

    public static string? GetSurpriseBoxName(RewardConfig? reward)
    {
        if (ReadSurpriseBox(reward, "boxName") is not { } value)
            return null;
        if (value is not string)
            Log.Info("Result is not compatible with string type parsing");
        return value as string;
    }

    public static int GetSurpriseBoxPullAmount(RewardConfig? reward)
    {
        if (ReadSurpriseBox(reward, "pullAmount") == null)
            return 0;
        var amount = reward!.parameters.Whole("pullAmount") ?? 0;
        if (amount == 0)
            Log.Info("Result is not compatible with int type parsing");
        return amount;
    }

    // ---- All kinds ----

    /// <summary>What it gives is in the game's content. Items of past events aren't, but may come back.</summary>
    public static bool IsKnown(RewardConfig reward) => reward.type != RewardType.Item || ItemManager.instance.GetItemConfig(GetItemRewardName(reward)) != null;

    /// <summary>The player can't have any more of it.</summary>
    public static bool IsMaxed(RewardConfig? reward)
    {
        if (reward != null)
            return RewardKind.Of(reward).IsMaxed(reward);
        Log.Warning("Null reward config");
        return false;
    }

    public static int GetRewardsAmount(List<RewardConfig>? rewards) => rewards?.Count ?? 0;

    public static string? GetRewardParemeterOnIndex(List<RewardConfig>? rewards, int index, string parameter)
    {
        if (rewards != null)
            return rewards.ElementAtOrDefault(index)?.parameters.Text(parameter);
        Log.Warning("Invalid reward");
        return null;
    }

    /// <summary>How often the player has room for the reward.</summary>
    public static int GetRewardLimit(RewardConfig? reward) => reward == null ? int.MaxValue : GetRewardsLimit([reward]);

    /// <summary>How often the player has room for all of them together. Who takes a price for them asks this first.</summary>
    public static int GetRewardsLimit(IList<RewardConfig>? rewards)
    {
        var needs = new Dictionary<(RewardType, string), (long count, int room)>();
        foreach (var reward in rewards ?? [])
        {
            if (reward == null || RewardKind.Of(reward).GetNeed(reward) is not { room: < int.MaxValue } need)
                continue;
            var thing = (reward.type, need.name);
            needs[thing] = (needs.GetValueOrDefault(thing).count + Math.Max(need.count, 1), need.room);
        }
        return (int)needs.Values.Select(need => need.room / need.count).DefaultIfEmpty(int.MaxValue).Min();
    }

    /// <summary>How many of it <see cref="GiveAtOnce"/> can give: nobody wants to watch a thousand draws.</summary>
    public static int GetMostAtOnce(RewardConfig reward) => RewardKind.Of(reward) switch
    {
        { opensOnce: false } => int.MaxValue,
        { drawsKey: { } draws } => Math.Max(MOST_DRAWS / Math.Max(reward.parameters.Whole(draws) ?? 1, 1), 1),
        _ => 1,
    };

    /// <summary>The text that is shown after the reward was given, or null.</summary>
    public static string? GetRewardDialogTextKey(RewardConfig? reward) => reward?.parameters.Text("rewardTextKey");

    static bool Is(RewardConfig? reward, RewardType type)
    {
        if (reward?.type == type)
            return true;
        Log.Warning("Invalid reward");
        return false;
    }

    static object? ReadSurpriseBox(RewardConfig? reward, string key)
    {
        if (reward == null)
            Log.Warning("Null reward reference");
        else if (reward.type != RewardType.SurpriseBoxPull)
            Log.Info($"Trying to obtain reward name from reward type {reward.type} as SurpriseBoxPull type reward");
        else if (reward.parameters == null)
            Log.Info("Null reward parameters");
        else if (reward.parameters.GetValueOrDefault(key) is { } value)
            return value;
        else
            Log.Info($"Key '{key}' missing in reward parameters");
        return null;
    }
}
