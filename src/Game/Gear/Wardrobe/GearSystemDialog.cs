/*
 * Runs the wardrobe from opening to closing. Populate hooks up the events, fills the mirror and
 * the carousel and starts on the dresser with nothing chosen. The tabs switch between the dresser
 * and the sets of one rarity, of which only one is visible. A choice in the carousel arrives in
 * CarouselItemSelectedCallback, which keeps the name for the equip button; the equip event then
 * comes back and refreshes the mirror and the button.
 */
namespace Quillfen;

/// <summary>
/// The wardrobe. In the mirror stands whoever runs, between the four pieces that they wear. Below it lies the dresser with all that is owned, or the sets of
/// one rarity. What is in the mirror is in GearSystemDialog.Mirror.cs.
/// </summary>
public sealed partial class GearSystemDialog : BaseDialog
{
    const string DRESSER = "dresser";

    public static class Events
    {
        public static readonly Callbacks OnShow = new();
        public static readonly Callbacks OnClose = new();
    }

    /// <summary>The dresser and a tab for each rarity.</summary>
    public Tabs tabs = null!;
    public SceneObject dresserPanel = null!;
    public GearCarouselFilter carouselFilter = null!;

    /// <summary>What is chosen in the dresser, and what it does.</summary>
    public Text selectedName = null!;
    public Text selectedRarity = null!;
    public Text gearCarouselItemBonusDescription = null!;
    public Button equipButton = null!;
    public Text equipLabel = null!;
    public CellList gearSetsVerticalGrid = null!;
    public Button shopButton = null!;

    /// <summary>Stands where the player has no piece.</summary>
    public Text emptyNote = null!;

    /// <summary>Pieces that the player hasn't looked at before this visit.</summary>
    readonly HashSet<string> m_news = [];
    /// <summary>
    /// The name that the equip button acts on, "" for none. It outlives a stacked dialog, so that
    /// OnUnstacked can choose it again.
    /// </summary>
    string m_selectedItemToEquip = "";
    SceneObject? m_pointer;

    static GearSystemManager gear => GearSystemManager.instance;

    static LocalizationManager texts => LocalizationManager.instance;

    public void Populate()
    {
        // The methods below read gear.Model without a null check, so nothing may be filled while
        // the system is inactive.
        if (!gear.isActive)
        {
            Log.Warning("Unable to populate. Gear system is not active");
            return;
        }
        Listen();
        SetTitleText(texts.GetText("GearDialogTitle"));
        FindNews();
        PopulateMirror();
        carouselFilter.Populate(CarouselItemSelectedCallback);
        ShowDreeser(true);
        CarouselItemSelectedCallback("");
        shopButton.Object.SetActive(FindShop() != null);
        // Reads the button's state, so the line above has to set it first.
        emptyNote.Value = texts.GetText(shopButton.Object.ActiveSelf ? "gear_dresser_empty" : "gear_dresser_empty_no_shop");
        AnalyticsHelper.TrackNavActionEvent("main_menu", "wardrobe", "", "open", null);
    }

    /// <summary>Who knows the wardrobe, but not the boutique, is shown the way there.</summary>
    public override void Show(bool isUnstacking)
    {
        // Hooked up before OnShow is raised and the base shows the dialog, so that a pointer asked
        // for from then on is heard.
        if (TutorialManager.instance.IsTutorialFinished(TutorialName.GEAR) && !TutorialManager.instance.IsTutorialFinished(TutorialName.GEARSHOP))
            GearShopTutorial.Events.OnShowPointer.Add(ShowShopButtonPointer);
        Events.OnShow.Raise();
        base.Show(isUnstacking);
    }

    public override void Close()
    {
        // While closing is disabled nobody is told of a close, though the base method is still
        // called.
        if (!disableClose)
            Events.OnClose.Raise();
        base.Close();
    }

    /// <summary>Something may have been bought meanwhile.</summary>
    public override void OnUnstacked()
    {
        base.OnUnstacked();
        CarouselItemSelectedCallback(m_selectedItemToEquip);
        // Only an open rarity tab needs its rows filled again; the dresser has no list of sets.
        if (tabs.Chosen is not ("" or DRESSER))
            ShowSetByType(tabs.Chosen);
    }

    // ---- Below the mirror ----

    /// <summary>Bound to the tabs, which are called like the rarities.</summary>
    public void OnTabChosen(string tab)
    {
        if (tab == DRESSER)
            ShowDreeser(true);
        else
            ShowSetByType(tab);
    }

    /// <param name="rarity">As "epic".</param>
    public void ShowSetByType(string rarity)
    {
        // Runs before the rows are filled, since they take their dots from m_news.
        FindNews();
        ShowDreeser(false);
        tabs.Chosen = rarity;
        // The tab's name must match the enum name exactly: "epic" finds the sets whose rarity is
        // epic, "Epic" finds none. Without sets the grid is filled with nothing.
        var sets = gear.TryGetGearSets(out var all) ? all.Where(set => set.rarity.ToString() == rarity) : [];
        gearSetsVerticalGrid.Fill<GearSetGridItem, GearSet>(sets, (row, set) => row.Populate(set, m_news));
        if (tabs.Object.Find(rarity) is { } tab)
            UIUtil.SetNotificationDotVisibility(tab, false);
    }

    public void ShowDreeser(bool show)
    {
        dresserPanel.SetActive(show);
        gearSetsVerticalGrid.Object.SetActive(!show);
        if (show)
            tabs.Chosen = DRESSER;
    }

    // ---- The chosen piece ----

    /// <summary>"" for none.</summary>
    public void CarouselItemSelectedCallback(string itemName)
    {
        // Stored before the lookup, so a name that isn't found is kept too, while the labels and
        // the button are hidden.
        m_selectedItemToEquip = itemName;
        var item = itemName != "" && gear.TryGetGearItemByName(itemName, out var found) ? found : null;
        selectedName.Value = item == null ? "" : texts.GetGearComponentName(itemName);
        selectedName.Object.SetActive(item != null);
        selectedRarity.Value = GearLook.Name(item?.rarity ?? GearRarity.none);
        selectedRarity.Object.SetActive(item != null);
        // With nothing chosen the text depends on the model: at least one entry in items asks the
        // player to choose, none gives the other note.
        gearCarouselItemBonusDescription.Value = item != null ? Describe(item) : texts.GetText(gear.Model!.items!.Count > 0 ? "gear_choose" : "gear_choose_none");
        RefreshEquipButton(item);
    }

    public void OnClickEquipItem() => GearSystemManager.Events.EquipItem(m_selectedItemToEquip);

    // ---- The boutique ----

    public void ShowShopPanel()
    {
        if (FindShop() is { } shop)
            ShopManager.instance.PurchaseShopItem(shop, "", null);
        else
            Log.Warning("Unable to open shop gear panel. Null shop item reference");
    }

    protected override void OnDestroy() => GearShopTutorial.Events.OnShowPointer.Remove(ShowShopButtonPointer);

    static ShopItemConfig? FindShop() =>
        ShopManager.instance.TryGetShopItemConfigs(out var items) ? items.Find(item => item.purchaseType == ShopItemPurchaseType.NewGearGroup) : null;

    /// <summary>
    /// Names the wearers instead of the bonus while the prerequisites aren't met. If they name both
    /// a gender and an alignment, both lines appear, even when only one of them is unmet. If they
    /// name neither, the bonus is described after all.
    /// </summary>
    static string Describe(GearComponent item)
    {
        if (!PrerequisiteHelper.CheckPrerequisites(item.prereqs))
        {
            var wearers = new List<string>();
            if (PrerequisiteHelper.TryGetGenderFromPrereq(item.prereqs, out var gender))
                wearers.Add(texts.GetText("gear_only_by", new() { ["who"] = gender }));
            if (PrerequisiteHelper.TryGetAlignmentFromPrereq(item.prereqs, out var alignment))
                wearers.Add(texts.GetText("gear_only_by", new() { ["who"] = alignment }));
            if (wearers.Count > 0)
                return string.Join('\n', wearers);
        }
        return texts.GetGearItemBonusDescription(item.name);
    }

    void Listen()
    {
        NewGearGroupPurchaseDialog.Events.OnShowDialog.Add(DestroyShopPointer);
        NewGearGroupPurchaseDialogPopup.Events.OnShowDialog.Add(DestroyShopPointer);
        GearSystemManager.Events.OnGearItemEquiped.Add(SetEquipedItem);
        GearSystemManager.Events.OnCheckForSetFullyEquipedComplete.Add(TryShowSetBonus);
        // The event's value becomes the show argument. It is raised with true, so putting on a
        // whole set leads back to the dresser.
        GearSetGridItem.Events.OnSetEquiped.Add(ShowDreeser);
        GearSlotItem.Events.OnClick.Add(OnSlotClick);
    }

    /// <summary>From the next visit on they are old.</summary>
    void FindNews()
    {
        // The seen list is the model's own, so what is added here is remembered there. With a, b
        // and c owned and a seen, b and c become news and all three are seen. A second call finds
        // nothing new, but m_news only grows, so b and c keep their dots for this visit.
        var (owned, seen) = (gear.Model!.items!.Keys, gear.Model.seenItems!);
        m_news.UnionWith(owned.Except(seen));
        seen.AddRange(m_news.Except(seen).ToArray());
    }

    void RefreshEquipButton(GearComponent? item)
    {
        equipButton.Object.SetActive(item != null);
        var isWorn = item != null && gear.Model!.equiped!.Contains(item.name);
        // A worn piece can't be equipped again, and one whose prerequisites fail can't be equipped
        // at all. The button is still visible in both cases.
        equipButton.Interactable = !isWorn && PrerequisiteHelper.CheckPrerequisites(item?.prereqs);
        equipLabel.Value = texts.GetText(isWorn ? "gear_worn" : "gear_equip");
    }

    /// <summary>What is worn there can be read below.</summary>
    void OnSlotClick(GearSetPiece piece)
    {
        // The sets may be in front, so the dresser is brought out before the carousel scrolls in
        // it. If the place is empty, only the carousel's tab changes and the chosen piece stays.
        ShowDreeser(true);
        carouselFilter.Show(piece);
    }

    void ShowShopButtonPointer()
    {
        // Unhooks itself, so that one visit gets one pointer.
        GearShopTutorial.Events.OnShowPointer.Remove(ShowShopButtonPointer);
        DestroyShopPointer();
        m_pointer = TutorialPointer.PointAt(shopButton.Object, Vector2.Zero, 0);
    }

    /// <summary>
    /// Can be called at any time and repeatedly, as both shop dialogs do through their events:
    /// without a pointer it does nothing.
    /// </summary>
    void DestroyShopPointer()
    {
        if (m_pointer != null)
            m_pointer.Destroy();
        m_pointer = null;
    }
}
