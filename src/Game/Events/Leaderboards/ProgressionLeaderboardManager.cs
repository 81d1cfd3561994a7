/*
 * Decides whether the player may see and join the board by candidate level, and packs a level into
 * the one number that is sent there. PreInitialize reads the operator's settings and the config of
 * the mode being played; without a config the board counts as disabled and locked. New levels come
 * in through OnNewLevel and go on to UpdateProgressionLeaderboard, which sends them only if the
 * board is enabled and unlocked. While an event is played, the name and the rewards come from its
 * activated schedule.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Who has come furthest: in the campaign, and on a board of its own in each run of a live event.</summary>
public sealed class ProgressionLeaderboardManager : StatisticBoardManager<ProgressionLeaderboardManager>
{
    public const string LAST_POSITION_COUNTER_KEY = "ProgressionLeaderboardLastPosition";

    LeaderboardSettings? m_settings;

    public ProgressionLeaderboardConfig? config { get; private set; }

    protected override string lastPositionCounter => LAST_POSITION_COUNTER_KEY;

    static bool isEvent => GameManager.instance.gameMode == GameMode.UserEvent;

    /// <summary>
    /// Null outside an event even if a schedule is activated, which makes the campaign fall back on
    /// the config.
    /// </summary>
    static UserEventScheduleConfig? activatedSchedule => isEvent ? UserEventManager.instance.activatedSchedule : null;

    public override Steps PreInitialize()
    {
        ForgetPosition();
        m_settings = ReadSettings();
        config = LoadModeConfig<ProgressionLeaderboardConfig>("progression_leaderboard", template => template.GetProgressionLeaderboardConfig());
        yield return Wait.Frame;
    }

    /// <summary>The player may know of the board.</summary>
    public bool IsEnabled() => config != null && hasBackend && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    /// <summary>
    /// Reaching the minimum exactly is enough. The all-time best counts, so an ascension doesn't
    /// lock the board again; a cheater stays out at any level.
    /// </summary>
    public bool IsUnlocked() => config != null && CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.None) >= config.minLevelRequired
        && !UserManager.instance.IsCheater();

    public override bool IsEnabledAndUnlocked() => IsEnabled() && IsUnlocked();

    /// <summary>The operator has switched such boards on.</summary>
    public new bool IsActive() => m_settings?.isActive == true;

    public override string GetLeaderboardName() => config == null ? "" : activatedSchedule?.GetProgressionLeaderboardName() ?? config.leaderboardName;

    /// <summary>What the tiers of the running event pay; the campaign's pay nothing.</summary>
    public List<List<RewardConfig>>? GetRewardGroup() => activatedSchedule?.GetProgressionLeaderboardRewardGroup(requestDefaultVersion: true);

    /// <summary>
    /// Without a config no level suffices for a caller that compares against this.
    /// </summary>
    public int GetMinLevelRequired() => config?.minLevelRequired ?? int.MaxValue;

    public override int GetGlobalResultsCount() => config?.globalResultsCount ?? 0;

    public override int GetAroundPlayerResultsCount() => config?.aroundPlayerResultsCount ?? 0;

    /// <summary>The positions, counted from 0, at which a lower tier begins.</summary>
    public List<int>? GetTiers() => config?.tiers;

    /// <summary>
    /// With tiers at 3 and 10, positions 0 to 2 give 0, 3 to 9 give 1, and 10 gives 2. Counting
    /// stops at the first threshold above the position, so the list must ascend. A missing config
    /// also gives 0, like the top tier.
    /// </summary>
    public int GetTierIndexFromPosition(int position) => config?.GetTierIndexFromPosition(position, fromV2: false) ?? 0;

    public void UpdateProgressionLeaderboard(int newProgressLevel)
    {
        if (IsEnabledAndUnlocked())
            Send(EncryptScore(newProgressLevel, null));
    }

    /// <summary>A score for the board of a run, or, without one, for the board of what is played.</summary>
    public BaseLeaderboardScore? EncryptScore(int newProgressLevel, UserEventScheduleConfig? scheduleConfig)
    {
        var score = CreateLeaderboardScore(scheduleConfig);
        score?.decryptedValues.Add(newProgressLevel);
        // Comes after the level has been added, since that is what gets packed.
        score?.Encrypt();
        return score;
    }

    /// <summary>
    /// Pass the same schedule as for packing: it selects the score type, and another type may read
    /// the number differently.
    /// </summary>
    public BaseLeaderboardScore? DecryptScore(int encryptedScore, UserEventScheduleConfig? scheduleConfig)
    {
        var score = CreateLeaderboardScore(scheduleConfig);
        if (score == null)
            return null;
        score.encryptedValue = encryptedScore;
        score.Decrypt();
        return score;
    }

    public static void DisplayCheaterDialog() => Tell(ZararOdaState.CTA_Idle, "Cheater", null);

    public void DisplayFeatureLockedDialog() => Tell(ZararOdaState.Neutral_Idle, "Locked", new()
    {
        ["level"] = GetMinLevelRequired().ToString(CultureInfo.InvariantCulture),
    });

    /// <summary>Who begins anew after an ascension keeps the place that the best campaign has won.</summary>
    protected override void OnNewLevel(int level)
    {
        // With a best of 40, level 12 of a fresh campaign is held back, while 40 and 41 go out.
        // Equality has to pass in case the best already includes the new level.
        if (level >= CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.None))
            UpdateProgressionLeaderboard(level);
    }

    protected override void SendPresentScore() => UpdateProgressionLeaderboard(CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.None));

    static void Tell(ZararOdaState state, string what, Dictionary<string, string>? replacements)
    {
        // Each dialog needs two texts: "Locked" becomes EventProgressionLeaderboardLocked in an
        // event and ProgressionLeaderboardLocked elsewhere.
        var key = (isEvent ? "EventProgressionLeaderboard" : "ProgressionLeaderboard") + what;
        DialogHelper.DisplayFancyAlert(state, LocalizationManager.instance.GetPrefixedText(key, LocalizationPrefix.ALERT_MESSAGE, replacements), null);
    }

    static LeaderboardSettings? ReadSettings()
    {
        if (!SessionManager.TryGetLeaderboardSettings(out var settings))
            Log.Warning("Unable to set settings. Fail trying to get leaderboard settings");
        if (settings?.defaultSystem == null)
            Log.Warning("Fail trying to set settings for default leaderboard settings");
        // A failure is only logged; the null then makes IsActive answer false.
        return settings?.defaultSystem;
    }

    BaseLeaderboardScore? CreateLeaderboardScore(UserEventScheduleConfig? scheduleConfig) =>
        LeaderboardManager.CreateLeaderboardScore(scheduleConfig?.GetProgressionLeaderboardScoreType() ?? config?.scoreType, scheduleConfig);
}
