namespace Quillfen;

/// <summary>Shows an offer of the weekday to who comes back to the campaign, no more often than the offer itself allows.</summary>
public sealed partial class OfferPopupManager : ManagerSingleton<OfferPopupManager>
{
    const string SEEN_TIMER = "MainGameOfferInterstitialSeen";

    public int GetMainGameOfferInterstitialSeenTimer() => UserManager.instance.GetTimer(SEEN_TIMER, 0, GameMode.Default);

    public void SetMainGameOfferInterstitialSeenTimer(int value) => UserManager.instance.SetTimer(SEEN_TIMER, value, GameMode.Default);

    /// <summary>Shows the offer that is due, if there is one. Who is being asked something already has it another time.</summary>
    public void TryShowOfferPopup(string trackingOrigin)
    {
        if (GameManager.instance.gameMode != GameMode.Default || DialogManager.instance.HasActiveDialog() || !ShopManager.instance.TryGetActiveShopItemConfigs(out var items))
            return;
        var offer = items.Find(item => item.showPopup && item.IsWeeklyTimedAndShouldBeActive());
        if (offer == null || TimeHelper.GetTimeRemainingUntilEvent(GetMainGameOfferInterstitialSeenTimer() + offer.interstitialCooldown) > 0)
            return;
        if (DialogHelper.Open<OfferPopupDialog>(dialog => dialog.Populate(offer, trackingOrigin)) != null)
            SetMainGameOfferInterstitialSeenTimer(TimeManager.instance.serverTime);
    }
}
