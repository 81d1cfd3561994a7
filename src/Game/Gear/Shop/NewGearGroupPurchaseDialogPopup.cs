namespace Quillfen;

/// <summary>The boutique for who comes from the wardrobe.</summary>
public sealed class NewGearGroupPurchaseDialogPopup : GearShopWindow
{
    public static class Events
    {
        public static readonly Callbacks OnShowDialog = new();

        /// <summary>Something was bought in it or traded in.</summary>
        public static readonly Callbacks OnPurchaseCallbackComplete = new();
    }

    public override void Show(bool isUnstacking)
    {
        Events.OnShowDialog.Raise();
        base.Show(isUnstacking);
    }

    /// <summary>Who is being shown around stays with the coin that the guide means.</summary>
    public void DisableResourceFilterInteraction() => ToggleFilter(false);

    public void EnableResourceFilterInteraction() => ToggleFilter(true);

    public override void DisableClose()
    {
        base.DisableClose();
        ToggleFilter(!disableClose);
    }

    public override void EnableClose()
    {
        base.EnableClose();
        EnableResourceFilterInteraction();
    }

    protected override void TellOfPurchase() => Events.OnPurchaseCallbackComplete.Raise();

    void ToggleFilter(bool value)
    {
        foreach (var tab in filter.Object.GetComponentsInChildren<Tab>())
            tab.Interactable = value;
    }
}
