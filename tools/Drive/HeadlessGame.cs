using System.Globalization;
using System.Reflection;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>
/// The real game without a window, on its own clock: what takes a player an hour takes a moment. Tests, the driver and the bench play with it, and
/// what they do reads like a player's story: Start, Buy, Wait, Kill, Start. Whatever can't be done throws and says why. Saves lie in a folder of
/// their own, never in the player's. There is one game at a time.
/// </summary>
public sealed partial class HeadlessGame : IDisposable
{
    /// <summary>Ordinary frames, in seconds. The clock holds them exactly.</summary>
    private const double FrameTime = 0.05;

    /// <summary>Frames of a long wait, and those in which something is awaited.</summary>
    private const double LongFrameTime = 0.25;
    private const double ShortFrameTime = 0.01;

    /// <summary>A wait takes no more frames than this, however long it is: income is paid for the time that a frame took.</summary>
    private const int MostFrames = 50_000;

    /// <summary>The last seconds of a long wait are played in ordinary frames, so that all motion ends as it does in a window.</summary>
    private const double Finish = 5;

    private const string ClockName = "drive.clock";

    private static readonly FieldInfo[] s_listeners = FindListeners();
    private static readonly Func<string, string, string?> s_findText;
    private static readonly Func<float> s_dice;

    private readonly string _scene;
    private readonly Action<World> _addScenes;
    private readonly bool _ownsFolder;
    private readonly List<LogEntry> _log = [];
    private World? _world;
    private (int Width, int Height) _window = (540, 960);
    private bool _isQuitting;
    private bool _isDisposed;

    /// <summary>Before the first game puts its own in their place.</summary>
    static HeadlessGame() => (s_findText, s_dice) = (ConfigManager.findText, Chance.Roll);

    /// <summary>Nothing runs before <see cref="Start"/> or <see cref="Open"/>.</summary>
    /// <param name="data">Folder of the saves; "" takes a new one that is gone afterwards.</param>
    /// <param name="scene">The scene to open.</param>
    /// <param name="addScenes">Makes other scenes known than those of the game.</param>
    public HeadlessGame(string data = "", string scene = Scenes.Main, Action<World>? addScenes = null)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        (_scene, _addScenes) = (scene, addScenes ?? Scenes.Register);
        _ownsFolder = data == "";
        Folder = _ownsFolder ? Directory.CreateTempSubdirectory("bandwagon-").FullName : Path.GetFullPath(data);
        SharedFolder = Path.Combine(Folder, "shared");
        SafeFile.OutlivesPowerCut = !_ownsFolder;
        ClaimFolder();
        Log.Clear();
        Log.Written += Note;
        if (!_ownsFolder)
            Now = FindDate();
        ConfigManager.findText = FindConfig;
    }

    /// <summary>
    /// The game's date and time in UTC. A new folder's game begins on Monday, 1 March 2027, at noon, any other today. Setting it is setting the
    /// computer's clock.
    /// </summary>
    public DateTime Now { get; set; } = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Its new players are guided, from the title on. All others begin with the whole game open, and nobody tells them anything.</summary>
    public bool HasTutorials { get; set; }

    /// <summary>Where the saves lie.</summary>
    public string Folder { get; }

    /// <summary>Where the accounts lie. Two games with the same one are two devices of one player.</summary>
    public string SharedFolder { get; set; }

    /// <summary>Told before each frame; who throws there has interrupted the player.</summary>
    public Action? BeforeFrame { get; set; }

    /// <summary>Texts that stand in for the game's configs from the next start on, by name ("items"); null for a config that is missing.</summary>
    public Dictionary<string, string?> Configs { get; } = [];

    /// <summary>Size of the window, in pixels. It can be changed while the game runs.</summary>
    public (int Width, int Height) Window
    {
        get => _window;
        set
        {
            _window = value;
            if (IsOpen)
                World.StageSize = StageOf(value.Width, value.Height);
        }
    }

    /// <summary>The program runs.</summary>
    public bool IsOpen => _world is not null;

    /// <summary>The window is minimised: time passes, but no frames.</summary>
    public bool IsMinimised { get; private set; }

    public World World => _world ?? throw new InvalidOperationException("The game is closed.");

    /// <summary>All that was logged since the game was made.</summary>
    public IReadOnlyList<LogEntry> LogEntries
    {
        get
        {
            lock (_log)
                return [.. _log];
        }
    }

    /// <summary>What went wrong since the game was made, each with the place where it did.</summary>
    public IEnumerable<string> Errors => LogEntries.Where(e => e.Kind is LogKind.Error or LogKind.Exception).Select(e => e.Message + "\n" + e.Stack);

    /// <summary>Opens the program if it is closed, passes the title screen, and plays the first frame.</summary>
    public HeadlessGame Start()
    {
        Open();
        if (_scene != Scenes.Main)
            return this;
        WaitUntil(() =>
        {
            if (GameManager.instance.waitingForStart)
                UIManager.instance.HideStartMenu();
            return GameManager.instance.initialized;
        });
        RunFrame(ShortFrameTime);
        return this;
    }

    /// <summary>Opens the program: a new player sees the title screen, and who has played before is in the game.</summary>
    public HeadlessGame Open()
    {
        if (IsOpen)
            return this;
        _addScenes(MakeWorld());
        World.LoadScene(_scene);
        RunFrame(ShortFrameTime);
        WaitUntil(() => !World.IsHurrying);
        return _scene == Scenes.Main ? this : Wait(0.5);
    }

    /// <summary>
    /// Starts only these managers, in the order in which the game does, with the texts and a new player's profile but without any screen:
    /// <c>game.StartOnly(typeof(ItemManager))</c>. For tests of rules; it takes a part of the time.
    /// </summary>
    public HeadlessGame StartOnly(params Type[] managers)
    {
        MakeWorld();
        // Kept inactive, it holds the state of the game without starting the rest.
        var game = new SceneObject(nameof(GameManager), active: false).AddComponent<GameManager>();
        game.config = ConfigManager.instance.GetConfig<GameConfig>("config", "game");
        Type[] started = [typeof(LocalizationManager), typeof(SessionManager), typeof(UserManager), .. managers];
        foreach (var action in LifecycleLists.beforeConfig.Concat(LifecycleLists.startUp).Where(action => started.Contains(action.managerType)))
        {
            var manager = (Manager)ManagerAction.FindInstance(action.managerType!)!.GetValue(null)!;
            var step = manager.StartStep(manager.RunStep(action.methodName));
            WaitUntil(() => step.IsDone);
        }
        game.initialized = true;
        return this;
    }

    /// <summary>Closes the window; the game saves as it does for every player.</summary>
    public HeadlessGame Quit()
    {
        if (!IsOpen || _isQuitting)
            return this;
        _isQuitting = true;
        if (!_ownsFolder)
            Preferences.SetText(ClockName, Now.ToString("O", CultureInfo.InvariantCulture));
        World.Quit();
        AwaitHolds();
        _isQuitting = false;
        TearDown();
        return this;
    }

    /// <summary>The program is gone without a warning, as after a power cut. What it had saved is there at the next start.</summary>
    public HeadlessGame Kill()
    {
        if (!IsOpen)
            return this;
        _isQuitting = false;
        AwaitOthers();
        DataFolder.Release();
        // What its parts still write while they are taken down is lost with them.
        var saved = Folder + ".saved";
        Directory.Move(Folder, saved);
        TearDown();
        if (Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
        Directory.Move(saved, Folder);
        return this;
    }

    /// <summary>Closes the game and comes back so much later.</summary>
    public HeadlessGame Away(double seconds) => Quit().Wait(seconds).Start();

    public HeadlessGame Minimise()
    {
        if (IsMinimised)
            return this;
        IsMinimised = true;
        World.Pause(true);
        AwaitHolds();
        return this;
    }

    /// <summary>Brings the minimised window back.</summary>
    public HeadlessGame Restore()
    {
        if (!IsMinimised)
            return this;
        IsMinimised = false;
        GameTime.ReadUtc();
        World.Pause(false);
        for (var left = 5.0; left > 0 && GameManager.exists && GameManager.instance.restarting; left -= FrameTime)
            RunFrame(); // It looks first whether somebody has played elsewhere.
        RunFrame();
        return this;
    }

    /// <summary>Lets time pass: the game goes on, unless it is closed or minimised.</summary>
    public HeadlessGame Wait(double seconds)
    {
        var end = Now + Exactly(seconds);
        var longFrame = Math.Max(LongFrameTime, seconds / MostFrames);
        while (IsOpen && !IsMinimised && Now < end)
        {
            var left = (end - Now).TotalSeconds;
            RunFrame(left > longFrame + Finish ? longFrame : Math.Min(FrameTime, left));
        }
        Now = end;
        return this;
    }

    /// <summary>Plays until something has happened; throws, with the end of the log, if it doesn't within so many seconds.</summary>
    public HeadlessGame WaitUntil(Func<bool> hasHappened, double atMost = 100)
    {
        for (var left = atMost; !hasHappened(); left -= ShortFrameTime)
        {
            if (left <= 0)
            {
                var end = LogEntries.TakeLast(20).Select(e => e.Message);
                throw new InvalidOperationException($"It didn't happen in {atMost} s. The log ends with:\n" + string.Join('\n', end));
            }
            RunFrame(ShortFrameTime);
        }
        return this;
    }

    /// <summary>Plays one frame, however long.</summary>
    public void RunFrame(double seconds = FrameTime)
    {
        if (!IsOpen)
            return; // The last click has closed it.
        BeforeFrame?.Invoke();
        AwaitOthers();
        Now += Exactly(seconds);
        World.Advance(seconds);
        if (Desktop.IsClosing)
            Quit();
    }

    public void Dispose()
    {
        if (_isDisposed)
            return;
        _isDisposed = true;
        Quit();
        DataFolder.Release();
        SafeFile.OutlivesPowerCut = true;
        Log.Written -= Note;
        ConfigManager.findText = s_findText;
        HasLongWords = false;
        Chance.Roll = s_dice;
        GameTime.UtcSource = () => DateTime.UtcNow;
        GameTime.ReadUtc();
        if (_ownsFolder)
            Directory.Delete(Folder, recursive: true);
    }

    /// <summary>Workers and the disk have as much time as they need, however fast the game's clock runs.</summary>
    private static void AwaitOthers()
    {
        MainThread.AwaitWorkers(TimeSpan.FromSeconds(10));
        SafeFile.FlushAll();
    }

    /// <summary>As the window does, before it closes or stands still.</summary>
    private void AwaitHolds()
    {
        for (var left = 5.0; left > 0 && World.QuitHolds.Any(hold => hold()); left -= FrameTime)
            RunFrame(FrameTime);
    }

    /// <summary>Whole ticks, so that many frames add up to what was asked for.</summary>
    private static TimeSpan Exactly(double seconds) => new((long)Math.Round(seconds * TimeSpan.TicksPerSecond));

    private static FieldInfo[] FindListeners() =>
    [
        .. typeof(Scenes).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(field => field.FieldType.Name.StartsWith(nameof(Callbacks), StringComparison.Ordinal)),
    ];

    private string? FindConfig(string directory, string key)
    {
        var text = Configs.TryGetValue(key, out var own) ? own : s_findText(directory, key);
        if (HasTutorials || key != "default_new_user" || text is null || !text.StartsWith('{'))
            return text;
        const string Flags = "\"flags\": {", Skip = $"\"{TutorialManager.SKIP_ALL}\": true";
        return text.Contains(Flags) ? text.Replace(Flags, $"{Flags} {Skip},") : $"{{ {Flags} {Skip} }}, {text[1..]}";
    }

    private World MakeWorld()
    {
        ClaimFolder();
        Desktop.IsClosing = false;
        Desktop.LastPage = "";
        return _world = new World { StageSize = StageOf(_window.Width, _window.Height) };
    }

    /// <summary>Of several games of a test, the one that is opened last has its own clock and folders.</summary>
    private void ClaimFolder()
    {
        GameTime.UtcSource = () => Now;
        DataFolder.Use(Folder);
        DataFolder.UseShared(SharedFolder);
        if (!DataFolder.Claim())
            throw new InvalidOperationException($"Another program plays with the saves in {Folder}.");
    }

    /// <summary>Today, unless the last one who drove here has played on into days that are still to come.</summary>
    private static DateTime FindDate() =>
        DateTime.TryParse(Preferences.GetText(ClockName), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var last)
        && last > DateTime.UtcNow ? last : DateTime.UtcNow;

    /// <summary>The next program knows nobody who listened to this one, and of its settings only what is on the disk.</summary>
    private void TearDown()
    {
        AwaitOthers();
        World.Dispose();
        _world = null;
        IsMinimised = false;
        AwaitOthers();
        foreach (var listeners in s_listeners)
            listeners.FieldType.GetMethod(nameof(Callbacks.Clear))!.Invoke(listeners.GetValue(null), null);
        DataFolder.Use(Path.Combine(Folder, "closed"));
        _ = Preferences.Has(ClockName);
        DataFolder.Use(Folder);
    }

    private void Note(LogEntry entry)
    {
        lock (_log)
            _log.Add(entry);
    }
}
