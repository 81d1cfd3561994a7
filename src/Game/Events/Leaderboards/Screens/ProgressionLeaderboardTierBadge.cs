/*
 * Writes one league into a small badge; the profile dialog fills one for each league that
 * ProgressionLeaderboardTier.All returns.
 */
namespace Quillfen;

/// <summary>A league below the race: its medal, and how far down it goes.</summary>
public sealed class ProgressionLeaderboardTierBadge : Component
{
    public SceneObject highlight = null!;
    public Image tierIcon = null!;
    public Text tierLabel = null!;
    public Text positionLabel = null!;

    public void Populate(ProgressionLeaderboardTier tier)
    {
        highlight.SetActive(tier.highlightTier);
        tierIcon.Sprite = SpriteManager.instance.GetProgressionLeaderboardTierIcon(tier.number);
        tierLabel.Value = LocalizationManager.instance.GetProgressionLeaderboardTierName(tier.number);
        // Only the last league has -1 here, since it has no lower end. The others name just their
        // last place, which already counts from 1, so nothing is added: 1000 is written as 1,000.
        positionLabel.Value = tier.lastPosition < 0
            ? LocalizationManager.instance.GetText("leaderboard_tier_everybody")
            : LeaderboardTexts.Get("leaderboard_tier_to", "position", LeaderboardTexts.FormatNumber(tier.lastPosition));
    }
}
