namespace Quillfen;

/// <summary>One run of an event. Its dates are those of its first prerequisites "start" and "end", in UTC.</summary>
public sealed class UserEventScheduleConfig
{
    /// <summary>Also the key under which the profile of the run is saved.</summary>
    public string name = "";
    public string templateName = "";
    /// <summary>The item that stands for the run on its screens.</summary>
    public string? highlightItem;
    /// <summary>Gives each run a leaderboard of its own.</summary>
    public int progressionLeaderboardIndex;
    public string? progressionLeaderboardRewardGroup;
    public string? eventLeaderboardRewardGroup;
    public List<Parameters>? prereqs;
    /// <summary>The event comes again after so many weeks, and so on without an end; 0 for one that comes once.</summary>
    public int repeatWeeks;

    const long WEEK = 7 * TimeHelper.DAY;

    int m_startTimestamp = -1;
    int m_endTimestamp = -1;
    ProgressionLeaderboardConfig? m_progressionLeaderboardConfig;
    bool m_progressionLeaderboardConfigPopulated;

    /// <summary>0 for a run without a start.</summary>
    public int GetStartTimestamp() => ReadDate(PrerequisiteType.START, ref m_startTimestamp);

    /// <summary>0 for a run without an end, or with one that nobody can read.</summary>
    public int GetEndTimestamp() => ReadDate(PrerequisiteType.END, ref m_endTimestamp);

    public int GetTimeLeftToStart() => GetStartTimestamp() - TimeManager.instance.serverTime;

    public int GetTimeLeftToEnd() => GetEndTimestamp() - TimeManager.instance.serverTime;

    public int GetTimeSinceEnded() => -GetTimeLeftToEnd();

    /// <summary>The moment lies within its dates. A run without an end goes on for ever.</summary>
    public bool IsOn(int now) => GetStartTimestamp() <= now && (GetEndTimestamp() == 0 || GetEndTimestamp() >= now);

    /// <summary>This one, and all that follow it for as long as the game's clock can count. Their numbers go on by the weeks.</summary>
    public IEnumerable<UserEventScheduleConfig> GetRuns()
    {
        yield return this;
        for (var weeks = repeatWeeks; weeks > 0 && GetEndTimestamp() + weeks * WEEK <= int.MaxValue; weeks += repeatWeeks)
            yield return Repeat(weeks);
    }

    // ---- The leaderboard of the run ----

    /// <summary>Empty for a run without one.</summary>
    public string GetProgressionLeaderboardName() => FindLeaderboard() is { } board ? Invariant($"{board.leaderboardName}{progressionLeaderboardIndex}") : "";

    public string GetProgressionLeaderboardScoreType() => FindLeaderboard()?.scoreType ?? "";

    /// <summary>Both are counted from 0.</summary>
    public int GetProgressionLeaderboardTierIndexFromPosition(int position, bool fromV2) => FindLeaderboard()?.GetTierIndexFromPosition(position, fromV2) ?? 0;

    /// <summary>The rewards of each tier, of the classic board or of the event's own; null where the run has none.</summary>
    public List<List<RewardConfig>>? GetProgressionLeaderboardRewardGroup(bool requestDefaultVersion) =>
        (requestDefaultVersion ? progressionLeaderboardRewardGroup : eventLeaderboardRewardGroup) is { Length: > 0 } group ? FindLeaderboard()?.GetRewardGroup(group) : null;

    static string Invariant(FormattableString text) => FormattableString.Invariant(text);

    UserEventScheduleConfig Repeat(int weeks) => new()
    {
        name = Invariant($"{progressionLeaderboardIndex + weeks:000};{templateName}"),
        templateName = templateName,
        highlightItem = highlightItem,
        progressionLeaderboardIndex = progressionLeaderboardIndex + weeks,
        progressionLeaderboardRewardGroup = progressionLeaderboardRewardGroup,
        eventLeaderboardRewardGroup = eventLeaderboardRewardGroup,
        prereqs = OfferDates.Without(prereqs),
        m_startTimestamp = (int)(GetStartTimestamp() + weeks * WEEK),
        m_endTimestamp = (int)(GetEndTimestamp() + weeks * WEEK),
    };

    int ReadDate(string type, ref int timestamp)
    {
        if (timestamp >= 0)
            return timestamp;
        timestamp = 0;
        if (PrerequisiteHelper.GetPrerequisites(prereqs, type) is [var date, ..])
            timestamp = Math.Max(0, DictParserUtil.ParseDate(date));
        return timestamp;
    }

    ProgressionLeaderboardConfig? FindLeaderboard()
    {
        if (!m_progressionLeaderboardConfigPopulated)
            m_progressionLeaderboardConfig = UserEventManager.instance.GetTemplateConfig(templateName)?.GetProgressionLeaderboardConfig();
        m_progressionLeaderboardConfigPopulated = true;
        return m_progressionLeaderboardConfig;
    }
}
