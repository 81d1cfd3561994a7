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
    public static bool TryGrantUser() => IsEnabled() && GetGrantConfigs()?.Exists(grant => IsDue(grant) && Give(grant)) == true;

    /// <summary>The next gift follows the last one.</summary>
    public static void OnGrantAlertClose(GrantConfig grant)
    {
        AnalyticsHelper.TrackNavActionEvent(DIALOG, grant.name, null, AnalyticsHelper.NAV_ACTION_CLICKED, null);
        TryGrantUser();
    }

    /// <summary>Answers whether the player got anything. Only that is told of.</summary>
    static bool Give(GrantConfig grant)
    {
        // It compares what the player has now with what there is when it is sent.
        var tracked = new EconomyAnalyticsEvent { type = grant.name, context = DIALOG };
        var given = new List<RewardConfig>();
        foreach (var reward in grant.rewards)
        {
            var summary = RewardHelper.SummarizeReward(reward);
            if (!RewardHelper.ApplyReward(reward, 1, 0, true, null))
                continue;
            given.Add(reward);
            tracked.summary = StringUtil.AppendWithCommas(tracked.summary, summary);
        }
        if (given.Count == 0)
            return false;
        UserManager.instance.SetTimer(grant.name, TimeManager.instance.serverTime, GameMode.Default);
        SessionManager.instance.SaveUser();
        AnalyticsHelper.TrackEvent(tracked);
        DisplayGrantAlert(grant, given);
        return true;
    }

    static bool IsDue(GrantConfig? grant) => grant is { rewards.Count: > 0 } && PrerequisiteHelper.CheckPrerequisites(grant.prereqs);

    static void DisplayGrantAlert(GrantConfig grant, List<RewardConfig> given)
    {
        var message = LocalizationManager.instance.GetPrefixedText(grant.name, LocalizationPrefix.GRANT_MESSAGE,
            new() { ["rewards"] = RewardHelper.LocalizeRewards(given) });
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, message, () => OnGrantAlertClose(grant));
        AnalyticsHelper.TrackNavActionEvent(DIALOG, grant.name, null, AnalyticsHelper.NAV_ACTION_IMPRESSION, null);
    }
}
