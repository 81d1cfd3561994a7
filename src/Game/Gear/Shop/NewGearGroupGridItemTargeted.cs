using System.Globalization;

namespace Quillfen;

/// <summary>The offer of the day: a piece that is missing from a set, beside the candidate who wears what there is of it already.</summary>
public sealed class NewGearGroupGridItemTargeted : NewGearGroupGridItem, INotificableUIShopComponent
{
    /// <summary>Says how much is missing yet.</summary>
    public Text headline = null!;
    public Text setLabel = null!;
    public Figure model = null!;
    public EquipGearUtil dresser = null!;

    int m_missing = -1;

    public override void Populate(ShopItemConfig newConfig, string newOrigin, string prefabName, ShopSection newSection)
    {
        if (CandidateManager.instance.GetCandidate() is { } candidate)
            model.Skin = $"{candidate.alignment}_{candidate.gender}";
        base.Populate(newConfig, newOrigin, prefabName, newSection);
        UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, TryShowDotNotification());
    }

    public override void Refresh()
    {
        base.Refresh();
        if (gear.TryGetGearSetForItem(config.targetPiece, out var set) && gear.TryGetItemsLeftToSetCompletion(set, out var missing) && missing.Count != m_missing)
            ShowSet(set, missing);
    }

    /// <summary>The player hasn't seen this one yet.</summary>
    public bool TryShowDotNotification() => UserManager.instance.GetFlag(GearSystemManager.SHOW_OFFER_DOT, GameMode.Default);

    void ShowSet(GearSet set, List<string> missing)
    {
        m_missing = missing.Count;
        var texts = LocalizationManager.instance;
        headline.Value = texts.GetText(m_missing switch { 0 => "gear_no_piece_to_go", 1 => "gear_piece_to_go", _ => "gear_pieces_to_go" },
            new() { ["count"] = m_missing.ToString(CultureInfo.InvariantCulture) });
        setLabel.Value = texts.GetText("gear_piece_of_set", new() { ["set"] = texts.GetGearSetName(set.name) });
        dresser.TryOn(set.items.Except(missing));
    }
}
