using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>What there is to see on the device.</summary>
public sealed partial class DeviceProgram
{
    private const string Received = "received_";
    private const string Bought = "IAPPurchase_";

    /// <summary>The campaign's profile, and those of all runs of events. The game takes whatever is asked for as used, so it isn't asked.</summary>
    private static IEnumerable<UserModel?> Profiles
    {
        get
        {
            if (User is null)
                return []; // The game is just starting anew.
            var (session, inUse) = (SessionManager.instance, UserEventManager.instance.eventUserModels);
            return session.savedRuns.Union(inUse.Keys).Select(run => inUse.GetValueOrDefault(run) ?? UserModel.Deserialize(session.GetRecord(run)!)).Prepend(User);
        }
    }

    private DeviceView Look(string trouble)
    {
        var view = new DeviceView(Game.Now - _skew, trouble) { Paid = GetPaid() };
        return !Game.IsOpen ? view : view with
        {
            Player = MarravistaManager.instance.publisher.Account?.Name ?? "",
            Run = UserEventManager.instance.GetActivatedScheduleName() ?? "",
            HasWon = HasWon,
            Marks = GetMarks(Profiles),
            Other = IsAsked ? GetMarks(ReadOther() ?? throw new InvalidOperationException("The player is asked about a campaign that nobody knows any more.")) : null,
            Given = User?.counters?.Where(counter => counter.Key.StartsWith(Bought, StringComparison.Ordinal)).Sum(counter => counter.Value) ?? 0,
        };
    }

    private string FindTrouble()
    {
        var since = _logged;
        _logged = Game.LogEntries.Count;
        if (KillTrial.FindTrouble(Game, since) is { Length: > 0 } trouble)
            return trouble;
        var logins = Game.LogEntries.Skip(since).Count(entry => entry.Message.StartsWith("LoggedIn", StringComparison.Ordinal));
        if (logins > MostLogins)
            return $"There were {logins} logins.";
        return IsPlaying && IsQuestionLost() ? "Another campaign waits, and nobody asks the player about it." : "";
    }

    /// <summary>Until the player has answered nothing reaches his account, so the question comes again whatever took it away.</summary>
    private bool IsQuestionLost()
    {
        if (IsAsked || ReadOther() is null)
            return false;
        Game.Wait(Calm);
        Greet();
        return !IsAsked && ReadOther() is not null;
    }

    private static string[] GetMarks(IEnumerable<UserModel?> profiles) => [.. profiles.OfType<UserModel>().SelectMany(GetMarks).Distinct()];

    private static IEnumerable<string> GetMarks(UserModel profile) =>
    [
        .. (profile.flags ?? []).Where(flag => flag.Value && flag.Key.StartsWith(DeviceStory.Mark, StringComparison.Ordinal)).Select(flag => flag.Key),
        .. (profile.timers ?? []).Keys.Where(timer => timer.StartsWith(Received, StringComparison.Ordinal)),
    ];

    /// <summary>The profiles of the campaign that the player is to be asked about; null if there is none. Above them stands a checksum.</summary>
    private UserModel?[]? ReadOther()
    {
        if (JsonNode.Parse(SessionManager.instance.CollectRecords()["account"])!["other"]!.AsArray() is not [{ } name, ..])
            return null;
        var records = JsonNode.Parse(File.ReadAllText(Path.Combine(Game.Folder, (string)name!)).Split('\n', 2)[1])!.AsObject();
        return [.. records.Where(record => record.Key == SessionManager.USER || UserEventManager.instance.IsRun(record.Key))
            .Select(record => UserModel.Deserialize(record.Value!.ToJsonString()))];
    }

    /// <summary>The store's record has a line each, below a checksum: the purchase, the product, the day, whose it is, and the run.</summary>
    private Dictionary<string, string> GetPaid()
    {
        var file = Path.Combine(Game.Folder, "store");
        var sales = File.Exists(file) ? File.ReadLines(file).Skip(1).Where(line => line != "").Select(line => line.Split(' ')) : [];
        return sales.ToDictionary(words => Received + words[0], words => words.ElementAtOrDefault(4) ?? "");
    }
}
