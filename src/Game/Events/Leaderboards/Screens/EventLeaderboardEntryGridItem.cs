namespace Quillfen;

/// <summary>Somebody on the board of an event. Below the last one whom a prize reaches runs a line that says so.</summary>
public sealed class EventLeaderboardEntryGridItem : LeaderboardEntryGridItem
{
    [Missing("Unable to populate event leaderboard score panel. Null score instance")]
    public EventLeaderboardScorePanel scorePanel = null!;
    public SceneObject tierLine = null!;
    public Text tierLabel = null!;

    /// <summary>Of the time, on an ordinary row and on one's own.</summary>
    public SKColor timeColor = SKColors.White;
    public SKColor ownTimeColor = SKColors.White;

    public override void Populate(PlayerLeaderboardEntry entry)
    {
        base.Populate(entry);
        scorePanel.labelTime.Color = LeaderboardManager.IsLoggedInUser(entry) ? ownTimeColor : timeColor;
        var tier = LeaderboardV2Manager.instance.TryGetEventLeaderboardTiers(out var bounds) ? bounds.IndexOf(entry.Position + 1) : -1;
        tierLine.SetActive(tier >= 0 && tier < bounds!.Count - 1);
        if (tierLine.ActiveSelf)
            tierLabel.Value = LeaderboardTexts.Get("event_board_tier_line", "prize", EventLeaderboardPrize.GetName(tier));
    }

    protected override void ShowScore(int statValue) => scorePanel.Populate(statValue);
}
