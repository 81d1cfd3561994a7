/*
 * Reports films and the offer wall to analytics, and keeps the game quiet while they are open.
 * CaptureAdStartEvent mutes music and effects when something opens, and RestoreSound has to follow
 * once it ends, or the game stays silent. What was paid goes out through TrackAdEnd, and errors go
 * through SendErrorLog.
 */
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>What analytics hears of the sponsors, and the silence of the game while they speak.</summary>
public sealed partial class AdManager
{
    /// <summary>Notes that there was no film when one was wanted.</summary>
    public void CaptureAdFailEvent(AdType type) => TrackAdStart("fail", isOptional: true, GetTrackingContext(type));

    /// <summary>
    /// CaptureAdFailEvent calls this directly, because no film opens then and the sound must stay
    /// as it is.
    /// </summary>
    static void TrackAdStart(string adType, bool isOptional, string context) =>
        AnalyticsHelper.TrackEvent("ad_start", new() { ["ad_type"] = adType, ["is_optional"] = isOptional, ["context_of_offer"] = context });

    static void CaptureAdStartEvent(string adType, bool isOptional, string context)
    {
        TrackAdStart(adType, isOptional, context);
        AudioManager.instance.MuteBGM(true);
        AudioManager.instance.MuteSFX(true);
    }

    /// <summary>
    /// Goes back to the player's own settings rather than simply to sound on, so music that was
    /// muted before stays muted. Repeated calls give the same result.
    /// </summary>
    static void RestoreSound()
    {
        AudioManager.instance.MuteBGM(UserGameSettingsManager.instance.muteBGM);
        AudioManager.instance.MuteSFX(UserGameSettingsManager.instance.muteSFX);
    }

    static void TrackAdEnd(string playerEvent, string adType, string reward, string context)
    {
        AnalyticsHelper.TrackEvent("ad_end", new() { ["ad_type"] = adType, ["reward"] = reward, ["context_of_offer"] = context });
        PlayFabManager.instance.WritePlayerEvent(playerEvent, new() { ["ad_type"] = adType, ["reward"] = reward, ["context_of_offer"] = context }, default);
    }

    static void SendErrorLog(string channel, string eventName, AdsError error) =>
        LogManager.instance.SendLog(channel, Environment.StackTrace, LogSeverity.Error, new() { ["Event"] = eventName, ["ErrorMessage"] = error.ToString() });

    void CaptureAdSuccessEvent(AdType type, string? reward) => TrackAdEnd("player_viewed_ad", "incentivized", reward ?? "", GetTrackingContext(type));

    /// <summary>
    /// The count is read at the time of the call. A first stackable film starts as "Ad Bonus Button
    /// 0" but ends as "Stacked Ads 1", because ProcessAdReward has raised the count before the
    /// success event is built.
    /// </summary>
    string GetTrackingContext(AdType type) => type switch
    {
        AdType.Stackable => (GetStackedAdsCount() == 0 ? "Ad Bonus Button " : "Stacked Ads ") + GetStackedAdsCount(),
        AdType.AdHoc => "Ad Hoc",
        AdType.Welcome => "Welcome Ad",
        AdType.Election => "Election Ad",
        AdType.GachaBoxFreePull => "Gacha Box Free Pull Ad",
        AdType.Interstitial => "Interstitial Ad",
        _ => "",
    };
}
