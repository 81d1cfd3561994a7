/*
 * Shows a free shop item that is either ready to claim or resting. Refresh, which Carousel repeats
 * as server time moves on, compares IsResting with currentState and raises OnStateChange only when
 * they differ. OnStateChangeFlow, subscribed in OnCreate, then stores the state and updates the
 * flag and the dot.
 */
namespace Quillfen;

/// <summary>The free item as a poster.</summary>
public sealed class CooleableShopGridItem : ShopGridItem
{
    public enum States
    {
        ACTIVE = 0,
        COOLDOWN = 1,
        DISABLED = 2,
    }

    public static class Events
    {
        /// <summary>Raised with the dialog in which the gift is opened.</summary>
        public static readonly Callbacks<FreePullDialog> onDialogAppears = new();
    }

    public States currentState { get; private set; } = States.DISABLED;

    /// <summary>Raised with the state that begins, also by the dialog in which the gift is opened.</summary>
    public Callbacks<States> OnStateChange { get; } = new();

    public override bool IsOnOffer() => PrerequisiteHelper.CheckPrerequisites(shopItemConfig.prereqs);

    public override void OnClick()
    {
        if (DialogHelper.Open<FreePullDialog>(dialog => dialog.Populate(shopItemConfig, this, true), hideCurrentDialog: true) is { } opened)
            Events.onDialogAppears.Raise(opened);
    }

    public override void DisableItem()
    {
        // Set without raising OnStateChange. As Refresh never computes DISABLED, the next one
        // finds a difference and raises again, even if the item rests just as before.
        currentState = States.DISABLED;
        base.DisableItem();
    }

    public override void Refresh()
    {
        base.Refresh();
        var state = shopItemConfig.IsResting() ? States.COOLDOWN : States.ACTIVE;
        if (state == currentState)
            return;
        // OnStateChangeFlow sets currentState during this call; without it, every later Refresh
        // would raise the same state again.
        OnStateChange.Raise(state);
        if (state == States.COOLDOWN)
            FreeGift.Remind(shopItemConfig);
    }

    protected override void PopulateTitleAndDesc()
    {
        base.PopulateTitleAndDesc();
        descriptionLabel.Value = FreeGift.Describe(shopItemConfig);
    }

    protected override Price GetPrice() => FreeGift.GetPrice(shopItemConfig);

    protected override void OnCreate()
    {
        base.OnCreate();
        OnStateChange.Add(OnStateChangeFlow);
    }

    void OnStateChangeFlow(States newState)
    {
        currentState = newState;
        // Only ACTIVE turns the flag and the dot on. The flag is kept under GameMode.Default,
        // whatever mode is being played.
        UserManager.instance.SetFlag(shopItemConfig.GetNotificationDotFlagName(), newState == States.ACTIVE, GameMode.Default);
        UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, newState == States.ACTIVE);
    }
}
