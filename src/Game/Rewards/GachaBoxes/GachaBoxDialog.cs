/*
 * Shows one box and lets the player draw from it. Populate keeps the box and builds what depends
 * on it alone: title, prize for emptying it, item cells and wallet. Refresh then brings everything
 * that changes up to date, and runs again from Update whenever the interval is over. The manager's
 * callbacks don't redraw anything themselves but end that interval, so a draw or a new amount
 * shows with the next update. The buttons only pass the box on to the manager or open other
 * dialogs.
 */
namespace Quillfen;

/// <summary>The page of a box: what is in it and how much of that came out, what waits for whoever empties it, and the button to draw.</summary>
public sealed class GachaBoxDialog : BaseDialog
{
    const float UPDATE_INTERVAL = 1;

    // The prize for the empty box, and how far it is.
    public Image completionBackground = null!;
    public Text completionInfo = null!;
    public SceneObject completionGridItemLayout = null!;
    public Template completionGridItemPrefab = null!;
    public ProgressBar completionProgressBar = null!;

    public CellList gachaBoxGridItemLayout = null!;

    public Button pullAmountButton = null!;
    public Text pullAmountLabel = null!;
    public PriceButton pullButton = null!;
    public Button viewLootBoxButton = null!;

    // A better draw for a sponsor's film
    public SceneObject adsPanel = null!;
    public Text adInfoLabel = null!;
    public Button watchAndPullButton = null!;

    /// <summary>What pays for a draw.</summary>
    public ResourceGridItem wallet = null!;

    GachaBoxConfig? m_boxConfig;
    /// <summary>
    /// Set by RefreshPullCount and read by both the price and the click, so that the player buys
    /// the number that the button shows. It can be 0.
    /// </summary>
    int m_pullCount;
    readonly Interval m_refresh = new(UPDATE_INTERVAL);

    static GachaBoxManager boxes => GachaBoxManager.instance;

    public void Populate(GachaBoxConfig? boxConfig)
    {
        // Kept even when null, so that Refresh stops at once instead of going on with the box
        // shown before.
        m_boxConfig = boxConfig;
        if (boxConfig != null)
        {
            SetTitleText(LocalizationManager.instance.GetGachaBoxName(boxConfig.name));
            PopulateCompletionPanel(boxConfig);
            gachaBoxGridItemLayout.Fill(boxConfig.boxItems, (GachaBoxGridItem cell, GachaBoxItemConfig item) => cell.Populate(boxConfig.name, item));
            PopulateWallet(boxConfig);
            Refresh();
            TryProcessCompletionReward(boxConfig);
        }
        TutorialManager.instance.TryTriggerTutorial(TutorialName.GACHA_BOX);
    }

    public void Refresh()
    {
        if (m_boxConfig == null)
            return;
        // Comes before the button panel, which shows and prices the count worked out here.
        RefreshPullCount(m_boxConfig);
        RefreshCompletionPanel(m_boxConfig);
        foreach (var cell in gachaBoxGridItemLayout.Cells<GachaBoxGridItem>())
            cell.Refresh();
        RefreshButtonPanel(m_boxConfig);
        RefreshAdsPanel(m_boxConfig);
    }

    /// <summary>
    /// Several calls before the next update lead to one refresh only.
    /// </summary>
    public void RefreshOnNextUpdate() => m_refresh.End();

    // ---- Buttons ----

    public void OnChangePullAmountClick() => boxes.IncrementPullAmount();

    /// <summary>What is paid and what comes out are on the disk before the show begins.</summary>
    public void OnPullClick() => boxes.BuyPulls(m_boxConfig, m_pullCount);

    public void OnViewAdClick()
    {
        // Asked again at the click, as the button's state dates from the last refresh.
        if (boxes.CanTriggerFreePullAd(m_boxConfig))
            boxes.TriggerFreePullAdFlow(m_boxConfig);
    }

    public void OnInfoClick() => DialogHelper.Open<GameHelpDialog>(help => help.Populate("gacha_boxes", false));

    public void OnViewLootBoxClick()
    {
        if (m_boxConfig != null)
            GachaBoxInfoDialog.Open(m_boxConfig.name, null);
    }

    // ---- Life ----

    protected override void OnStart()
    {
        base.OnStart();
        boxes.pullAmountUpdatedCallbacks.Add(RefreshOnNextUpdate);
        boxes.gachaBoxPulledCallbacks.Add(RefreshOnNextUpdate);
    }

    protected override void Update()
    {
        // Before the game is ready the interval isn't even asked.
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh();
    }

    // ---- Parts of the page ----

    void PopulateCompletionPanel(GachaBoxConfig box)
    {
        if (UserEventManager.instance.GetActivatedTemplateName() is { } template)
            completionBackground.Sprite = SpriteManager.instance.GetEventGridBackground(template);
        // Populate can run again for another box, whose prize would otherwise stand beside the old
        // one.
        completionGridItemLayout.DestroyChildren();
        if (box.completionItem != null)
            completionGridItemPrefab.Build<GachaBoxGridItem>(completionGridItemLayout).Populate(box.name, box.completionItem);
        // The bar starts right at the present state; only later changes glide.
        completionProgressBar.Max = boxes.GetTotalPulls(box.name);
        completionProgressBar.Value = CountPulled(box);
    }

    void PopulateWallet(GachaBoxConfig box)
    {
        var resource = box.costs.FirstOrDefault()?.parameters.Written("resourceType");
        // A box without a cost, or whose first cost names no resource, has no wallet to show.
        wallet.Object.SetActive(resource != null);
        if (resource != null)
            wallet.Populate(resource);
    }

    /// <summary>Gives what an emptied box still owes.</summary>
    static void TryProcessCompletionReward(GachaBoxConfig box)
    {
        // The box must be empty but not yet count as completed, so opening the page again after
        // the prize was given asks for nothing more.
        if (boxes.IsEmpty(box) && !boxes.IsGachaBoxCompleted(box.name) && box.completionItem != null)
            boxes.TryProcessCompletionReward(box);
    }

    /// <summary>As often as was chosen, or as the player can pay, but no more than is left.</summary>
    void RefreshPullCount(GachaBoxConfig box)
    {
        // PULL_MAX is a marker and not a number of draws. Someone who can't pay for a single draw
        // still gets 1, and so sees its price.
        m_pullCount = boxes.pullAmount == GachaBoxManager.PULL_MAX
            ? Math.Clamp(CostHelper.MaxPurchasableFromCosts(box.costs), 1, GachaBoxManager.MOST_PULLS)
            : boxes.pullAmount;
        // Only a common box is capped by what is left: with 10 chosen and 3 left the count is 3,
        // and with none left 0. Other types keep the chosen count.
        if (box.type == GachaBoxType.Common)
            m_pullCount = Math.Min(m_pullCount, boxes.GetPullsLeft(box.name));
    }

    void RefreshCompletionPanel(GachaBoxConfig box)
    {
        foreach (var cell in completionGridItemLayout.GetComponentsInChildren<GachaBoxGridItem>())
            cell.Refresh();
        // Without a change no new glide is started.
        if (completionProgressBar.Value != CountPulled(box))
            completionProgressBar.GlideTo(CountPulled(box));
        completionInfo.Value = LocalizationManager.instance.GetText(boxes.IsGachaBoxCompleted(box.name) ? "gacha_box_complete" : "gacha_box_completion_info");
    }

    void RefreshButtonPanel(GachaBoxConfig box)
    {
        var (texts, isCompleted) = (LocalizationManager.instance, boxes.IsGachaBoxCompleted(box.name));
        pullAmountButton.Object.SetActive(!isCompleted);
        pullAmountLabel.Value = boxes.pullAmount == GachaBoxManager.PULL_MAX
            ? texts.GetText("PullMaxLabel")
            : texts.GetText("PullAmountLabel", new() { ["amount"] = StringUtil.AddCommasAtThousands(boxes.pullAmount) });
        pullButton.Object.SetActive(!isCompleted);
        pullButton.what = texts.GetText("PullCostLabel", new() { ["count"] = StringUtil.AddCommasAtThousands(m_pullCount) });
        // A count of 0, as in a common box with nothing left, is marked as not offered.
        pullButton.price = Price.Of(box.costs, m_pullCount) with { isOffered = m_pullCount > 0 };
        viewLootBoxButton.Object.SetActive(isCompleted);
    }

    void RefreshAdsPanel(GachaBoxConfig box)
    {
        // Where only common ones are left, a film would promise what can't come.
        adsPanel.SetActive(AdManager.instance.CanDisplayGachaBoxFreePullAds() && !boxes.IsGachaBoxCompleted(box.name) && boxes.HasBetterLeft(box));
        // While the panel is hidden, its label and button keep their last state.
        if (!adsPanel.ActiveSelf)
            return;
        // A wait below 1 already reads as ready. If the cost gives no amount text, the label stays
        // as it was.
        var (texts, wait, cost) = (LocalizationManager.instance, boxes.GetFreePullAdsCooldown(box.name), box.costs.FirstOrDefault());
        if (wait >= 1)
            adInfoLabel.Value = texts.GetText("gacha_box_watch_and_pull_wait", new() { ["duration"] = TimeUtil.FormatTime(wait, 2, false) });
        else if (CostHelper.LocalizeCostAmount(cost, 1) is { } amount)
            adInfoLabel.Value = texts.GetText("gacha_box_watch_and_pull_ready", new()
            {
                ["amount"] = amount,
                ["resource"] = CostHelper.LocalizeCostName(cost, plural: amount != "1") ?? "",
            });
        // The label goes by the wait alone, while the button asks the same check as the click.
        watchAndPullButton.Interactable = boxes.CanTriggerFreePullAd(box);
    }

    /// <summary>
    /// With 100 in total and 60 left this gives 40.
    /// </summary>
    static int CountPulled(GachaBoxConfig box) => boxes.GetTotalPulls(box.name) - boxes.GetPullsLeft(box.name);
}
