namespace Quillfen;

/// <summary>A dialog with the boutique in it. What is paid with is chosen above.</summary>
public abstract class GearShopWindow : BaseDialog, IShopCounter
{
    public SceneObject pfxLayer = null!;

    /// <summary>Its tabs are named like the coins.</summary>
    public Tabs filter = null!;

    /// <summary>The goods.</summary>
    public NewGearGroupPurchaseDialog shop = null!;

    SceneObject IShopCounter.pfxLayer => pfxLayer;

    public bool isInView => true;

    public string GetSelectedResource() => filter.Chosen;

    public virtual void Populate(GearShopConfig? config)
    {
        if (config == null)
        {
            Log.Warning("Unable to populate gear group shop. Null gear shop config");
            return;
        }
        GearShopTutorial.Events.OnWaitPurchase.Add(DisableClose);
        GearShopTutorial.Events.OnEndTutorial.Add(EnableClose);
        shop.onPurchased.Add(TellOfPurchase);
        shop.Populate(this);
    }

    /// <summary>Another coin, or spare pieces.</summary>
    public virtual void OnFilterChosen(string chosen) => shop.Refresh();

    /// <summary>Whoever has nothing to buy with may always leave.</summary>
    public virtual void DisableClose() => ToggleClose(!shop.hasGift);

    public virtual void EnableClose() => ToggleClose(true);

    protected abstract void TellOfPurchase();

    void ToggleClose(bool value)
    {
        disableClose = !value;
        SetCloseButtonActive(value);
    }
}
