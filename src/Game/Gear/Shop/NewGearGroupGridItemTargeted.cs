using System.Globalization;

namespace Quillfen;

/// <summary>The offer of the day: a piece that is missing from a set, beside somebody who wears what there is of it already.</summary>
public sealed class NewGearGroupGridItemTargeted : NewGearGroupGridItem, INotificableUIShopComponent
{
    /// <summary>Says how much is missing yet.</summary>
    public Text headline = null!;
    public Text setLabel = null!;

    /// <summary>The candidate.</summary>
    public Figure model = null!;
    public EquipGearUtil dresser = null!;

    public override void Populate(ShopItemConfig newConfig, string newOrigin, string prefabName, ShopSection newSection)
    {
        base.Populate(newConfig, newOrigin, prefabName, newSection);
        UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, TryShowDotNotification());
        if (gear.TryGetGearSetForItem(config.targetPiece, out var set) && gear.TryGetItemsLeftToSetCompletion(set, out var missing))
            PopulateSet(set, missing);
    }

    /// <summary>The player hasn't seen this one yet.</summary>
    public bool TryShowDotNotification() => UserManager.instance.GetFlag(GearSystemManager.SHOW_OFFER_DOT, GameMode.Default);

    void PopulateSet(GearSet set, List<string> missing)
    {
        var texts = LocalizationManager.instance;
        headline.Value = texts.GetText(missing.Count > 1 ? "gear_pieces_to_go" : "gear_piece_to_go", new() { ["count"] = missing.Count.ToString(CultureInfo.InvariantCulture) });
        setLabel.Value = texts.GetText("gear_piece_of_set", new() { ["set"] = texts.GetGearSetName(set.name) });
        if (CandidateManager.instance.GetCandidate() is { } candidate)
            model.Skin = $"{candidate.alignment}_{candidate.gender}";
        dresser.TryOn(new() { items = [.. set.items.Except(missing)] });
    }
}
