namespace Quillfen;

/// <summary>Pieces of clothing. Whoever keeps the wardrobe listens for them.</summary>
abstract class GearReward : RewardKind
{
    public override bool isBox => true;

    public override string? drawsKey => DictParserKey.INT;

    /// <summary>The parameter that says where the pieces come from.</summary>
    protected abstract string sourceKey { get; }

    /// <summary>There is such a box or piece.</summary>
    protected abstract bool Exists(string source);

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
        for (var draws = LimitDraws(Int(reward)); draws > 0; draws--)
        {
            if (TryGet(source, out var piece) && piece != null)
                pieces.Add(piece);
        }
        if (pieces.Count > 0)
            RewardHelper.RandomGearItemObtained(pieces, Box(reward));
        return pieces.Count > 0;
    }

    /// <summary>Nobody pays for clothes that can't be given: the wardrobe may be closed, or have nothing of that kind.</summary>
    public override (string name, int count, int room)? GetNeed(RewardConfig reward) =>
        reward.parameters.Text(sourceKey) is { } source && GearSystemManager.instance.isActive && Exists(source) ? null : ("", 1, 0);

    public override string Amount(RewardConfig reward, int count) => Grouped((long)count * Int(reward));

    public override Dictionary<string, string> Words(RewardConfig reward) => new() { ["amount"] = Amount(reward, 1) };

    public override string Summary(RewardConfig reward) => $"{Digits(Int(reward))} {Box(reward)}";

    protected static bool HasPiece(string name) => GearSystemManager.instance.Items?.Any(item => item.name == name) == true;

    protected static string Box(RewardConfig reward) => reward.parameters.Text("boxName") ?? "";
}

/// <summary>Whatever a box holds.</summary>
sealed class GearBoxReward : GearReward
{
    protected override string sourceKey => "boxName";

    protected override bool Exists(string source) =>
        GearSystemManager.instance.gearContent?.gearBoxes?.Find(box => box.name == source) is { itemsAmount: > 0 } box && box.items.Keys.All(HasPiece);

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

    protected override bool Exists(string source) => HasPiece(source);

    protected override bool TryGet(string source, out GearComponent? piece) => GearSystemManager.instance.TryGetItemForTargetBox(source, out piece);
}
