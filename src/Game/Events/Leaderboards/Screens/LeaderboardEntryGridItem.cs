namespace Quillfen;

/// <summary>Somebody on a board: the place, the face, the name, and what the board ranks by. The player's own row stands out.</summary>
public abstract class LeaderboardEntryGridItem : Component
{
    public Image background = null!;
    public Text positionLabel = null!;

    /// <summary>Behind the number of the first places.</summary>
    public Image positionIcon = null!;
    public Text nameLabel = null!;
    public Portrait? portrait;

    /// <summary>Faces of an ordinary row and of one's own.</summary>
    [Names(NameKind.Sprite)]
    public string[] backgrounds = ["card-race", "card-race-on"];

    /// <summary>What the first places stand on, and how their numbers look; further down there is nothing behind the number.</summary>
    [Names(NameKind.Sprite)]
    public string[] positionMedals = ["medal-1", "medal-2", "medal-3"];

    public virtual void Populate(PlayerLeaderboardEntry entry)
    {
        var isOwn = LeaderboardManager.IsLoggedInUser(entry);
        background.Sprite = backgrounds[isOwn ? 1 : 0];
        positionLabel.Value = LeaderboardTexts.FormatPosition(entry.Position);
        var medal = positionMedals.ElementAtOrDefault(entry.Position);
        positionIcon.Object.SetActive(medal != null);
        positionIcon.Sprite = medal ?? "";
        nameLabel.Value = LeaderboardTexts.GetRowName(entry);
        if (portrait != null)
            LeaderboardFaces.Show(portrait, entry);
        ShowScore(entry.StatValue);
    }

    /// <summary>Unpacks the one number that the board keeps of everybody.</summary>
    protected abstract void ShowScore(int statValue);
}
