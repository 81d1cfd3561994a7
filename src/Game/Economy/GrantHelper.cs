namespace Quillfen;

/// <summary>Gifts for players who come back and meet the conditions, one at a time, each brought by the narrator.</summary>
public static class GrantHelper
{
    const string DIALOG = "GrantConfirmDialog";

    public static GrantsConfig? GetConfig() => ConfigManager.instance.GetConfig<GrantsConfig>("config", "grants");

    public static List<Parameters>? GetPrerequisites() => GetConfig()?.prereqs;

    public static List<GrantConfig>? GetGrantConfigs() => GetConfig()?.grants;

    public static bool IsEnabled() => PrerequisiteHelper.CheckPrerequisites(GetPrerequisites());

    /// <summary>Gives the first gift that is due. It is due again for as long as its prerequisites allow, so they test the timer that is set here.</summary>
    public static bool TryGrantUser()
    {
        if (!IsEnabled() || GetGrantConfigs()?.Find(IsDue) is not { } grant)
            return false;
        // It compares what the player has now with what there is when it is sent.
        var tracked = new EconomyAnalyticsEvent { type = grant.name, context = DIALOG, summary = RewardHelper.SummarizeRewards(grant.rewards) };
        RewardHelper.ApplyRewards(grant.rewards, 1, 0, true, null);
        UserManager.instance.SetTimer(grant.name, TimeManager.instance.serverTime, GameMode.None);
        SessionManager.instance.SaveUser();
        AnalyticsHelper.TrackEvent(tracked);
        DisplayGrantAlert(grant);
        return true;
    }

    static bool IsDue(GrantConfig? grant) => grant is { rewards.Count: > 0 } && PrerequisiteHelper.CheckPrerequisites(grant.prereqs);

    static void DisplayGrantAlert(GrantConfig grant)
    {
        var message = LocalizationManager.instance.GetPrefixedText(grant.name, LocalizationPrefix.GRANT_MESSAGE,
            new() { ["rewards"] = RewardHelper.LocalizeRewards(grant.rewards) });
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, message, () => OnGrantAlertClose(grant));
        AnalyticsHelper.TrackNavActionEvent(DIALOG, grant.name, null, AnalyticsHelper.NAV_ACTION_IMPRESSION, null);
    }

    /// <summary>The next gift follows the last one.</summary>
    static void OnGrantAlertClose(GrantConfig grant)
    {
        AnalyticsHelper.TrackNavActionEvent(DIALOG, grant.name, null, AnalyticsHelper.NAV_ACTION_CLICKED, null);
        TryGrantUser();
    }
}
