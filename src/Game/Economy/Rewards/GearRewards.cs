namespace Quillfen;

/// <summary>Pieces of clothing. Whoever keeps the wardrobe listens for them.</summary>
abstract class GearReward : RewardKind
{
    public override bool isBox => true;

    /// <summary>The parameter that says where the pieces come from.</summary>
    protected abstract string sourceKey { get; }

    protected abstract bool TryGet(string source, out GearComponent? piece);

    public override bool Apply(RewardConfig reward, RewardCall call)
    {
        var source = reward.parameters.Text(sourceKey);
        if (string.IsNullOrEmpty(source))
        {
            Log.Warning("Invalid Item name " + source);
            return false;
        }
        var pieces = new List<GearComponent>();
        for (var draws = Int(reward); draws > 0; draws--)
        {
            if (TryGet(source, out var piece) && piece != null)
                pieces.Add(piece);
        }
        if (pieces.Count > 0)
            RewardHelper.RandomGearItemObtained(pieces, Box(reward));
        return pieces.Count > 0;
    }

    public override string Summary(RewardConfig reward) => $"{Digits(Int(reward))} {Box(reward)}";

    protected static string Box(RewardConfig reward) => reward.parameters.Text("boxName") ?? "";
}

/// <summary>Whatever a box holds.</summary>
sealed class GearBoxReward : GearReward
{
    protected override string sourceKey => "boxName";

    protected override bool TryGet(string source, out GearComponent? piece) => GearSystemManager.instance.TryGetRandomItemFromBox(source, out piece);

    public override string Icon(RewardConfig reward) =>
        SpriteManager.instance.GetSprite(SpriteManager.instance.GetSpriteName("CostumeBag_icon", true), "DefaultIcon");

    public override string Description(RewardConfig reward) => texts.LocalizeGearBoxRewardDescription(Box(reward), Int(reward));

    public override string LeaderboardText(RewardConfig reward) => texts.GetGearBoxName(Box(reward));
}

/// <summary>The very piece that is asked for.</summary>
sealed class TargetGearBoxReward : GearReward
{
    protected override string sourceKey => "itemName";

    protected override bool TryGet(string source, out GearComponent? piece) => GearSystemManager.instance.TryGetItemForTargetBox(source, out piece);
}
