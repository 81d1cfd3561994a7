namespace Quillfen;

/// <summary>The level somebody reached in an event, and how long after its start.</summary>
public sealed class EventLeaderboardScorePanel : Component
{
    [Missing("Unable to populate the user level. Null level label")]
    public Text labelLevel = null!;

    [Missing("Unable to populate the user time label. Null time label")]
    public Text labelTime = null!;

    public void Populate(int scoreValue)
    {
        if (LeaderboardV2Manager.instance.DecryptScore(scoreValue, null) is { } score)
            LeaderboardTexts.ShowScore(score, labelLevel, labelTime);
        else
            Log.Warning("Unable to populate event leaderboard score panel. Null score instance");
    }
}
