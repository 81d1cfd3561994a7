/*
 * Runs a strip that shows one of two faces, the boost of the chief of staff or the sale of the
 * starter pack. The first Populate builds both icons, then has CheckForPanelToShow choose a face,
 * which calls Populate again to dress the strip. From then on Update repeats the choice and, for
 * the chief of staff only, redraws everything from the state of the InvestmentSpeedBoostManager.
 * The strip keeps no boost state of its own. Populate has to be called before CheckForPanelToShow
 * or CoSIsActiveInTutorial, because dressing needs the icons.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>
/// The strip of the chief of staff above the lobbies. A tap starts the boost, more taps stretch it, and then everybody needs a rest. While there is nothing to
/// push and a sale is on, the strip sells the starter pack instead.
/// </summary>
public sealed class InvestmentSpeedBoostPanel : Component
{
    const string STARTER_PACK_BUNDLE = "nbp_199";

    public enum InvesmentPanel
    {
        CHIEF_STAFF = 0,
        STARTER_PACK = 1,
        /// <summary>
        /// Stands only until the first choice. CheckForPanelToShow never returns to it, so Populate
        /// builds the icons and subscribes to the callback a single time.
        /// </summary>
        NONE = 2,
    }

    public SceneObject iconHolder = null!;
    public Template iconTemplate = null!;
    public Template starterPackIconTemplate = null!;

    /// <summary>What the strip lies on: that of the chief of staff, and that of the starter pack.</summary>
    public Image background = null!;
    [Names(NameKind.Sprite)]
    public string[] backgroundFaces = [];
    public ProgressBar progressBar = null!;
    public Animator progressBarAnimator = null!;
    public Button runButton = null!;
    public Animator buttonAnimator = null!;
    public Text runLabel = null!;

    /// <summary>The faces of the button when it can be pressed and when not. The words on it have a style of the same name.</summary>
    [Names(NameKind.Sprite)]
    public string[] runButtonFaces = [];
    public Text titleLabel = null!;
    public Text descLabel = null!;

    /// <summary>What only events have: their packs of time warps.</summary>
    public SceneObject UserEvent = null!;
    public List<TimeWarpPackButton>? _timeWarpPacksButtons;

    /// <summary>
    /// Shared by the labels of all states and refilled in place, as Refresh asks for a label on
    /// each update.
    /// </summary>
    readonly Dictionary<string, string> m_runLabelReplacements = [];
    InvesmentPanel prevPanel = InvesmentPanel.NONE;
    SceneObject chiefStaffIconObject = null!;
    SceneObject starterPackIconObject = null!;
    Animator? m_iconAnimator;
    /// <summary>
    /// Looked up when the strip is dressed, so that Refresh can write it again and again without
    /// another lookup.
    /// </summary>
    string chiefStaffTitle = "";

    public bool populated { get; private set; }
    public InvesmentPanel panelToShow { get; private set; } = InvesmentPanel.NONE;
    public IReadOnlyList<TimeWarpPackButton> TimeWarpPacksButtons => _timeWarpPacksButtons ?? [];

    static InvestmentSpeedBoostManager boost => InvestmentSpeedBoostManager.instance;

    public void Populate()
    {
        if (populated)
            return;
        // The inner call made through CheckForPanelToShow finds a face chosen, skips this block
        // and sets populated. Hence the return: the dressing is already done.
        if (panelToShow == InvesmentPanel.NONE)
        {
            chiefStaffIconObject = iconTemplate.Build(iconHolder, active: false);
            starterPackIconObject = starterPackIconTemplate.Build(iconHolder, active: false);
            RewardHelper.OnTimeWarpPackAdded.Add(SetTimeWarpPacks);
            SetTimeWarpPacks();
            CheckForPanelToShow();
            return;
        }
        populated = true;
        runButton.Deliberate = panelToShow == InvesmentPanel.STARTER_PACK;
        if (runButton.Deliberate)
            DressAsStarterPack();
        else
            DressAsChiefOfStaff();
    }

    public void CheckForPanelToShow()
    {
        prevPanel = panelToShow;
        panelToShow = IsStarterPackOnSale() ? InvesmentPanel.STARTER_PACK : InvesmentPanel.CHIEF_STAFF;
        // An unchanged face is left alone, which makes this cheap enough for each update. On a
        // change, populated has to be cleared first, or Populate would return at once and leave
        // the old face.
        if (prevPanel == panelToShow)
            return;
        populated = false;
        Populate();
    }

    /// <summary>A tutorial is about to offer a chief of staff; the strip keeps out of sight until then.</summary>
    public bool CoSIsActiveInTutorial()
    {
        // Chooses afresh before answering, so this query can also redress the strip.
        // InvestmentsDialog hides the strip while the answer is true.
        CheckForPanelToShow();
        return panelToShow == InvesmentPanel.CHIEF_STAFF && boost.state == InvestmentSpeedBoostState.ShowTutorial;
    }

    public void OnRunClick()
    {
        if (panelToShow == InvesmentPanel.STARTER_PACK)
            BuyStarterPack();
        else if (boost.IsEnabledAndUnlocked())
            RunBoost();
    }

    public void OnPurchaseComplete(IAPPurchase purchase)
    {
        // The button stays off while the starter pack is shown, since only a new dressing turns it
        // on again. With the chief of staff, the next Refresh sets it by the boost's state.
        runButton.Interactable = false;
        AudioManager.instance.Play("purchase_upgrade");
    }

    /// <summary>A button for each pack, as far as there are buttons.</summary>
    public void SetTimeWarpPacks()
    {
        // Outside events, or without a config, the list is empty, which hides all the buttons and
        // their container.
        var packs = GameManager.instance.gameMode == GameMode.UserEvent ? boost.config?.timeWarpPacks ?? [] : [];
        // Zip ends with the shorter list. With three buttons and one pack, the first button is
        // filled and the loop below hides the other two; with more packs than buttons, the surplus
        // is not shown.
        foreach (var (button, pack) in TimeWarpPacksButtons.Zip(packs))
            button.Populate(pack);
        foreach (var button in TimeWarpPacksButtons.Skip(packs.Count))
            button.Object.SetActive(false);
        UserEvent.SetActive(packs.Count > 0);
    }

    public string ProgressBarTextFormatter(ProgressBar bar) => boost.state switch
    {
        InvestmentSpeedBoostState.Waiting => Text("ready"),
        InvestmentSpeedBoostState.Active => TimeUtil.FormatClockRemaining((int)boost.boostTimeLeft),
        InvestmentSpeedBoostState.CoolingDown => Text("cooling_down"),
        _ => "",
    };

    protected override void Update()
    {
        if (!populated)
            return;
        CheckForPanelToShow();
        // The starter pack needs no redraw: its texts are written once, when the strip is dressed.
        if (panelToShow == InvesmentPanel.CHIEF_STAFF)
            Refresh();
    }

    static string Text(string key, Dictionary<string, string>? replacements = null) => LocalizationManager.instance.GetText("investment_speed_boost_" + key, replacements);

    /// <summary>The first offer of the usual sales has a bundle, and the boost neither runs nor waits to be started.</summary>
    static bool IsStarterPackOnSale() =>
        GameManager.instance.gameMode == GameMode.Default
        && boost.state is not (InvestmentSpeedBoostState.Waiting or InvestmentSpeedBoostState.Active)
        && GameSalesManager.instance.activeSaleChain is { type: "regular", sales: [{ saleItems: [var first, ..] }, ..] }
        && GameSalesManager.instance.GetActiveIAPBundle(first) != null;

    void DressAsChiefOfStaff()
    {
        background.Sprite = backgroundFaces[0];
        chiefStaffTitle = Text("title");
        starterPackIconObject.SetActive(false);
        chiefStaffIconObject.SetActive(true);
        m_iconAnimator = chiefStaffIconObject.GetComponent<Animator>();
        // Comes last because it uses the title and the animator set above. It also brings back the
        // progress bar and clears the description that the starter pack may have left.
        Refresh();
    }

    void DressAsStarterPack()
    {
        background.Sprite = backgroundFaces[1];
        chiefStaffIconObject.SetActive(false);
        starterPackIconObject.SetActive(true);
        progressBar.Object.SetActive(false);
        titleLabel.Value = Text("getStarterPack");
        if (IAPManager.instance.GetBundleConfig(STARTER_PACK_BUNDLE) is { } bundle)
        {
            descLabel.Value = RewardHelper.LocalizeRewards(bundle.rewards);
            runLabel.Value = IAPManager.instance.GetFormattedProductPrice(bundle);
        }
        ShowRunButton(canRun: true);
    }

    void Refresh()
    {
        var state = boost.state;
        progressBar.Object.SetActive(state != InvestmentSpeedBoostState.ShowTutorial);
        progressBar.Formatter ??= ProgressBarTextFormatter;
        // Only a running boost has a real scale. Otherwise the maximum is 1, so waiting shows a
        // full bar (1 of 1) and cooling down an empty one (0 of 1).
        progressBar.Max = state == InvestmentSpeedBoostState.Active ? boost.GetMaxDuration() : 1;
        progressBar.Value = state switch
        {
            InvestmentSpeedBoostState.Active => boost.boostTimeLeft,
            InvestmentSpeedBoostState.Waiting => 1,
            _ => 0,
        };
        progressBar.Refresh();
        progressBarAnimator.SetBool(AnimatorParameterNames.INVESTMENT_SPEED_BOOST_ACTIVATED, state == InvestmentSpeedBoostState.Active);
        buttonAnimator.SetBool(AnimatorParameterNames.INVESTMENT_SPEED_BOOST_ACTIVATED, state == InvestmentSpeedBoostState.Waiting);
        // Cooling down alone blocks the button. While the boost is active it stays pressable,
        // since further taps stretch the time.
        ShowRunButton(state != InvestmentSpeedBoostState.CoolingDown);
        runLabel.Value = GetRunLabel(state);
        if (m_iconAnimator != null && state == InvestmentSpeedBoostState.Active)
            m_iconAnimator.SetTrigger(AnimatorParameterNames.FIDGET);
        titleLabel.Value = chiefStaffTitle;
        descLabel.Value = "";
    }

    void ShowRunButton(bool canRun)
    {
        runButton.Interactable = canRun;
        // Entry 0 is the face that can be pressed, entry 1 the one that can't.
        var face = runButtonFaces[canRun ? 0 : 1];
        runLabel.Style = face;
        if (runButton.Target != null)
            runButton.Target.Sprite = face;
    }

    string GetRunLabel(InvestmentSpeedBoostState state)
    {
        switch (state)
        {
            case InvestmentSpeedBoostState.ShowTutorial:
                return "?";
            case InvestmentSpeedBoostState.Waiting:
                // The invariant culture keeps the decimal point: 1.5 reads "1.5" whatever the
                // system's region.
                m_runLabelReplacements["speed"] = boost.speedMultiplier.ToString(CultureInfo.InvariantCulture);
                return Text("run", m_runLabelReplacements);
            case InvestmentSpeedBoostState.Active:
                // Here the duration is what one more tap adds; under CoolingDown the same key
                // holds the time still to wait. The config must be loaded while a boost is active.
                m_runLabelReplacements["duration"] = boost.config!.interactBoostDuration.ToString(CultureInfo.InvariantCulture);
                return Text("add", m_runLabelReplacements);
            case InvestmentSpeedBoostState.CoolingDown:
                m_runLabelReplacements["duration"] = TimeUtil.FormatTime(boost.GetCooldownTimeLeft(), 2, true);
                return Text("wait", m_runLabelReplacements);
            default:
                return "";
        }
    }

    void RunBoost()
    {
        // States not listed here ignore the tap.
        switch (boost.state)
        {
            case InvestmentSpeedBoostState.ShowTutorial:
                TutorialManager.instance.TryTriggerTutorial(TutorialName.INVESTMENT_SPEED_BOOST);
                break;
            case InvestmentSpeedBoostState.Waiting:
                boost.ActivateBoost();
                break;
            case InvestmentSpeedBoostState.Active:
                boost.ApplyInteractBonus();
                break;
        }
    }

    void BuyStarterPack()
    {
        if (IAPManager.instance.GetBundleConfig(STARTER_PACK_BUNDLE) == null)
            return;
        IAPManager.instance.Purchase(STARTER_PACK_BUNDLE, "LobbyBanner", OnPurchaseComplete);
        // Records the click, whether or not the purchase is completed later.
        AnalyticsHelper.TrackNavActionEvent("LobbyPanel", "StarterPackBanner", "StarterPackBannerButton", AnalyticsHelper.NAV_ACTION_CLICKED, STARTER_PACK_BUNDLE);
    }
}
