using System.Globalization;
using System.Numerics;
using System.Reflection;
using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;

namespace Bandwagon.Drive;

/// <summary>
/// Plays the real game without a window, on its own clock: what takes a player an hour takes seconds. Taps and keys go the way of real ones.
/// Saves lie in a folder of their own, never in the player's.
/// </summary>
public sealed class Driver : IDisposable
{
    private const double FrameTime = 1.0 / 60;
    private const double LongFrameTime = 0.25;

    /// <summary>A wait takes no more frames than this, however long it is: income is paid for the time that a frame took.</summary>
    private const int MostFrames = 50_000;

    /// <summary>The last seconds of a long wait are played in short frames, so that all motion ends as it does in a window.</summary>
    private const double Finish = 10;

    private const string ClockName = "drive.clock";

    private readonly Action<World> _addScenes;
    private readonly string _scene;
    private readonly string _ownFolder = "";
    private readonly List<LogEntry> _log = [];
    private World? _world;

    /// <summary>Opens the game.</summary>
    /// <param name="data">Folder of the saves; "" takes a new one that is gone afterwards.</param>
    /// <param name="scene">The scene to open.</param>
    /// <param name="addScenes">Makes other scenes known than those of the game.</param>
    public Driver(string data = "", string scene = Scenes.Main, Action<World>? addScenes = null)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        _addScenes = addScenes ?? Scenes.Register;
        _scene = scene;
        SafeFile.OutlivesPowerCut = data != "";
        if (data == "")
            data = _ownFolder = Directory.CreateTempSubdirectory("bandwagon-").FullName;
        DataFolder.Use(data);
        if (!DataFolder.Claim())
            throw new InvalidOperationException($"Another program plays with the saves in {data}.");
        Log.Written += Note;
        UtcNow = DateTime.UtcNow;
        // The last drive may have played on into days that are still to come.
        if (DateTime.TryParse(Preferences.GetText(ClockName), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var last) && last > UtcNow)
            UtcNow = last;
        GameTime.UtcSource = () => UtcNow;
        Open();
    }

    /// <summary>The game's date and time.</summary>
    public DateTime UtcNow { get; private set; }

    public World World => _world ?? throw new ObjectDisposedException(nameof(Driver));

    /// <summary>All that was logged since the game was first opened.</summary>
    public IReadOnlyList<LogEntry> LogEntries => _log;

    public IEnumerable<LogEntry> Errors => _log.Where(e => e.Kind is LogKind.Error or LogKind.Exception);

    /// <summary>Lets the game go on for so long.</summary>
    public void Wait(double seconds)
    {
        var frame = Math.Max(LongFrameTime, seconds / MostFrames);
        for (; seconds > Finish + frame; seconds -= frame)
            RunFrame(frame);
        for (; seconds > 0; seconds -= FrameTime)
            RunFrame(FrameTime);
    }

    /// <summary>Closes the game, and opens it again so much later.</summary>
    public void Away(double seconds)
    {
        Close();
        UtcNow = UtcNow.AddSeconds(seconds);
        Open();
    }

    /// <summary>The object of this name, or of a path such as "Footer/Ok", on the stage; of several the first that can be seen. Null if there is none.</summary>
    public SceneObject? Find(string path)
    {
        var found = FindAll(World.Roots, path.Split('/')).ToArray();
        return found.FirstOrDefault(o => o.IsActive) ?? found.FirstOrDefault();
    }

    /// <summary>Taps the middle of an object.</summary>
    /// <returns>"" or why that can't be done: it is missing, hidden, covered, outside the window or switched off.</returns>
    public string Tap(string path)
    {
        var matches = FindAll(World.Roots, path.Split('/')).ToArray();
        var trouble = $"There is no {path}.";
        foreach (var match in matches.OrderBy(o => !o.IsActive))
        {
            trouble = WhyNot(match);
            if (trouble != "")
                continue;
            Tap(Middle(match));
            return "";
        }
        return trouble;
    }

    /// <summary>Presses and releases at a point of the stage, whatever is there.</summary>
    public void Tap(Vector2 point)
    {
        Post(InputKind.PointerMove, point);
        Post(InputKind.PointerDown, point);
        Wait(0.08);
        Post(InputKind.PointerUp, point);
        Wait(0.1);
    }

    /// <summary>Moves a finger over most of the stage, or from a given point, and lifts it.</summary>
    public void Swipe(Vector2 direction, Vector2? from = null)
    {
        const int Moves = 10;
        var way = direction * World.StageSize * 0.6f;
        var start = from ?? (World.StageSize - way) / 2;
        Post(InputKind.PointerMove, start);
        Post(InputKind.PointerDown, start);
        for (var i = 1; i <= Moves; i++)
            Post(InputKind.PointerMove, start + (way * i / Moves));
        Post(InputKind.PointerUp, start + way);
        Wait(0.5);
    }

    public void Press(Key key)
    {
        World.Input.Post(new InputEvent(InputKind.KeyDown, Key: key));
        Wait(0.08);
        World.Input.Post(new InputEvent(InputKind.KeyUp, Key: key));
        Wait(0.1);
    }

    /// <summary>The stage as a window of this size would show it.</summary>
    public SKImage Shot(int width = 540, int height = 960)
    {
        var usual = World.StageSize;
        World.StageSize = StageOf(width, height);
        RunFrame(FrameTime);
        var image = Screenshot.Take(World, width);
        if (World.StageSize != usual)
        {
            World.StageSize = usual;
            RunFrame(FrameTime);
        }
        return image;
    }

    public void Dispose()
    {
        if (_world is null)
            return;
        Close();
        _world = null;
        Log.Written -= Note;
        GameTime.UtcSource = () => DateTime.UtcNow;
        GameTime.ReadUtc();
        DataFolder.Release();
        if (_ownFolder != "")
            Directory.Delete(_ownFolder, recursive: true);
    }

    private static Vector2 StageOf(int width, int height) => new Vector2(width, height) / MathF.Min(width / 540f, height / 960f);

    private static Vector2 Middle(SceneObject o) => new(o.StageRect.MidX, o.StageRect.MidY);

    private static IEnumerable<SceneObject> FindAll(IReadOnlyList<SceneObject> among, string[] path)
    {
        foreach (var o in among)
        {
            var isNext = o.Name == path[0];
            if (isNext && path.Length == 1)
                yield return o;
            foreach (var below in FindAll(o.Children, isNext && path.Length > 1 ? path[1..] : path))
                yield return below;
        }
    }

    private string WhyNot(SceneObject o)
    {
        if (!o.IsActive)
            return $"{o.Name} is hidden.";
        var point = Middle(o);
        if (point.X < 0 || point.Y < 0 || point.X >= World.StageSize.X || point.Y >= World.StageSize.Y)
            return $"{o.Name} lies outside the window, at {point.X:0},{point.Y:0}.";
        Post(InputKind.PointerMove, point);
        var hit = World.Input.Pointer.Over<Component>();
        if (hit is not null && !o.Holds(hit) && !hit.Holds(o))
            return $"{o.Name} is covered by {hit.Name}.";
        if (hit is null)
            return $"{o.Name} can't be touched there.";
        return o.GetComponentInParent<Selectable>() is { IsInteractable: false } ? $"{o.Name} is switched off." : "";
    }

    private void Post(InputKind kind, Vector2 point)
    {
        World.Input.Post(new InputEvent(kind, point));
        RunFrame(FrameTime);
    }

    private void Open()
    {
        _world = new World { StageSize = StageOf(540, 960) };
        _addScenes(_world);
        _world.LoadScene(_scene);
        RunFrame(FrameTime);
        for (var frames = 0; World.IsHurrying && frames < 10_000; frames++)
            RunFrame(FrameTime);
        Wait(0.5);
    }

    private void Close()
    {
        Preferences.SetText(ClockName, UtcNow.ToString("O", CultureInfo.InvariantCulture));
        World.Quit();
        for (var left = 5.0; left > 0 && World.QuitHolds.Any(hold => hold()); left -= FrameTime)
            RunFrame(FrameTime);
        SafeFile.FlushAll();
        World.Dispose();
        ForgetListeners();
    }

    /// <summary>A program that was closed remembers nobody who listened.</summary>
    private static void ForgetListeners()
    {
        const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var field in typeof(Scenes).Assembly.GetTypes().Where(t => !t.ContainsGenericParameters).SelectMany(t => t.GetFields(Statics)))
        {
            if (field.FieldType.Name.StartsWith(nameof(Callbacks), StringComparison.Ordinal))
                field.FieldType.GetMethod(nameof(Callbacks.Clear))!.Invoke(field.GetValue(null), null);
        }
    }

    /// <summary>Workers and the disk have as much time as they need, however fast the game's clock runs.</summary>
    private void RunFrame(double seconds)
    {
        SpinWait.SpinUntil(() => !MainThread.IsWorking, TimeSpan.FromSeconds(10));
        SafeFile.FlushAll();
        UtcNow = UtcNow.AddSeconds(seconds);
        World.Advance(seconds);
    }

    private void Note(LogEntry entry)
    {
        lock (_log)
            _log.Add(entry);
    }
}
