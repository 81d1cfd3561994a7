namespace Quillfen;

/// <summary>
/// Gives the player rewards: everything that the game gives comes from here. RewardHelper.Queries.cs tells what rewards contain, RewardHelper.Texts.cs has
/// their pictures and texts.
/// </summary>
public static partial class RewardHelper
{
    /// <summary>So deep can boxes lie in boxes. Only a box that contains itself goes deeper.</summary>
    const int DEEPEST = 8;

    /// <summary>How many rewards contain the one that is being given. Whoever gives its content later sets this again.</summary>
    internal static int depth { get; set; }

    /// <summary>The player has got more time warps to keep.</summary>
    public static readonly Callbacks OnTimeWarpPackAdded = new();
    /// <summary>The draws of a reward are over.</summary>
    public static readonly Callbacks OnGachaPullRewardEnd = new();
    /// <summary>Raised with pieces of clothing that were won, and their box. The wardrobe adds them to the player's.</summary>
    public static readonly Callbacks<List<GearComponent>, string> OnRandomGearItemObtained = new();

    public static void TimeWarpPackAdded() => OnTimeWarpPackAdded.Raise();

    public static void GachaPullRewardEnd() => OnGachaPullRewardEnd.Raise();

    public static void RandomGearItemObtained(List<GearComponent> gearItems, string context) => OnRandomGearItemObtained.Raise(gearItems, context);

    /// <summary>
    /// Gives each reward so many times, and answers whether the player got all of them. One that can't be given holds none of the others back.
    /// </summary>
    public static bool ApplyRewards(IList<RewardConfig>? rewards, int count, int applyTimestamp, bool applyEffect, string? context)
    {
        var all = true;
        foreach (var reward in rewards ?? [])
            all &= ApplyReward(reward, count, applyTimestamp, applyEffect, context);
        return all;
    }

    /// <summary>
    /// Gives a reward so many times, and answers whether the player got it; boxes, banks and packs open once whatever the count. The timestamp is the moment
    /// from which a spell runs, 0 for now. The context is the sale that the reward was bought in, if any.
    /// </summary>
    public static bool ApplyReward(RewardConfig? reward, int count, int applyTimestamp, bool applyEffect, string? context)
    {
        if (reward == null)
        {
            Log.Warning("Invalid reward");
            return false;
        }
        if (depth >= DEEPEST)
        {
            Log.Error($"A reward of type {reward.type} contains itself: {string.Join(", ", (reward.parameters ?? []).Select(pair => $"{pair.Key} {pair.Value}"))}");
            return false;
        }
        SessionManager.instance.Touch();
        var kind = RewardKind.Of(reward);
        var applied = false;
        depth++;
        try
        {
            applied = kind.Apply(reward, new(count, applyTimestamp, applyEffect, context));
        }
        finally
        {
            depth--;
        }
        if (!applied && kind.isBox)
            Log.Warning("Unable to apply reward " + reward.type);
        if (applied && GetRewardDialogTextKey(reward) is { Length: > 0 } key)
            DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Hatsoff, LocalizationManager.instance.GetText(key), null);
        return applied;
    }

    /// <summary>Gives so many of each at once: what opens only once gets all the draws. Answers whether the player got anything.</summary>
    public static bool GiveAtOnce(IList<RewardConfig> rewards, int count)
    {
        var isGiven = false;
        foreach (var reward in rewards)
            isGiven |= ApplyReward(Gather(reward, count), count, 0, true, null);
        return isGiven;
    }

    /// <summary>One box with as many draws as <paramref name="count"/> of them.</summary>
    static RewardConfig Gather(RewardConfig reward, int count) => count > 1 && RewardKind.Of(reward).drawsKey is { } draws
        ? new() { type = reward.type, parameters = new(reward.parameters ?? []) { [draws] = (long)count * (reward.parameters.Whole(draws) ?? 1) } }
        : reward;
}
