using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>
/// The game on a <see cref="Device"/>. There is one game in a program, so each device has a program of its own. It takes a deed a line: the moment at which
/// that happens, its name, and its words, with tabs between them, and answers with a <see cref="DeviceView"/>.
/// </summary>
public sealed class DeviceProgram : IDisposable
{
    /// <summary>The option that makes a program a device.</summary>
    public const string Option = "--device";

    private const string Received = "received_";
    private const string Goods = "war_chest";

    /// <summary>Seconds within which the player can play or is asked something, whatever the backend answers.</summary>
    private const double LongestStart = 120;

    /// <summary>Seconds within which the account has what was played. After some refused tickets the game leaves it alone for a while.</summary>
    private const int LongestUpload = 600;

    /// <summary>Seconds without anything new, after which nothing more is expected.</summary>
    private const double Calm = 1;

    /// <summary>More of them for one deed are a loop.</summary>
    private const int MostLogins = 12;

    /// <summary>No save is ever damaged here, so nobody may be told of a damaged one.</summary>
    private static readonly string[] s_wrongAlerts = ["SaveLost", "SaveSalvaged", "SaveRestored", "SaveOutdated", "SaveLocked"];

    private HeadlessGame? _game;
    private CloudRoad? _road;

    /// <summary>By so much its clock is wrong.</summary>
    private TimeSpan _skew;

    /// <summary>Entries of the log that were looked at.</summary>
    private int _logged;

    private HeadlessGame Game => _game ?? throw new InvalidOperationException("Nothing has begun here.");

    private bool IsPlaying => Game.IsOpen && !Game.IsMinimised;

    private static UserModel? User => UserManager.exists && UserManager.instance.hasUser ? UserManager.instance.GetDefaultGameModeUser() : null;

    private static BaseDialog? Front => DialogManager.exists && DialogManager.instance.TryGetActiveDialog(out var dialog) ? dialog : null;

    /// <summary>The player is asked which campaign goes on.</summary>
    private static bool IsAsked =>
        Front is ConfirmDialog question && question.cancelButtonText.Value == LocalizationManager.instance.GetText("other_campaign_change");

    /// <summary>Does what it is told until nobody tells it anything any more.</summary>
    public static void Run(TextReader input, TextWriter output)
    {
        using var device = new DeviceProgram();
        while (input.ReadLine() is { } line)
        {
            var words = line.Split('\t');
            output.WriteLine(JsonSerializer.Serialize(device.Do(DateTime.Parse(words[0], null, DateTimeStyles.RoundtripKind), words[1], words[2..])));
            output.Flush();
        }
    }

    public void Dispose()
    {
        _game?.Dispose();
        _road?.Dispose();
        (_game, _road) = (null, null);
    }

    private DeviceView? Do(DateTime now, string deed, string[] words)
    {
        if (deed == "end")
        {
            Dispose();
            return null;
        }
        if (deed == "begin")
            Begin(now, words[0], words[1], words[2], int.Parse(words[3], CultureInfo.InvariantCulture));
        try
        {
            PlayUntil(now + _skew);
            // A last word may be the moment at which the program is killed meanwhile.
            if (words.LastOrDefault()?.Split(' ') is ["frame" or "write", _])
            {
                SuddenEnd.Kill(Game, KillMoment.Parse(words[^1]), () => Do(deed, words[..^1]));
                _logged = Game.LogEntries.Count; // The dead talk nonsense.
            }
            else
                Do(deed, words);
            if (IsPlaying)
                Greet();
            return Look(FindTrouble());
        }
        catch (Exception e)
        {
            return new DeviceView(Game.Now - _skew, e is InvalidOperationException ? e.Message : $"{e}", "", [], null, []);
        }
    }

    private void Do(string deed, string[] words)
    {
        switch (deed)
        {
            case "open":
                Game.Open();
                Greet();
                break;
            case "quit":
                Game.Quit();
                break;
            case "minimise":
                Game.Minimise();
                break;
            case "restore":
                Game.Restore();
                break;
            case "rest":
                Game.Wait(5);
                break;
            case "play":
                Play(words[0]);
                break;
            case "pay":
                Pay();
                break;
            case "sign in":
                SignIn(words[0]);
                break;
            case "sign out":
                MarravistaManager.instance.publisher.SignOut();
                Game.Wait(Calm);
                break;
            case "answer":
                Game.Wait(Calm).Answer(words[0]); // It is still moving when it comes.
                Game.Wait(Calm);
                break;
            case "upload":
                Upload();
                break;
            case "expect":
                _road!.Expect(words[0], [.. Enumerable.Repeat(Enum.Parse<Trouble>(words[1]), int.Parse(words[2], CultureInfo.InvariantCulture))]);
                break;
            case "calm":
                _road?.Clear();
                break;
        }
    }

    private void Begin(DateTime now, string folder, string shared, string road, int skew)
    {
        Dispose();
        _skew = TimeSpan.FromSeconds(skew);
        _road = road == "" ? null : new CloudRoad(Enum.Parse<Road>(road));
        _game = new HeadlessGame(folder) { SharedFolder = shared, Now = now + _skew, BeforeFrame = () => _road?.Deliver() };
        _logged = 0;
        SafeFile.OutlivesPowerCut = false;
        Chance.Seed(0);
    }

    /// <summary>In long frames, as most of what counts here happens at a deed.</summary>
    private void PlayUntil(DateTime moment)
    {
        while (IsPlaying && Game.Now < moment)
            Game.RunFrame(Math.Min(1, (moment - Game.Now).TotalSeconds));
        Game.Now = Game.Now < moment ? moment : Game.Now;
        _road?.Deliver();
        if (IsPlaying)
            Greet();
    }

    /// <summary>Closes what greets the player, until he can play or is asked which campaign goes on.</summary>
    private void Greet()
    {
        const double Frame = 0.05;
        var calm = 0.0;
        for (var left = LongestStart; !IsAsked && calm < Calm; left -= Frame)
        {
            if (left <= 0)
                throw new InvalidOperationException($"It can't be played {LongestStart} seconds later. The log ends with:\n"
                    + string.Join('\n', Game.LogEntries.TakeLast(12).Select(entry => entry.Message)));
            if (Front is { } dialog)
            {
                if (s_wrongAlerts.FirstOrDefault(key => LocalizationManager.instance.GetText("AlertTitle_" + key) == dialog.titleText?.Value) is { } alert)
                    throw new InvalidOperationException($"The player is told {alert}.");
                Game.CloseDialog();
                calm = 0;
            }
            if (GameManager.instance.waitingForStart)
                UIManager.instance.HideStartMenu();
            calm = GameManager.IsReady() ? calm + Frame : 0;
            Game.RunFrame(Frame);
        }
    }

    // ---- What a player does ----

    /// <summary>Leaves a mark, and presses something as players do. An office is won first, since a campaign without one gives way to any other.</summary>
    private void Play(string mark)
    {
        if (IsAsked)
            return;
        if (!User!.HasWon())
            Game.SetLevel(1);
        Game.SetFlag(mark);
        if (!Game.TryTap("buyButton"))
            Game.Tap(Game.World.StageSize / 2);
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        Game.RunFrame();
    }

    private void Pay()
    {
        if (IsAsked)
            return;
        if (!IAPManager.instance.Purchase(Goods, "devices", null))
            throw new InvalidOperationException(Goods + " can't be bought.");
        Game.Wait(0.5).Tap("StoreSheet/storeBuyButton");
        Game.Wait(Calm);
    }

    private void SignIn(string name)
    {
        var publisher = MarravistaManager.instance.publisher;
        if (publisher.Accounts.FirstOrDefault(account => account.Name == name) is { } known)
            publisher.SignIn(known);
        else
            publisher.SignUp(name);
        Game.Wait(Calm);
    }

    /// <summary>Waits until the account has the campaign or the player is asked about another one. A game that begins anew forgets who waits.</summary>
    private void Upload()
    {
        var (isDone, isAsking) = (false, false);
        for (var left = LongestUpload; !isDone && !IsAsked; left--)
        {
            if (left == 0)
                throw new InvalidOperationException("What was played never reaches the account.");
            if (!isAsking && GameManager.IsReady())
                SessionManager.instance.SaveToAccount(() => isDone = true);
            isAsking = GameManager.IsReady();
            Game.Wait(1);
        }
    }

    // ---- What there is to see ----

    private DeviceView Look(string trouble)
    {
        var view = new DeviceView(Game.Now - _skew, trouble, "", [], null, GetPaid());
        return !Game.IsOpen ? view : view with
        {
            Player = MarravistaManager.instance.publisher.Account?.Name ?? "",
            Marks = GetMarks(User),
            Other = IsAsked ? GetMarks(ReadOther()) : null,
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
        var (given, received) = (User?.counters?.GetValueOrDefault("IAPPurchase_" + Goods) ?? 0, GetReceived(User).Count());
        return Game.IsOpen && given != received ? $"Of {received} purchases, {given} were given." : "";
    }

    private static string[] GetMarks(UserModel? user) =>
    [
        .. (user?.flags ?? []).Where(flag => flag.Value && flag.Key.StartsWith(DeviceStory.Mark, StringComparison.Ordinal)).Select(flag => flag.Key),
        .. GetReceived(user),
    ];

    private static IEnumerable<string> GetReceived(UserModel? user) =>
        (user?.timers ?? []).Keys.Where(timer => timer.StartsWith(Received, StringComparison.Ordinal));

    /// <summary>The campaign that the player is asked about. Above it stands a checksum.</summary>
    private UserModel? ReadOther()
    {
        if (JsonNode.Parse(SessionManager.instance.CollectRecords()["account"])!["other"]!.AsArray() is not [{ } name, ..])
            throw new InvalidOperationException("The player is asked about a campaign that nobody knows any more.");
        var file = File.ReadAllText(Path.Combine(Game.Folder, (string)name!));
        return UserModel.Deserialize(JsonNode.Parse(file.Split('\n', 2)[1])!["user"]!.ToJsonString());
    }

    /// <summary>The store's record has a line each, below a checksum.</summary>
    private string[] GetPaid() => Path.Combine(Game.Folder, "store") is var file && File.Exists(file)
        ? [.. File.ReadLines(file).Skip(1).Where(line => line != "").Select(line => Received + line.Split(' ')[0])]
        : [];
}
