namespace Quillfen;

/// <summary>An amount of a resource that is left to chance.</summary>
sealed class ResourceGamblingReward : RewardKind
{
    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var type = RewardHelper.GetResourceRewardType(reward);
        var options = GamblingRewardConfig.ReadAll(reward.parameters);
        BigInteger? amount = null;
        var paid = false;
        for (var roll = 0; roll < call.count; roll++)
        {
            // Odds that don't add up to 1 leave rolls without a winner; those repeat the last prize.
            amount = Draw(options, Chance.Roll())?.resourceAmount ?? amount;
            paid |= amount != null && ResourceReward.Pay(type, amount, 1);
        }
        return paid;
    }

    static GamblingRewardConfig? Draw(List<GamblingRewardConfig> options, float roll)
    {
        var sum = 0f;
        foreach (var option in options)
        {
            if (roll <= sum + option.probability)
                return option;
            sum += option.probability;
        }
        return null;
    }

    public override string Icon(RewardConfig reward) => SpriteManager.instance.GetResourceIcon(RewardHelper.GetResourceRewardType(reward) ?? "");

    public override string Amount(RewardConfig reward, int count) => "";
}
