namespace Quillfen;

/// <summary>
/// A set in the wardrobe: what is missing is a shadow. A complete one has its badge and asks to be worn, and lights up when it is.
/// </summary>
public sealed class GearSetGridItem : Component
{
    static readonly SKColor s_unearned = Theme.Color("disabled/85");

    public static class Events
    {
        /// <summary>Raised with true when a whole set was put on.</summary>
        public static readonly Callbacks<bool> OnSetEquiped = new();
    }

    /// <summary>All but the badge, and what is there in its place while the set is worn.</summary>
    public SceneObject card = null!;
    public GearSetBanner banner = null!;
    public Text gearTitle = null!;
    public Text gearSetDescription = null!;
    public GearMini[] pieces = [];

    /// <summary>How many are missing still.</summary>
    public Text progressText = null!;
    public Image badge = null!;

    /// <summary>Who may wear it, if not everybody.</summary>
    public Image alignmentContainer = null!;
    public Image genderContainer = null!;
    public Button equipButton = null!;

    GearSet m_gearSet = new();

    static GearSystemManager gear => GearSystemManager.instance;

    /// <param name="gearSet">The set.</param>
    /// <param name="news">Pieces that get a dot.</param>
    public void Populate(GearSet gearSet, IReadOnlySet<string> news)
    {
        m_gearSet = gearSet;
        GearSystemManager.Events.OnGearItemAddedToModel.Add(OnItemAdded);
        GearSystemManager.Events.OnCheckForSetFullyEquipedComplete.Add(Refresh);
        // Whatever was bought, in the shop or in the window that opens from here.
        NewGearGroupPurchaseDialog.Events.OnPurchaseCallbackComplete.Add(Refresh);
        NewGearGroupPurchaseDialogPopup.Events.OnPurchaseCallbackComplete.Add(Refresh);
        var texts = LocalizationManager.instance;
        gearTitle.Value = texts.GetGearSetName(gearSet.name);
        gearSetDescription.Value = texts.GetGearSetDescription(gearSet.name);
        for (var i = 0; i < pieces.Length; i++)
            UIUtil.SetNotificationDotVisibility(pieces[i].Object, news.Contains(gearSet.items.ElementAtOrDefault(i) ?? ""));
        ShowWearers();
        Refresh();
    }

    /// <summary>Puts on all of it.</summary>
    public void OnClickEquip()
    {
        if (!gear.IsGearSetComplete(m_gearSet, out _) || !PrerequisiteHelper.CheckPrerequisites(m_gearSet.prereqs))
            return;
        m_gearSet.items.ForEach(GearSystemManager.Events.EquipItem);
        Events.OnSetEquiped.Raise(true);
    }

    /// <summary>What the badge brings, and what it is for.</summary>
    public void OnBadgeClick()
    {
        var (texts, name) = (LocalizationManager.instance, m_gearSet.completionBadge);
        GearLook.Tell(badge.Object, name, $"{texts.GetGearComponentDescription(name)}\n\n{texts.GetText(InventoryGridItem.BADGE_INFO + name)}");
    }

    void OnItemAdded(GearComponent item) => Refresh();

    void Refresh()
    {
        for (var i = 0; i < pieces.Length; i++)
        {
            var name = m_gearSet.items.ElementAtOrDefault(i);
            pieces[i].Populate(name, gear.GetGearItemAmount(name) > 0);
        }
        var isComplete = gear.IsGearSetComplete(m_gearSet, out var owned);
        var isWorn = isComplete && gear.IsSetFullyEquiped(m_gearSet);
        badge.Sprite = SpriteManager.instance.GetGearItemIconUi(m_gearSet.completionBadge);
        badge.Wash = isComplete ? SKColors.Transparent : s_unearned;
        equipButton.Object.SetActive(isComplete);
        equipButton.Interactable = PrerequisiteHelper.CheckPrerequisites(m_gearSet.prereqs);
        progressText.Object.SetActive(!isComplete);
        progressText.Value = LocalizationManager.instance.GetText("gear_missing_" + m_gearSet.name, new() { ["owned"] = Digits(owned), ["total"] = Digits(m_gearSet.items.Count) });
        card.SetActive(!isWorn);
        banner.Object.SetActive(isWorn);
        if (isWorn)
            banner.Populate(m_gearSet);
    }

    void ShowWearers()
    {
        genderContainer.Object.SetActive(PrerequisiteHelper.TryGetGenderFromPrereq(m_gearSet.prereqs, out var gender));
        alignmentContainer.Object.SetActive(PrerequisiteHelper.TryGetAlignmentFromPrereq(m_gearSet.prereqs, out var alignment));
        if (genderContainer.Object.ActiveSelf)
            genderContainer.Sprite = SpriteManager.instance.GetGenderSprite(gender);
        if (alignmentContainer.Object.ActiveSelf)
            alignmentContainer.Sprite = SpriteManager.instance.GetAlignmentSprite(alignment);
    }

    static string Digits(int number) => number.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
