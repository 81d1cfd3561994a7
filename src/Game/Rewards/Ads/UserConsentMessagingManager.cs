using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Asks the player once what the sponsors may remember: before the first film, but not in the first minutes.</summary>
public static class UserConsentMessagingManager
{
    const string ANSWER = "sponsors_may_remember";

    /// <summary>Seconds since the first campaign began.</summary>
    const int FIRST_MINUTES = 600;

    static readonly LocalConsent s_consent = new(IsDue, AdConsentForm.Ask, Answer, Keep, MainThread.Post);

    /// <summary>Hears once whether there was no trouble.</summary>
    public static void CheckUserConsentStatus(Action<bool> finishedCallback) => s_consent.ShowFormIfRequired(() => finishedCallback(true));

    public static bool HasUserGrantedConsent() => s_consent.IsGiven;

    public static void ResetConsent() => s_consent.Reset();

    /// <summary>Whoever asks while the player still thinks about it doesn't ask him twice.</summary>
    static bool IsDue() => AdManager.instance.m_type != AdType.None && AdConsentForm.instance == null
        && UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_GAME_TIME, GameMode.Default) > FIRST_MINUTES;

    static bool? Answer() => LocalStorage.Get(ANSWER, "") switch
    {
        "yes" => true,
        "no" => false,
        _ => null,
    };

    static void Keep(bool? answer)
    {
        if (answer is { } given)
            LocalStorage.Set(ANSWER, given ? "yes" : "no");
        else
            LocalStorage.Delete(ANSWER);
    }
}
