using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// Sponsors' films and what they pay: the growing bonus of the button in the top bar, special offers, and whatever other features give for a film.
/// </summary>
public sealed partial class AdManager : ManagerSingleton<AdManager>
{
    /// <summary>Seconds that the start of the game waits for the sponsors. Without them it goes on, and has no films.</summary>
    const float START_TIMEOUT = 5;

    bool m_adAgentInitialized;

    /// <summary>Of the mode that is played; null without one.</summary>
    public AdsConfig? config { get; private set; }

    /// <summary>After the income of an absence, which has to know the bonuses that ended in it.</summary>
    public override int UpdateOrder => 20;

    public override Steps PreInitialize()
    {
        config = LoadModeConfig("ads", template => template.GetAdsConfig());
        if (config == null)
        {
            Log.Error("Unable to load ads config.");
            yield break;
        }
        yield return Wait.Frame;
        UserConsentMessagingManager.CheckUserConsentStatus(_ => InitializeAdAgent());
        yield return Wait.Frame;
    }

    public override Steps Initialize()
    {
        if (initialized)
        {
            Log.Warning("AdManager is already initialized.");
            yield break;
        }
        if (config == null)
            yield break;
        isStackableBonusActive = IsBonusActive(AdType.Stackable);
        if (isStackableBonusActive)
            ApplyStackableBonuses(forceApply: false);
        isAdHocBonusActive = IsBonusActive(AdType.AdHoc);
        if (isAdHocBonusActive)
            ApplyAdHocBonuses();
        var latest = GameTime.RealNow + START_TIMEOUT;
        yield return Wait.Until(() => m_adAgentInitialized || GameTime.RealNow > latest);
        if (m_adAgentInitialized)
            m_ads.LoadInterstitial();
        else
            Log.Warning("The sponsors didn't start; there are no films.");
        initialized = true;
        yield return Wait.Frame;
    }

    protected override void TearDown()
    {
        isStackableBonusActive = isAdHocBonusActive = false;
        RemoveStackableBonuses();
        RemoveAdHocBonuses();
    }

    // ---- What other features may offer ----

    public bool CanDisplayWelcomeBackAd(int offlineDuration) => config is { welcomeBackAdsEnabled: true } && offlineDuration >= config.welcomeBackAdsCooldown;

    public BigInteger GetWelcomeBackAddBonusPercent() => GetPercent(config?.welcomeBackAdDivisor);

    public BigInteger GetWelcomeBackGoldBonusPercent() => GetPercent(config?.welcomeBackGoldDivisor);

    public bool CanDisplayElectionAd(int candidateLevelToConsider) =>
        config is { electionAdsEnabled: true } && candidateLevelToConsider >= config.electionAdMinimumLevel;

    public bool CanDisplayGachaBoxFreePullAds() => config is { gachaBoxFreePullAdsEnabled: true };

    /// <summary>Seconds.</summary>
    public int GetGachaBoxFreePullAdsCooldown() => config?.gachaBoxFreePullAdsCooldown ?? 0;

    public int GetMaxStackableAds() => config?.maxStackableAds ?? 0;

    /// <summary>Seconds that each film adds.</summary>
    public int GetStackableAdsDuration() => config?.stackableAdsDuration ?? 0;

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        EndExpiredBonuses();
        ProcessOfferwall();
    }

    static BigInteger GetPercent(int? divisor) => divisor > 0 ? 100 / divisor.Value : 0;

    /// <summary>Once a run.</summary>
    void InitializeAdAgent()
    {
        if (m_adAgentInitialized)
            return;
        m_ads.SetConsent(UserConsentMessagingManager.HasUserGrantedConsent());
        m_ads.Start(this);
        m_adAgentInitialized = m_offerwallAvailable = true;
    }
}
