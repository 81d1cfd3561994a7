/*
 * Writes one league into a row of the tier dialog: its face, icon, name, places and rewards.
 * GetPositions words the range of places and, on the player's own league, puts his place behind
 * it.
 */
namespace Quillfen;

/// <summary>A league with its places, and in an event with what it pays.</summary>
public sealed class ProgressionLeaderboardTierGridItem : Component
{
    public Image background = null!;
    public Image tierIcon = null!;
    public Text tierLabel = null!;
    public Text positionLabel = null!;
    public Text rewardsLabel = null!;

    /// <summary>Faces of an ordinary row and of one's own.</summary>
    [Names(NameKind.Sprite)]
    public string[] backgrounds = ["card-race", "card-race-on"];

    public void Populate(ProgressionLeaderboardTier tier)
    {
        background.Sprite = backgrounds[tier.highlightTier ? 1 : 0];
        tierIcon.Sprite = SpriteManager.instance.GetProgressionLeaderboardTierIcon(tier.number);
        tierLabel.Value = LocalizationManager.instance.GetProgressionLeaderboardTierName(tier.number);
        positionLabel.Value = GetPositions(tier);
        // Rewards that are null or empty give an empty text, and by that the label is hidden
        // below.
        rewardsLabel.Value = tier.rewards is not { Count: > 0 } rewards ? ""
            : LeaderboardTexts.Get("LeaderboardTierRewards", "rewards", RewardHelper.LocalizeRewardsDescription(rewards));
        rewardsLabel.Object.SetActive(rewardsLabel.Value != "");
    }

    /// <summary>
    /// With thresholds of 100 and 500 the first two leagues read 1 to 100 and 101 to 500; the last
    /// has -1 as its end and is worded by its first place alone.
    /// </summary>
    static string GetPositions(ProgressionLeaderboardTier tier)
    {
        var positions = tier.lastPosition < 0
            ? LeaderboardTexts.Get("LeaderboardLastTier", "position", LeaderboardTexts.FormatNumber(tier.firstPosition))
            : LocalizationManager.instance.GetText("LeaderboardTier", new()
            {
                ["firstPosition"] = LeaderboardTexts.FormatNumber(tier.firstPosition),
                ["lastPosition"] = LeaderboardTexts.FormatNumber(tier.lastPosition),
            });
        // For who isn't on the board userPosition is int.MaxValue, but then no league is
        // highlighted, so that number doesn't get written.
        return tier.highlightTier ? $"{positions} {LeaderboardTexts.Get("LeaderboardHighlightTier", "position", LeaderboardTexts.FormatNumber(tier.userPosition))}" : positions;
    }
}
