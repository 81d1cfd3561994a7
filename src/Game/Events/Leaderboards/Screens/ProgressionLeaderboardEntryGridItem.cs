/*
 * Fills the level and time of a row in the race by having the manager decrypt the packed score;
 * where that yields null, both labels stay as they were.
 */
namespace Quillfen;

/// <summary>Somebody in the race for the highest office.</summary>
public sealed class ProgressionLeaderboardEntryGridItem : LeaderboardEntryGridItem
{
    public Text levelLabel = null!;
    public Text timeLabel = null!;

    protected override void ShowScore(int statValue)
    {
        if (ProgressionLeaderboardManager.instance.DecryptScore(statValue, null) is { } score)
            LeaderboardTexts.ShowScore(score, levelLabel, timeLabel);
    }
}
