namespace Quillfen;

/// <summary>The free gift in a cell of the shop: whether it is there, and what the cell says of it. It is opened in a dialog of its own, and then rests.</summary>
public sealed class FreeGift
{
    public enum States
    {
        ACTIVE = 0,
        COOLDOWN = 1,
        DISABLED = 2,
    }

    public FreeGift() => OnStateChange.Add(state => currentState = state);

    public States currentState { get; private set; } = States.DISABLED;

    /// <summary>Raised with the state that begins, also by the dialog in which the gift is opened.</summary>
    public Callbacks<States> OnStateChange { get; } = new();

    public void Disable() => currentState = States.DISABLED;

    public void Refresh(ShopItemConfig item)
    {
        var state = item.IsResting() ? States.COOLDOWN : States.ACTIVE;
        if (state == currentState)
            return;
        OnStateChange.Raise(state);
    }

    /// <summary>While it rests one may still look at what could be in it.</summary>
    public static Price GetPrice(ShopItemConfig item) => item.IsResting() ? Price.free with { face = "button-blue", text = "$Enter" } : Price.free;

    public static string Describe(ShopItemConfig item) =>
        item.GetLocalizedShopItemDescription(new() { ["cooldown"] = TimeUtil.FormatTime(item.cooldownDuration, 2, true) });
}
