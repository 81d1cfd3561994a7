namespace Quillfen;

/// <summary>The achievements that the platform's own game service knows too.</summary>
public sealed class PlatformConfig
{
    public List<PlatformAchievement> achievements = [];
}

public sealed class PlatformAchievement
{
    public string name = "";
    /// <summary>Its id on each platform.</summary>
    public Dictionary<string, string> achievementIds = [];
}
