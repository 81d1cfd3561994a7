using System.Globalization;

namespace Quillfen;

/// <summary>
/// The page of the upgrades: first what the player can pay, the cheapest on top. New ones are put on it as soon as they are on offer
/// (<see cref="UpgradeNotificationProcess"/>), and what was bought is gone with a bang.
/// </summary>
public sealed partial class UpgradesDialog : BaseDialog, IEnumeratorPopulate
{
    const float UPDATE_INTERVAL = 1;

    /// <summary>With so many rows there are sure to be more soon.</summary>
    const int FEW = 4;

    static readonly Price s_nothingToBuy = new("button-disabled", "", "$buy_all_nothing") { isOffered = false };

    /// <summary>Equal to null while there is no such page.</summary>
    public static UpgradesDialog instance { get; private set; } = null!;

    /// <summary>The way to the endorsements, for those who have any.</summary>
    public SceneObject endorsementsContainer = null!;
    public Text endorsementsHeader = null!;

    /// <summary>What a live event pays with.</summary>
    public ResourcesPanel resourcesPanel = null!;
    public Text upgradesHeader = null!;
    public SceneObject secretUpgradesHeaderContainer = null!;
    public Text secretUpgradesHeader = null!;
    public PriceButton buyAllUpgradesContainer = null!;
    public CellList upgradesGridLayout = null!;

    /// <summary>Below the first upgrades: there will be more.</summary>
    public SceneObject fewNote = null!;

    /// <summary>In front of the rows, for the stars that are left of one.</summary>
    public SceneObject pfxLayer = null!;

    readonly List<UpgradeItemConfig> m_upgrades = [];
    List<UpgradeItemConfig> m_shownUpgrades = [];
    readonly Interval m_refresh = new(UPDATE_INTERVAL);
    int m_lastSoundFrame;

    public bool populated { get; private set; }

    static UpgradeManager upgrades => UpgradeManager.instance;

    public Steps Populate()
    {
        RefreshEndorsements();
        m_upgrades.Clear();
        m_upgrades.AddRange(upgrades.GetPurchasableUpgradeItemConfigs() ?? []);
        RefreshUpgrades();
        yield return Wait.Frame;
        var resources = ResourceManager.instance.eventResourceTypes;
        var paysWithThem = GameManager.instance.gameMode == GameMode.UserEvent && resources.Count > 0;
        resourcesPanel.Object.SetActive(paysWithThem);
        if (paysWithThem)
            resourcesPanel.Populate(resources);
        populated = true;
    }

    // ---- The rows ----

    /// <summary>An upgrade has come on offer.</summary>
    public void PushNewUpgrade(UpgradeItemConfig upgrade)
    {
        if (IsUpgradeGridItem(upgrade.name))
            return;
        m_upgrades.Add(upgrade);
        RefreshUpgrades();
    }

    /// <summary>It can be bought here; what was bought can't.</summary>
    public bool IsUpgradeGridItem(string upgradeName) => m_upgrades.Exists(upgrade => upgrade.name == upgradeName);

    public UpgradeGridItem? GetUpgradeGridItem(string upgradeName) =>
        m_upgrades.Find(upgrade => upgrade.name == upgradeName) is { } upgrade ? upgradesGridLayout.CellOf<UpgradeGridItem>(upgrade) : null;

    public void RefreshUpgrades()
    {
        RefreshHeaders();
        var sorted = UpgradeGridSort(m_upgrades);
        if (sorted.Count == 0 || !sorted.SequenceEqual(m_shownUpgrades)) // The empty page says so from the start.
            upgradesGridLayout.Fill(m_shownUpgrades = sorted, (UpgradeGridItem row, UpgradeItemConfig upgrade) => row.Populate(upgrade));
        fewNote.SetActive(sorted.Count is > 0 and <= FEW && GameManager.instance.gameMode == GameMode.Default && HasRoomForNote()
            && TutorialManager.instance.IsFTUEFinished()); // Until then the narrator stands there.
        foreach (var row in upgradesGridLayout.Cells<UpgradeGridItem>())
            row.RefreshReach();
    }

    /// <summary>Buys as far down the list as the money goes.</summary>
    public void PurchaseAllAvailableUpgrades()
    {
        foreach (var upgrade in FindAffordableTogether(out _))
        {
            if (ResourceManager.instance.HasResourceAmounts(upgrade.adjustedCost)) // Several may cost the same rare thing.
                upgrades.PurchaseUpgrade(upgrade.name);
        }
    }

    // ---- The rest of the page ----

    public void RefreshEndorsements()
    {
        var isReady = EndorsementManager.instance.IsReady();
        endorsementsContainer.SetActive(isReady);
        if (!isReady)
            return;
        var points = StringUtil.AddCommasAtThousands(EndorsementManager.instance.GetAvailablePoints());
        endorsementsHeader.Value = LocalizationManager.instance.GetText("endorsements_available", new() { ["points"] = points }).ToUpperInvariant();
    }

    public void RefreshResources() => resourcesPanel.RefreshAmounts();

    /// <summary>Followers bring endorsement points.</summary>
    public void OnPrestigeCurrencyChanged() => RefreshEndorsements();

    public void OnPurchaseAllAvailableUpgradesClick()
    {
        PurchaseAllAvailableUpgrades();
        RefreshResources();
    }

    public void OnEndorsementsClick()
    {
        DialogManager.instance.StackDialog<EndorsementDialog>();
        TutorialManager.instance.TryTriggerTutorial(TutorialName.ENDORSEMENTS);
    }

    public void OnEndorsementsInfo() => ShowHelp("endorsements");

    public void OnUpgradesInfo() => ShowHelp("upgrades");

    public void OnSecretUpgradesInfoClick() => DialogHelper.Open<TrophiesDialog>(trophies => trophies.Populate(TrophyType.SECRET_UPGRADE));

    public override void OnUnstack(bool refreshDialog)
    {
        base.OnUnstack(refreshDialog);
        RefreshUpgrades();
    }

    public void OnPurchaseUpgradeSuccess(UpgradeItemConfig bought)
    {
        m_refreshDialogOnBack = true;
        if (m_lastSoundFrame != GameTime.Frame)
            AudioManager.instance.Play("purchase_upgrade");
        m_lastSoundFrame = GameTime.Frame;
        if (upgradesGridLayout.Cells<UpgradeGridItem>().FirstOrDefault(row => row.upgradeConfig == bought) is { } sold)
            PFXManager.instance.PlayOver(sold.buyButton.Object, "star_burst", pfxLayer);
        m_upgrades.RemoveAll(upgrade => !upgrades.IsPurchasable(upgrade));
        RefreshResources();
        RefreshUpgrades();
    }

    public void OnAlignmentUpdated()
    {
        RefreshEndorsements();
        m_shownUpgrades = []; // The rows name other lobbies now.
    }

    public void OnSkillUpdated(EndorsementSkillConfig skill) => RefreshEndorsements();

    public void OnPointsReclaimed() => RefreshEndorsements();

    public void OnEventResourceModified(BigInteger amount) => RefreshResources();

    protected override void OnCreate()
    {
        base.OnCreate();
        upgrades.upgradePurchasedCallbacks.Add(OnPurchaseUpgradeSuccess);
        CandidateManager.instance.onAlignmentUpdatedCallbacks.Add(OnAlignmentUpdated);
        EndorsementManager.instance.skillUpdatedCallbacks.Add(OnSkillUpdated);
        EndorsementManager.instance.pointsReclaimedCallbacks.Add(OnPointsReclaimed);
        ResourceManager.instance.eventResourceModifiedCallbacks.Add(OnEventResourceModified);
        if (instance != null)
            Log.Warning("Multiple UpgradesDialog detected.");
        else
            instance = this;
    }

    protected override void Update()
    {
        if (!populated || !GameManager.IsReady() || !m_refresh.IsOver())
            return;
        RefreshEndorsements();
        RefreshUpgrades();
    }

    /// <summary>What can be paid first, then the cheaper, whatever it is paid with.</summary>
    static List<UpgradeItemConfig> UpgradeGridSort(IEnumerable<UpgradeItemConfig> upgrades) =>
    [
        .. upgrades.Select(upgrade => new { upgrade, price = upgrade.GetMainCost() })
            .OrderBy(row => ResourceManager.instance.HasResourceAmount(row.price.type, row.price.amount) ? 0 : 1)
            .ThenBy(row => row.price.amount)
            .ThenBy(row => row.upgrade.name, StringComparer.OrdinalIgnoreCase)
            .Select(row => row.upgrade),
    ];

    /// <summary>What stands above the rows may push them down to where the note would be.</summary>
    bool HasRoomForNote()
    {
        World.Current.LayoutNow();
        return upgradesGridLayout.Content!.StageRect.Bottom <= Object.StageRect.Bottom - fewNote.Size.Y;
    }

    static void ShowHelp(string page) => DialogHelper.Open<GameHelpDialog>(help => help.Populate(page, false));

    /// <summary>From the top of the list on, those that are free or that money can buy one after the other. What other things pay stays there.</summary>
    List<UpgradeItemConfig> FindAffordableTogether(out BigInteger total)
    {
        total = 0;
        var resources = ResourceManager.instance;
        var affordable = new List<UpgradeItemConfig>();
        foreach (var upgrade in m_shownUpgrades)
        {
            var cost = upgrade.adjustedCost ?? [];
            if (!cost.TryGetValue(ResourceType.POINTS, out var price) || (price <= 0 && cost.Values.Any(amount => amount > 0)))
                continue;
            if (!resources.HasResourceAmount(ResourceType.POINTS, total + price))
                break;
            if (!resources.HasResourceAmounts(cost))
                continue;
            total += price;
            affordable.Add(upgrade);
        }
        return affordable;
    }

    void RefreshHeaders()
    {
        var affordable = FindAffordableTogether(out var total);
        upgradesHeader.Value = LocalizationManager.instance.GetText("upgrades_header", new()
        {
            ["amount"] = upgrades.GetCurrentUpgradesCount().ToString(CultureInfo.InvariantCulture),
            ["affordable"] = m_upgrades.Count(upgrade => ResourceManager.instance.HasResourceAmounts(upgrade.adjustedCost)).ToString(CultureInfo.InvariantCulture),
        });
        RefreshBuyAll(affordable.Count, total);
        var secrets = TrophyManager.instance.GetCurrentTrophyCount(TrophyType.SECRET_UPGRADE);
        secretUpgradesHeaderContainer.SetActive(secrets > 0);
        secretUpgradesHeader.Value = LocalizationManager.instance.GetText("secret_upgrades_header", new()
        {
            ["amount"] = secrets.ToString(CultureInfo.InvariantCulture),
            ["max"] = TrophyManager.instance.GetMaxTrophyCount(TrophyType.SECRET_UPGRADE).ToString(CultureInfo.InvariantCulture),
        });
    }

    void RefreshBuyAll(int count, BigInteger total)
    {
        buyAllUpgradesContainer.Object.SetActive(upgrades.AllowBuyAllUpgrades());
        buyAllUpgradesContainer.what = count > 0
            ? LocalizationManager.instance.GetText("buy_all_upgrades", new() { ["amount"] = count.ToString(CultureInfo.InvariantCulture) })
            : "";
        buyAllUpgradesContainer.price = count > 0 ? Price.Of(ResourceType.POINTS, total) : s_nothingToBuy;
    }
}
