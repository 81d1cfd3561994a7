namespace Quillfen;

/// <summary>Something in the shop that can carry a notification dot.</summary>
public interface INotificableUIShopComponent
{
    bool TryShowDotNotification();
}
