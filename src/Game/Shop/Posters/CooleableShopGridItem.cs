/*
 * Hands the price and description of a shop poster over to a FreeGift: each refresh passes the
 * item to the gift, and the gift's state changes come back through a callback that drives the
 * notification dot.
 */
namespace Quillfen;

/// <summary>The free item as a poster.</summary>
public sealed class CooleableShopGridItem : ShopGridItem
{
    public static class Events
    {
        /// <summary>Raised with the dialog in which the gift is opened.</summary>
        public static readonly Callbacks<FreePullDialog> onDialogAppears = new();
    }

    public FreeGift gift { get; } = new();

    public override bool IsOnOffer() => PrerequisiteHelper.CheckPrerequisites(shopItemConfig.prereqs);

    /// <summary>
    /// Replaces the base purchase path entirely, so neither its click lock nor its tracking of
    /// featured items runs here.
    /// </summary>
    public override void OnClick()
    {
        if (DialogHelper.Open<FreePullDialog>(dialog => dialog.Populate(shopItemConfig, this, true)) is { } opened)
            Events.onDialogAppears.Raise(opened);
    }

    public override void DisableItem()
    {
        gift.Disable();
        base.DisableItem();
    }

    public override void Refresh()
    {
        base.Refresh();
        gift.Refresh(shopItemConfig);
    }

    public override void PopulateTitleAndDesc()
    {
        // The base writes both labels, so the gift's description has to come after it.
        base.PopulateTitleAndDesc();
        descriptionLabel.Value = FreeGift.Describe(shopItemConfig);
    }

    protected override Price GetPrice() => FreeGift.GetPrice(shopItemConfig);

    protected override void OnCreate()
    {
        base.OnCreate();
        gift.OnStateChange.Add(ShowWhetherItIsThere);
    }

    void ShowWhetherItIsThere(FreeGift.States state)
    {
        UserManager.instance.SetFlag(shopItemConfig.GetNotificationDotFlagName(), state == FreeGift.States.ACTIVE, GameMode.Default);
        UIUtil.SetNotificationDotVisibility(dotNotificationPlaceholder, state == FreeGift.States.ACTIVE);
    }
}
