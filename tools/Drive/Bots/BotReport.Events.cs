using Quillfen;

namespace Bandwagon.Drive;

/// <summary>How far somebody gets in a live event: the highest office, the goals, and the place among the rivals.</summary>
public sealed partial class BotReport
{
    private static List<TrophyEntry> GetGoals() => TrophyManager.instance.GetTrophyEntriesByType(TrophyType.USER_EVENT_ACHIEVEMENT) ?? [];

    private void LookAtEvent(int time)
    {
        if (_mode != GameMode.UserEvent)
            return;
        Follow("office", CandidateManager.instance.GetLifetimeMaxCandidateLevel(_mode), time);
        Follow("goal", GetGoals().Sum(goal => goal.GetCurrentTier()), time);
    }

    /// <summary>Also the last look, at home, when the prizes are given.</summary>
    private void LookAtRivals(EventLeaderboardModel? board)
    {
        if (board?.CurrentUser is { } player)
            Follow("place", player.Position + 1, BotTimeTracker.time);
    }

    private void Follow(string name, int count, int time)
    {
        var measure = "event" + char.ToUpperInvariant(name[0]) + name[1..];
        if (_summary.GetValueOrDefault(measure) == count)
            return;
        _summary[measure] = count;
        Write(new { t = time, moment = name, count });
    }
}
