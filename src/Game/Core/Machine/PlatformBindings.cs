using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// What the game asks of the operating system. A desktop has no game services to sign in to, so those answer "not connected" and do nothing.
/// </summary>
public static class PlatformBindings
{
    /// <summary>Who shows reminders while the game is closed. Nobody does unless the program says so: tests and the driver remind no one.</summary>
    public static IReminders? reminders { get; set; }

    public static string GetBundleIdentifier() => PlatformProfile.Current.BundleIdentifier;

    public static string GetBundleVersion() => PlatformProfile.Current.BundleVersion;

    public static bool AreLocalNotificationsEnabled() => reminders?.AreAllowed == true;

    public static void ScheduleLocalNotification(LocalNotificationModel entry) => reminders?.Schedule(entry.fireDate, entry.message);

    public static void CancelAllNotifications() => reminders?.CancelAll();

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
