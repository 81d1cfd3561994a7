namespace Quillfen;

/// <summary>The page of the lobbies: a row for each that is open to the player, in the order of the catalogue.</summary>
public sealed class InvestmentsDialog : BaseDialog, IEnumeratorPopulate
{
    const float UPDATE_INTERVAL = 1;

    /// <summary>Short enough to follow the list while it scrolls.</summary>
    const float LOOK_BELOW_INTERVAL = 0.25f;

    /// <summary>Whoever takes the first steps sees only these, and the town in which the others will open.</summary>
    const int FIRST_LOBBIES = 3;

    /// <summary>Equal to null while there is no such page.</summary>
    public static InvestmentsDialog instance { get; private set; } = null!;

    /// <summary>The chief of staff sits above the rows.</summary>
    public InvestmentSpeedBoostPanel speedBoostPanel = null!;
    public ScrollView lobbiesView = null!;
    public Layout investmentsGridLayoutGroup = null!;

    /// <summary>Stands at the lower edge while the dot on the tab tells of a lobby further down.</summary>
    public Button newBelow = null!;
    public Template investmentGridItem = null!;
    public Template emptyTown = null!;
    public SceneObject townHolder = null!;

    /// <summary>In front of all rows, for what bursts in one and falls over the others.</summary>
    public SceneObject pfxLayer = null!;

    readonly Interval m_refresh = new(UPDATE_INTERVAL);
    readonly Interval m_lookBelow = new(LOOK_BELOW_INTERVAL);
    bool m_showsPerSec;

    /// <summary>The rows by their lobbies' names.</summary>
    public Dictionary<string, InvestmentGridItem> investmentGridItemsByName { get; } = [];

    public bool populated { get; private set; }

    public Steps Populate()
    {
        while (!UserManager.instance.initialized || !ResourceManager.instance.initialized || !InvestmentManager.instance.initialized)
            yield return Wait.Frame;
        PopulateInvestments();
        populated = true;
    }

    /// <summary>Makes all rows anew.</summary>
    public void PopulateInvestments()
    {
        investmentGridItemsByName.Clear();
        investmentsGridLayoutGroup.Object.DestroyChildren();
        AddMissingRows();
        if (!TutorialManager.instance.IsFTUEFinished())
            emptyTown.Build(townHolder);
    }

    public InvestmentGridItem? GetInvestmentGridItem(string investmentName) => investmentGridItemsByName.GetValueOrDefault(investmentName);

    /// <summary>The first lobby that the player has nothing of and can pay; null if there is none.</summary>
    public InvestmentGridItem? FindNewLobby() => investmentGridItemsByName.Values.Where(IsNew).MinBy(row => row.Object.SiblingIndex);

    /// <summary>Few of the rows have room in the window.</summary>
    public override void OnTabClick()
    {
        if (FindNewLobby() is { } row)
            lobbiesView.Show(row.Object);
    }

    /// <summary>Turns a page and not to the next new one: often there are several.</summary>
    public void OnNewBelowClick() => lobbiesView.OnKey(Key.PageDown);

    public void SetInvestmentIsPurchaseLocked(string investmentName, bool value)
    {
        if (GetInvestmentGridItem(investmentName) is { } row)
            row.isPurchaseLocked = value;
    }

    /// <summary>Off, the rows stay where they are, and a tutorial can move one.</summary>
    public void EnableInvestmentsGridLayoutGroup(bool value) => investmentsGridLayoutGroup.Enabled = value;

    public void ToggleForceShowPerSec()
    {
        m_showsPerSec = !m_showsPerSec;
        foreach (var row in investmentGridItemsByName.Values)
        {
            row.forceShowPerSec = m_showsPerSec;
            row.RefreshAfterPurchaseInvestment(); // Or the press would be answered half a second late.
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        speedBoostPanel.Object.SetActive(false);
        if (instance != null)
            Log.Warning("Multiple instances of InvestmentsDialog detected.");
        else
            instance = this;
    }

    protected override void Update()
    {
        if (!populated || !GameManager.IsReady())
            return;
        if (m_lookBelow.IsOver())
            newBelow.Object.SetActive(HasNewLobbyBelow());
        if (!m_refresh.IsOver())
            return;
        AddMissingRows();
        RefreshSpeedBoostPanel();
    }

    protected override void OnDestroy() => investmentGridItemsByName.Clear();

    static bool IsNew(InvestmentGridItem row) =>
        InvestmentManager.instance.GetInvestmentAmount(row.investmentConfig.name) <= 0 && row.IsBuyButtonInteractable();

    bool HasNewLobbyBelow()
    {
        var end = lobbiesView.Object.StageRect.Bottom;
        return investmentGridItemsByName.Values.Any(row => row.buyButton.Object.StageRect.MidY > end && IsNew(row));
    }

    void RefreshSpeedBoostPanel()
    {
        var boost = InvestmentSpeedBoostManager.instance;
        if (!speedBoostPanel.populated && boost.IsEnabledAndUnlocked())
            speedBoostPanel.Populate();
        speedBoostPanel.Object.SetActive(speedBoostPanel.populated && boost.state != InvestmentSpeedBoostState.Hidden
            && !speedBoostPanel.CoSIsActiveInTutorial() && TutorialManager.instance.IsFTUEFinished());
    }

    /// <summary>Lobbies can open at any time; the rows that are there stay as they are.</summary>
    void AddMissingRows()
    {
        var isOpen = TutorialManager.instance.IsFTUEFinished();
        if (isOpen)
            townHolder.DestroyChildren();
        foreach (var (place, investment) in InvestmentManager.instance.GetUnlockedInvestmentConfigs().Take(isOpen ? int.MaxValue : FIRST_LOBBIES).Index())
        {
            if (investmentGridItemsByName.ContainsKey(investment.name))
                continue;
            var row = investmentGridItem.Build<InvestmentGridItem>(investmentsGridLayoutGroup.Object);
            row.Object.SiblingIndex = place;
            row.forceShowPerSec = m_showsPerSec;
            row.Populate(investment);
            investmentGridItemsByName[investment.name] = row;
        }
    }
}
