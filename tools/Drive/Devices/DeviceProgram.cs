using System.Globalization;
using System.Text.Json;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>
/// The game on a <see cref="Device"/>. There is one game in a program, so each device has a program of its own. It takes a deed a line: the moment at which
/// that happens, its name, and its words, with tabs between them, and answers with a <see cref="DeviceView"/>.
/// </summary>
public sealed partial class DeviceProgram : IDisposable
{
    /// <summary>The option that makes a program a device.</summary>
    public const string Option = "--device";

    /// <summary>Seconds within which the player can play or is asked something, whatever the backend answers.</summary>
    private const double LongestStart = 120;

    /// <summary>Seconds within which the account has what was played. After some refused tickets the game leaves it alone for a while.</summary>
    private const int LongestUpload = 600;

    /// <summary>Seconds without anything new, after which nothing more is expected.</summary>
    private const double Calm = 1;

    /// <summary>Seconds after which another player has come. Before that, the last one's account may get what he has played.</summary>
    private const double Farewell = 4;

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

    /// <summary>The player has ever held an office, in the campaign or in the event that is played.</summary>
    private static bool HasWon => User is not null && UserManager.instance.GetUser(GameMode.None)?.HasWon() == true;

    private static BaseDialog? Front => DialogManager.exists && DialogManager.instance.TryGetActiveDialog(out var dialog) ? dialog : null;

    /// <summary>The player is asked which campaign goes on.</summary>
    private static bool IsAsked =>
        !AdScreen.isOpen && Front is ConfirmDialog question && question.cancelButtonText.Value == LocalizationManager.instance.GetText("other_campaign_change");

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
            return new DeviceView(Game.Now - _skew, e is InvalidOperationException ? e.Message : $"{e}");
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
            case "win":
                Win(words[0]);
                break;
            case "play":
                Play(words[0]);
                break;
            case "enter":
                EnterEvent();
                break;
            case "leave":
                GameManager.instance.StartStep(GameManager.instance.SwitchModeToDefault());
                Game.Wait(Calm);
                break;
            case "pay":
                Pay();
                break;
            case "sign in":
                Array.ForEach(words, SignIn);
                break;
            case "sign out":
                MarravistaManager.instance.publisher.SignOut();
                Game.Wait(Calm);
                break;
            case "escape":
                Game.Wait(Calm).Press(Key.Escape);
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
            if (AdScreen.TryLeave())
            {
                calm = 0;
            }
            else if (Front is { } dialog)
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

    private void Win(string mark)
    {
        if (IsAsked)
            return;
        Game.SetFlag(mark);
        if (!HasWon)
            Game.SetLevel(1);
        Save();
    }

    /// <summary>Leaves a mark, and presses something as players do.</summary>
    private void Play(string mark)
    {
        if (IsAsked)
            return;
        Game.SetFlag(mark);
        if (!Game.TryTap("buyButton"))
            Game.Tap(Game.World.StageSize / 2);
        Save();
    }

    private void Save()
    {
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        Game.RunFrame();
    }

    /// <summary>Whoever wants to has come far enough for it. Nothing comes of that between two events, or when the session begins anew meanwhile.</summary>
    private void EnterEvent()
    {
        if (IsAsked)
            return;
        var users = UserManager.instance;
        if (!users.AreAdvancedFeaturesUnlocked())
            Game.SetLevel(users.GetAdvancedFeaturesUnlockLevel());
        if (UserEventManager.instance.GetEligibleScheduleName() is { } run)
            GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent(run));
        Game.Wait(Calm);
    }

    /// <summary>Buys the first thing that there is only here.</summary>
    private void Pay()
    {
        if (IsAsked)
            return;
        var goods = IAPManager.instance.config!.bundles.First(bundle => bundle.gameMode == GameManager.instance.gameMode).name;
        if (!IAPManager.instance.Purchase(goods, "devices", null))
            throw new InvalidOperationException(goods + " can't be bought.");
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
        Game.Wait(Farewell);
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
}
