namespace Quillfen;

/// <summary>Who has come furthest in an event. There is no such board yet.</summary>
public sealed partial class ProgressionLeaderboardManager : ManagerSingleton<ProgressionLeaderboardManager>
{
    public bool IsEnabledAndUnlocked() => false;
}
