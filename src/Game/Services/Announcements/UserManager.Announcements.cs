/*
 * Keeps, for each announcement's name, how often and when it was last shown. The entries hang on
 * the user of the default game mode, whichever mode is being played, and
 * ImportantAnnouncementManager adds to them after opening a poster.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>The announcements that the player has seen, in the profile.</summary>
public sealed partial class UserManager
{
    public bool TryGetImportantAnnouncements([NotNullWhen(true)] out Dictionary<string, AnnouncementModel>? announcements)
    {
        // A profile without the dictionary gets an empty one at once, so what callers add to it
        // lands in the profile. Null is left only for a missing user.
        announcements = GetDefaultGameModeUser() is { } user ? user.ImportantAnnouncements ??= [] : null;
        return announcements != null;
    }

    /// <summary>Notes that the announcement was shown once more.</summary>
    public bool TrySetImportantAnnouncement(string name)
    {
        if (!TryGetImportantAnnouncements(out var announcements))
        {
            Log.Warning("Unable to set important announcement. Null user model");
            return false;
        }
        // A new entry goes into the dictionary before it is counted, so a first showing ends with
        // an executionAmount of 1.
        var announcement = announcements.GetValueOrDefault(name) ?? (announcements[name] = new AnnouncementModel());
        announcement.lastExecution = TimeManager.instance.serverTime;
        announcement.executionAmount++;
        return true;
    }
}
