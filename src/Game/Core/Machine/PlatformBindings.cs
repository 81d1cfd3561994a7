using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// What the game asks of the operating system. A desktop has no game services to sign in to, so those answer "not connected" and do nothing;
/// reminders outside the game are not posted either.
/// </summary>
public static class PlatformBindings
{
    public static string GetBundleIdentifier() => PlatformProfile.Current.BundleIdentifier;

    public static string GetBundleVersion() => PlatformProfile.Current.BundleVersion;

    public static bool AreLocalNotificationsEnabled() => false;

    public static bool IsUserGCConnected() => false;

    public static void PresentGameCenterLogin()
    {
    }

    public static void SignOutOfGameCenter()
    {
    }

    public static void ShowGameCenterAchievements()
    {
    }

    public static void UnlockGameCenterAchievement(string achievementId)
    {
    }

    public static bool HasStorageAvailableForBytes(long bytes) => PlatformProfile.HasStorageFor(bytes, DataFolder.Root);
}
