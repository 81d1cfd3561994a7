namespace Quillfen;

/// <summary>The achievements. There are none to reach yet.</summary>
public sealed partial class TrophyManager : ManagerSingleton<TrophyManager>
{
    public int GetCurrentTrophyCount(string trophyType) => 0;

    public int GetClaimedTrophyCount(string trophyType) => 0;

    public TrophyEntry? GetTrophyEntry(string trophyName) => null;
}

/// <summary>An achievement with the player's progress in it.</summary>
public sealed class TrophyEntry(TrophyItemConfig config)
{
    public TrophyItemConfig config { get; } = config;

    /// <summary>The highest tier whose reward was claimed; 0 for none.</summary>
    public int GetClaimedTier() => UserManager.instance.GetUser(GameMode.None)?.trophies?.GetValueOrDefault(config.name)?.claimedTier ?? 0;
}
