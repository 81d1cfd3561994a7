/*
 * Hands a row's packed score to the panel, which unpacks it into the texts without new lines.
 */
namespace Quillfen;

/// <summary>Somebody on the board of ascensions.</summary>
public sealed class AscensionLeaderboardEntryGridItem : LeaderboardEntryGridItem
{
    public AscensionLeaderboardScorePanel scorePanel = null!;

    protected override void ShowScore(int statValue) => scorePanel.Populate(statValue, useNewLine: false);
}
