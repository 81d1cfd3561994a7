namespace Quillfen;

/// <summary>The missions of the day and of the week, and the way to the trophies. It follows the missions for as long as it is open.</summary>
public sealed class ContractsDialog : BaseDialog
{
    /// <summary>The counter jumps once, however many rewards come in meanwhile.</summary>
    public const float CONTRACT_CONTAINER_ANIMATE_DURATION = 2;

    const string CONTRACTS_EARNED = "ContractsEarned";

    /// <summary>Equal to null while the dialog is closed.</summary>
    public static ContractsDialog instance { get; private set; } = null!;

    public Text remainingTime = null!;
    public ResourceGridItem premiumCurrencyContainer = null!;
    public ResourceGridItem contractsCurrencyContainer = null!;
    public Animator contractsCurrencyAnimator = null!;

    /// <summary>Its choices are called like the types of mission.</summary>
    public Tabs tabs = null!;
    public SceneObject trophiesButton = null!;
    public Text speechText = null!;
    public CellList contractsGridItems = null!;

    double m_animatedUntil;
    int m_shownTime = -1;

    public string contractType { get; private set; } = "";

    /// <summary>Its reward is being collected, and the finger hasn't been lifted yet.</summary>
    public ContractEntry? pressedMission => contractsGridItems.Cells<ContractsGridItem>().FirstOrDefault(row => row.collectButton.IsPressed)?.mission;

    static ContractsManager contracts => ContractsManager.instance;

    public void Populate(string type)
    {
        if (!contracts.initialized)
        {
            Log.Warning("Contract Manager was not initialized");
            return;
        }
        (contractType, m_shownTime) = (type, -1);
        // What the player has reached since the last look may have opened some.
        contracts.UpdateActiveContractsList();
        contracts.UpdateContracts();
        contracts.ShowNotification = false;
        tabs.Chosen = type;
        speechText.Value = LocalizationManager.instance.GetText("missions_speech_" + type);
        RefreshRemainingTime();
        contractsGridItems.Fill(contracts.GetVisibleContracts(type).OrderBy(GetUrgency), (ContractsGridItem row, ContractEntry entry) => row.Populate(entry));
        RefreshHeaderPanel();
        TutorialManager.instance.TryTriggerTutorial(TutorialName.CONTRACTS);
    }

    public void RePopulate() => Populate(contractType);

    /// <summary>The player chose a tab.</summary>
    public void SelectPanel(string panelName)
    {
        if (string.IsNullOrEmpty(panelName))
            Log.Warning("Unable to select panel. Null panel name");
        if (string.IsNullOrEmpty(panelName) || panelName == contractType)
            return;
        AnalyticsHelper.TrackNavActionEvent("main_menu", "quest_panel", panelName.ToLowerInvariant(), "open", null);
        Populate(panelName);
        contractsGridItems.GetComponent<ScrollView>()!.NormalizedPosition = 1;
    }

    public void Refresh()
    {
        RefreshHeaderPanel();
        foreach (var row in contractsGridItems.Cells<ContractsGridItem>())
            row.Refresh();
    }

    /// <summary>Favors have come in: their counter jumps.</summary>
    public void AnimateContractCurrency()
    {
        if (GameTime.RealNow < m_animatedUntil)
            return;
        m_animatedUntil = GameTime.RealNow + CONTRACT_CONTAINER_ANIMATE_DURATION;
        contractsCurrencyContainer.Object.SetActive(true);
        contractsCurrencyAnimator.SetTrigger(CONTRACTS_EARNED);
    }

    /// <summary>Where an amount with this icon is counted.</summary>
    public SceneObject? FindCounter(string icon) =>
        new[] { contractsCurrencyContainer, premiumCurrencyContainer }.FirstOrDefault(counter => counter.iconSprite == icon)?.icon?.Object;

    public void OnTrophiesClick() => DialogHelper.Open<TrophiesDialog>(trophies => trophies.Populate(TrophyType.TROPHY));

    /// <summary>Favors are spent in a corner of the shop.</summary>
    public void OnContractShopClick() => ShopManager.instance.PurchaseShopItem(ShopManager.instance.GetShopItemConfigByName("ContractShop"), "QuestDialog", null);

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple ContractsDialog instances detected.");
        else
            instance = this;
        contracts.contractsUpdatedCallbacks.Add(Refresh);
        contracts.OnContractReset.Add(RePopulate);
        ContractEntry.Events.OnEntryClaim.Add(Populate);
    }

    protected override void Update() => RefreshRemainingTime();

    /// <summary>First what can be collected, last what is over.</summary>
    static int GetUrgency(ContractEntry entry) => entry.HasUnclaimedRewards() ? 0 : entry.IsCompleted() ? 2 : 1;

    void RefreshHeaderPanel()
    {
        var isCampaign = GameManager.instance.gameMode == GameMode.Default;
        trophiesButton.SetActive(isCampaign);
        premiumCurrencyContainer.Object.SetActive(isCampaign);
        if (contractType == ContractType.TROPHY)
            remainingTime.Value = TrophiesDialog.GetCountText(TrophyType.TROPHY);
    }

    /// <summary>Once it is over the last words stay, until the new missions are there.</summary>
    void RefreshRemainingTime()
    {
        var seconds = contracts.GetResetTime(contractType) - TimeManager.instance.serverTime;
        if (seconds <= 0 || seconds == m_shownTime)
            return;
        m_shownTime = seconds;
        remainingTime.Value = LocalizationManager.instance.GetText("contracts_remaining_time", new() { ["time"] = TimeUtil.FormatTime(seconds, 2, true) });
    }
}
