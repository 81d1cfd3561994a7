namespace Quillfen;

/// <summary>How often somebody has ascended, how far he has come since, and in which time.</summary>
public sealed class AscensionLeaderboardScorePanel : Component
{
    const int HOUR = AscensionLeaderboardScore.TERTIARY_SCORE_DIVISOR;

    /// <summary>What a score says that was packed in the very moment of the ascension: no time at all.</summary>
    const int NO_TIME = AscensionLeaderboardScore.TERTIARY_SCORE_MAX * HOUR;

    public Text ascensionLevelLabel = null!;
    public Text levelLabel = null!;
    public Text timeLabel = null!;

    public void Populate(int scoreValue, bool useNewLine)
    {
        if (AscensionLeaderboardManager.instance.DecryptScore(scoreValue) is not { } score)
            return;
        var variant = useNewLine ? "WithNewLine" : "";
        ascensionLevelLabel.Value = LeaderboardTexts.GetLevel("LeaderboardAscensionLevel" + variant, score.GetDecryptedValue(0));
        levelLabel.Value = LeaderboardTexts.GetLevel("LeaderboardLevel" + variant, score.GetDecryptedValue(1));
        var time = FormatTime(score.GetDecryptedValue(2));
        timeLabel.Value = useNewLine ? LeaderboardTexts.Get("LeaderboardAscensionTimeWithNewLine", "duration", time) : time;
    }

    /// <summary>Only whole hours are known.</summary>
    static string FormatTime(int seconds) => seconds is < HOUR or NO_TIME ? "<" + TimeUtil.FormatTime(HOUR, 2, true) : TimeUtil.FormatTime(seconds, 2, true);
}
