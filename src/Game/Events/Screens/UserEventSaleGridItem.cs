namespace Quillfen;

/// <summary>An offer of an event. It looks as its sale stands, and hears by itself when that changes.</summary>
public abstract class UserEventSaleGridItem : Component
{
    public Text textName = null!;
    public Text textDescription = null!;
    public Image imageSaleIcon = null!;
    public Countdown timer = null!;

    UserEventSaleConfig? _saleConfig;

    /// <summary>States of a sale in which there is something to see.</summary>
    protected abstract Type[] shownStates { get; }

    public void Populate(UserEventSaleConfig? sale)
    {
        if (sale == null)
        {
            Log.Warning("Unable to populate user event grid item. Null sale config");
            return;
        }
        _saleConfig = sale;
        foreach (var announcement in new[] { sale.OnSaleInactive, sale.OnSaleCooldown, sale.OnSaleActive, sale.OnSaleComplete, sale.OnSaleExpire, sale.OnSalePurchasing })
            announcement.Add(Refresh);
        Refresh();
    }

    public UserEventSaleConfig? GetSaleConfig() => _saleConfig;

    public void Refresh()
    {
        if (_saleConfig is not { } sale)
            return;
        Object.SetActive(sale.currentState is { } state && shownStates.Contains(state.GetType()));
        if (!Object.ActiveSelf)
            return;
        imageSaleIcon.Sprite = SpriteManager.instance.GetUserEventSaleSprite(sale.name);
        textName.Value = LocalizationManager.instance.GetUserEventSaleName(sale.name ?? "");
        var runsOut = sale.currentState is UserEventSaleActive && sale.CanExpire();
        timer.Object.SetActive(runsOut);
        if (runsOut)
            timer.end = sale.GetSaleExpireTime();
        Show(sale);
    }

    /// <summary>What only this kind of offer has.</summary>
    protected abstract void Show(UserEventSaleConfig sale);

    /// <summary>The price of something, in the colours of what it is paid with.</summary>
    public static Price GetPrice(UserEventSaleItemConfig item) => item.IsIAP() || !item.TryGetResourceCost(out var cost)
        ? Price.OfStore(item.GetFormattedCost())
        : Price.Of(item.resourceType ?? "", cost);
}
