namespace Quillfen;

/// <summary>The trophies of a game mode.</summary>
public sealed class TrophiesConfig
{
    public List<TrophyItemConfig> trophyItems = [];
}

public sealed class TrophyItemConfig : GoalItemConfig
{
    /// <summary>Pays without being asked.</summary>
    public bool autoClaim;
}

/// <summary>The kinds of trophy, as content writes them.</summary>
public static class TrophyType
{
    public const string TROPHY = "Trophy";
    public const string SECRET_UPGRADE = "SecretUpgrade";
    public const string USER_EVENT_ACHIEVEMENT = "UserEventAchievement";
    public const string EPIC_BADGE = "EpicBadge";
}
