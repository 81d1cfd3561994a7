using System.Text;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Where the publisher keeps what he knows: accounts and values in the shared folder, the events of each game beside its saves.</summary>
public static class PublisherFiles
{
    const long FULL_LOG = 4 << 20;

    /// <summary>Also for those who have to check a token.</summary>
    public static PublisherAccounts MakeAccounts()
    {
        var file = new SafeFile(DataFolder.SharedFile("accounts.json"), data => PublisherAccounts.IsRecord(Encoding.UTF8.GetString(data)));
        var folder = new CloudFiles(DataFolder.Shared);
        // Accounts that another program holds just now mustn't be written over. Written twice, also the newest has a copy.
        return new PublisherAccounts(file.ReadText, text => !file.IsUnread && file.Write(text) && file.Write(text), () => Claim(folder));
    }

    /// <summary>Null where that can't be had, as on a disk that takes nothing: what is there can still be read.</summary>
    static IDisposable? Claim(CloudFiles folder)
    {
        try
        {
            return folder.Claim();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static LocalPublisher MakePublisher()
    {
        PlatformLog.Info = Log.Info;
        PlatformLog.Warning = Log.Warning;
        var analytics = new LocalAnalytics(new EventLog(DataFolder.File("events.jsonl"), FULL_LOG), ReadValues, () => GameTime.UtcNow);
        return new LocalPublisher(MakeAccounts(), analytics, name => Preferences.GetText(name), Preferences.SetText, AccountWindow.Open, MainThread.Post);
    }

    /// <summary>An operator writes it by hand, so it has no copies.</summary>
    static string? ReadValues()
    {
        var path = DataFolder.SharedFile("remote_values.json");
        try
        {
            return File.Exists(path) ? File.ReadAllText(path) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be read: {e.Message}");
            return null;
        }
    }
}
