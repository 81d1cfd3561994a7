namespace Quillfen;

public sealed partial class AdManager
{
    /// <summary>Raised with the kind of each film that was watched to its end.</summary>
    public static readonly Callbacks<AdType> OnAdViewSuccess = new();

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

    public bool CanDisplayWelcomeBackAd(int offlineDuration) => false;

    /// <summary>How much more a film brings after an absence.</summary>
    public BigInteger GetWelcomeBackAddBonusPercent() => 0;

    /// <summary>Pays for a film that was watched, and answers with what analytics calls it.</summary>
    public string? ProcessAdReward(AdType type) => null;
}
