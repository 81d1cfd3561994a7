namespace Quillfen;

public sealed partial class AdManager
{
    /// <summary>Sponsors have offers that pay in gold.</summary>
    public bool m_offerwallAvailable => false;

    public void DisplayOfferWall(ShopItemConfig? shopItem)
    {
    }

    public static readonly Callbacks<AdType> OnRewardVideoFailedToShow = new();

    public AdsConfig? config => null;

    public bool CanDisplayElectionAd(int level) => false;

    public bool CanDisplayAdHocAds() => false;

    public bool IsBonusActive(AdType adType) => false;

    /// <summary>The callback hears whether the film was watched to its end.</summary>
    public void PlayVideoAd(AdType type, Action<bool> callback) => callback(false);

    public bool IsVideoAdAvailable() => false;

    /// <summary>Notes that there was no film when one was wanted.</summary>
    public void CaptureAdFailEvent(AdType type)
    {
    }

    public bool CanDisplayGachaBoxFreePullAds() => false;

    /// <summary>Seconds.</summary>
    public int GetGachaBoxFreePullAdsCooldown() => 0;
}
