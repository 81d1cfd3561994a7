/*
 * Casts a spell as soon as the reward is applied, in as many stacks as the reward and the call ask
 * for together. Apply checks the name and the amount, and SpellManager does the casting and
 * answers whether it worked. Room asks the same manager how much more fits; Apply, GetNeed and
 * IsMaxed build on it.
 */
namespace Quillfen;

/// <summary>A spell, cast at once.</summary>
sealed class SpellReward : RewardKind
{
    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var spell = RewardHelper.GetSpellRewardName(reward);
        if (string.IsNullOrEmpty(spell))
        {
            Log.Warning("Invalid spell name.");
            return false;
        }
        // Multiplied as long, since two large ints could overflow. A count of 3 with 2 stacks each
        // gives 6.
        var stacks = (long)call.count * RewardHelper.GetSpellRewardCount(reward);
        if (stacks < 1)
        {
            Log.Warning("Invalid spell count " + stacks);
            return false;
        }
        // With fillsUp, 6 stacks and room for 4 cast 4, and no room casts nothing and returns
        // false. Otherwise the cap only keeps the cast to int below intact.
        stacks = Math.Min(stacks, call.fillsUp ? Room(reward) : int.MaxValue);
        return stacks > 0 && SpellManager.instance.CastSpell(spell, (int)stacks, call.applyTimestamp);
    }

    /// <summary>How many more stacks can run.</summary>
    public static int Room(RewardConfig reward) =>
        reward.parameters.Text("name") is { Length: > 0 } spell ? SpellManager.instance.GetAvailableStacks(spell) : int.MaxValue;

    public override (string name, int count, int room)? GetNeed(RewardConfig reward) =>
        (RewardHelper.GetSpellRewardName(reward) ?? "", RewardHelper.GetSpellRewardCount(reward), Room(reward));

    /// <summary>
    /// A reward without a name has int.MaxValue room, so it doesn't count as maxed.
    /// </summary>
    public override bool IsMaxed(RewardConfig reward) => Room(reward) < 1;

    public override string Description(RewardConfig reward) =>
        SpellManager.instance.LocalizeSpellEffects(RewardHelper.GetSpellRewardName(reward) ?? "", RewardHelper.GetSpellRewardCount(reward)) ?? "";

    public override Dictionary<string, string> Words(RewardConfig reward) =>
        new() { ["spellDescription"] = SpellManager.instance.GetLocalizedSpellDescription(RewardHelper.GetSpellRewardName(reward) ?? "") };

    public override string Summary(RewardConfig reward) => $"+{Digits(RewardHelper.GetSpellRewardCount(reward))} {RewardHelper.GetSpellRewardName(reward)}";
}
