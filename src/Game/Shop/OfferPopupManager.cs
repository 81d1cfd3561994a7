namespace Quillfen;

/// <summary>Offers of the shop that pop up for a time. There are none yet.</summary>
public sealed partial class OfferPopupManager : ManagerSingleton<OfferPopupManager>
{
    /// <summary>Shows the offer that is due, if there is one.</summary>
    public void TryShowOfferPopup(string trackingOrigin)
    {
    }
}
