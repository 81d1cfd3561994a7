/*
 * Populate stores the shop item and the gift of the cell, then builds one cell for each known
 * surprise in the box. From then on Update works out button, timer and dot anew from the item's
 * countdown. A claim goes through ShopManager, and success is passed on by the gift's state and by
 * OnClaim. The dialog closes in two steps: the claim sets one flag, the end of a reveal turns it
 * into a second, and the next Update acts on that.
 */
namespace Quillfen;

/// <summary>The free gift: what may be in it, and a button that opens it once in a while. The shop owns it and keeps its time.</summary>
public sealed class FreePullDialog : BaseDialog, INotificableUIShopComponent
{
    /// <summary>Beside the words on the button.</summary>
    static readonly Vector2 s_pointerOffset = new(110, 0);

    public Text infoLabel = null!;
    public SceneObject gridItemLayout = null!;
    public Template gridItemTemplate = null!;
    public Button claimButton = null!;
    public Text timerLabel = null!;
    [Missing("Unable to enable dot notification. Null transform reference")]
    public SceneObject dotNotificationPlaceholder = null!;

    /// <summary>
    /// Starts as a blank config, so that Update has something to ask before Populate has run.
    /// </summary>
    ShopItemConfig _shopItemConfig = new();

    /// <summary>In the cell of the shop that opened the dialog.</summary>
    FreeGift _gift = new();
    SceneObject? pointerInstance;
    bool m_isClaimed;

    /// <summary>Its prize has been seen, too.</summary>
    bool m_isEmpty;

    public static class Events
    {
        public static readonly Callbacks OnPopulated = new();
        public static readonly Callbacks OnClaim = new();
    }

    public void Populate(ShopItemConfig shopItemConfig, CooleableShopGridItem gridItem, bool forceClose) =>
        Populate(shopItemConfig, gridItem.gift, forceClose);

    public void Populate(ShopItemConfig shopItemConfig, FeaturedGroupGridItemCooleable gridItem, bool forceClose)
    {
        Populate(shopItemConfig, gridItem.gift, forceClose);
        // Raised by this overload alone; the other two fill the dialog without it.
        Events.OnPopulated.Raise();
    }

    /// <summary>The shop pays it out and lets it rest in one; what it refuses stays there for the next try.</summary>
    public void ClaimBox()
    {
        // Holds until the next Update, which sets it from the countdown again; a refused claim
        // therefore needs no reset in the callback.
        claimButton.Interactable = false;
        ShopManager.instance.PurchaseShopItem(_shopItemConfig, nameof(FreePullDialog), (item, success) =>
        {
            if (!success)
                return;
            // Set ahead of the events below, so that a reveal that ends while they are raised
            // already finds it true.
            m_isClaimed = true;
            ShopManager.instance.SendShopItemPurchasedPlayerEvent(item);
            _gift.OnStateChange.Raise(FreeGift.States.COOLDOWN);
            Events.OnClaim.Raise();
        });
    }

    /// <summary>Who taps the parcel wants it open, too.</summary>
    public void OnParcelClick() => claimButton.Click();

    public bool TryShowDotNotification() => ShopNotificationDot.instance != null && ShopNotificationDot.instance.ShouldHighlightItem(_shopItemConfig);

    public void EnableDotNotification() => UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, true);

    public void DisableDotNotification() => UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, false);

    // ---- For the tutorial ----

    public void AddButtonPointer()
    {
        if (pointerInstance != null)
            Log.Warning("Unable to active buy button tutorial. Pointer instance used");
        else
            pointerInstance = TutorialPointer.PointAt(claimButton.Object, s_pointerOffset);
    }

    public void RemoveButtonPointer()
    {
        if (pointerInstance != null)
            pointerInstance.Destroy();
        // Cleared so that AddButtonPointer can make a new one; it refuses as long as the field is
        // set.
        pointerInstance = null;
    }

    public void EnableCloseButton(bool value) => disableClose = !value;

    protected override void OnCreate() => SurpriseBoxesRevealDialog.Events.OnRevealSequenceFinished.Add(OnRevealed);

    protected override void Update()
    {
        if (m_isEmpty)
        {
            Close();
            return;
        }
        var remaining = _shopItemConfig.GetCountdown();
        // Less than 1 left counts as ready: 0 enables the button, 1 still shows the remaining
        // time.
        claimButton.Interactable = remaining < 1;
        timerLabel.Value = remaining < 1
            ? LocalizationManager.instance.GetText("FreePullDialog_Ready")
            : LocalizationManager.instance.GetText("FreePullDialog_Remaining", new() { ["time"] = TimeUtil.FormatTime(remaining, 2, true) });
        if (TryShowDotNotification())
            EnableDotNotification();
        else
            DisableDotNotification();
    }

    public void Populate(ShopItemConfig shopItemConfig, FreeGift gift, bool forceClose)
    {
        (_shopItemConfig, _gift, this.forceClose) = (shopItemConfig, gift, forceClose);
        SetTitleText(GetDefaultTitleText());
        infoLabel.Value = LocalizationManager.instance.GetText("DialogDescription_FreePullDialog",
            new() { ["cooldown"] = TimeUtil.FormatTime(shopItemConfig.cooldownDuration, 2, true) });
        PopulateBoxContents();
        AnalyticsHelper.TrackNavActionEvent("shop_menu", "free_pull_dialog", "", "open", null);
    }

    /// <summary>
    /// The event is static and comes from any surprise reveal. One that ends before a claim copies
    /// false and leaves the dialog open.
    /// </summary>
    void OnRevealed() => m_isEmpty = m_isClaimed;

    void PopulateBoxContents()
    {
        var boxes = SurpriseBoxesManager.instance;
        gridItemLayout.DestroyChildren();
        // Only the first reward names the box. Without rewards or a matching box the layout stays
        // empty, as its old cells are already gone.
        if (_shopItemConfig.rewards is not { Count: > 0 } rewards || !boxes.TryGetSurpriseBoxByName(RewardHelper.GetSurpriseBoxName(rewards[0]), out var box))
            return;
        foreach (var entry in box!.items)
        {
            if (!boxes.TryGetSurpriseItemByName(entry.name, out var item))
                continue;
            var cell = gridItemTemplate.Build<SurpriseRevealGridItem>(gridItemLayout);
            // Full size from the start, since nothing here calls RevealIn to make the cell grow.
            cell.Populate(item, scaleZero: false);
            // Share among the entries active now: weights 1 and 3 give 0.25 and 0.75. An inactive
            // entry gets 0 and shows the "later" text. An entry skipped above still counts in the
            // sum, so the chances on show can add up to less than 1.
            cell.ShowChance(box.GetChance(entry));
        }
    }
}
