namespace Bandwagon.Engine;

/// <summary>
/// All that lives, and the frame that moves it. <see cref="Advance"/> runs exactly one frame with any clock: the window, the tests and the driver
/// all call it. There is one world at a time; making a new one replaces the last.
/// </summary>
public sealed class World : IDisposable
{
    private static World? s_current;

    private readonly List<Component> _components = [];
    private readonly List<Component> _newcomers = [];
    private Component[]? _updated;
    private Component[]? _lateUpdated;
    private readonly List<Step> _steps = [];
    private readonly List<SceneObject> _toDestroy = [];
    private readonly List<Component> _componentsToDestroy = [];
    private bool _hasDestroyed;
    private readonly Dictionary<string, Action> _scenes = [];
    private readonly Dictionary<(Type, string), double> _failures = [];
    private Vector2 _stageSize = new(540, 960);
    private string? _nextScene;
    private bool _layoutNeeded = true;

    public World()
    {
        s_current?.Dispose();
        s_current = this;
        GameTime.Reset();
        MainThread.Reset();
        Tween.Reset();
        Input = new InputSystem();
    }

    public static World Current => s_current ?? throw new InvalidOperationException("There is no world yet.");

    /// <summary>False before the first world, and while the last one is torn down: then nothing new may be made.</summary>
    public static bool Exists => s_current is { IsEnding: false };

    public InputSystem Input { get; }

    /// <summary>Top objects, in drawing order. Each of them has the whole stage as its parent box.</summary>
    public IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>The program ends, or the scene is being torn down.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Frames follow each other without waiting for the screen, for work spread over many of them such as start-up.</summary>
    public bool IsHurrying { get; set; }

    /// <summary>Frames a second that the window aims at.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>Goes up with every change that may be visible. While it stays the same, nothing has to be drawn.</summary>
    public int StageVersion { get; private set; }

    /// <summary>While one of these answers true, a window that was closed or hidden waits (for some seconds at most), and frames go on.</summary>
    public HashSet<Func<bool>> QuitHolds { get; } = [];

    /// <summary>Size of the whole window in stage units: 540 x 960 at least, more where the window's shape leaves room.</summary>
    public Vector2 StageSize
    {
        get => _stageSize;
        set
        {
            if (_stageSize == value)
                return;
            _stageSize = value;
            StageChanged();
        }
    }

    /// <summary>The scene that stands, by name.</summary>
    public string Scene { get; private set; } = "";

    internal List<SceneObject> RootList { get; } = [];

    /// <summary>Makes a scene known by its name; <paramref name="build"/> makes its top objects.</summary>
    public void AddScene(string name, Action build) => _scenes[name] = build;

    /// <summary>At the end of this frame all top objects that don't persist are destroyed and the scene is built.</summary>
    public void LoadScene(string name)
    {
        if (!_scenes.ContainsKey(name))
            throw new ArgumentException($"There is no scene \"{name}\". Known: {string.Join(", ", _scenes.Keys)}");
        _nextScene = name;
        if (GameTime.Frame == 0)
            ChangeScene();
    }

    public T? Find<T>() where T : class => FindAll<T>().FirstOrDefault();

    /// <summary>All active components of this class or interface, in order of creation.</summary>
    public IEnumerable<T> FindAll<T>() where T : class => _components.Where(c => c.IsActive && !c.IsDestroyed).OfType<T>();

    /// <summary>Runs one frame; drawing follows it.</summary>
    public void Advance(double seconds)
    {
        GameTime.Advance(seconds);
        Input.Dispatch();
        MainThread.RunPosted();
        StartNewcomers();
        RunUpdates();
        Tween.AdvanceAll();
        PollSteps(false);
        RunLateUpdates();
        StartNewcomers();
        RemoveDestroyed();
        LayoutNow();
        PollSteps(true);
        LayoutNow();
        if (_nextScene is not null)
        {
            ChangeScene();
            StartNewcomers();
            LayoutNow();
        }
        MainThread.RunGap();
    }

    /// <summary>Tells all components that the window was minimised or the machine slept, or that it is back.</summary>
    public void Pause(bool paused) => Broadcast(Component.Hooks.Pause, c => c.OnPause(paused));

    /// <summary>Tells all components that the program ends. Frames may still follow, for what has to be finished.</summary>
    public void Quit() => Broadcast(Component.Hooks.Quit, c => c.OnQuit());

    public void Dispose()
    {
        if (IsEnding)
            return;
        IsEnding = true;
        foreach (var root in RootList.ToArray())
            root.DestroyNow();
        RemoveDestroyed();
        if (ReferenceEquals(s_current, this))
            s_current = null;
    }

    /// <summary>Destroys a component at the end of the frame; its object stays.</summary>
    public void Destroy(Component component)
    {
        if (!_componentsToDestroy.Contains(component))
            _componentsToDestroy.Add(component);
    }

    public void LayoutNow()
    {
        for (var pass = 0; pass < 3 && _layoutNeeded; pass++)
        {
            _layoutNeeded = false;
            foreach (var root in RootList)
            {
                root.PutByAnchors(_stageSize);
                if (root.ActiveSelf)
                    root.Arrange();
            }
        }
    }

    internal void AddRoot(SceneObject root)
    {
        RootList.Add(root);
        StageChanged();
    }

    internal void StageChanged()
    {
        StageVersion++;
        _layoutNeeded = true;
    }

    internal void DestroyLater(SceneObject o) => _toDestroy.Add(o);

    internal void Register(Component component)
    {
        var at = _components.Count;
        while (at > 0 && _components[at - 1].UpdateOrder > component.UpdateOrder)
            at--;
        _components.Insert(at, component);
        ComponentsChanged();
        if (component.Overridden.HasFlag(Component.Hooks.Start))
            _newcomers.Add(component);
        else
            component.Started = true;
    }

    internal Step StartStep(Component owner, Steps body)
    {
        var step = new Step(owner, body);
        if (owner.IsDestroyed)
        {
            step.Stop(); // A callback may still call a destroyed component, whose step nothing would ever stop.
            return step;
        }
        _steps.Add(step);
        step.Run();
        return step;
    }

    internal void StopSteps(SceneObject owner)
    {
        var count = _steps.Count; // Those that begin while others end go on.
        for (var i = 0; i < count; i++)
        {
            if (ReferenceEquals(_steps[i].Owner.Object, owner))
                _steps[i].Stop();
        }
    }

    internal void StopStepsOf(Component owner)
    {
        var count = _steps.Count;
        for (var i = 0; i < count; i++)
        {
            if (ReferenceEquals(_steps[i].Owner, owner))
                _steps[i].Stop();
        }
    }

    /// <summary>Logs a failed hook, each kind once a second at most, so that a broken component can't flood the log.</summary>
    internal void ReportFailure(Component component, string hook, Exception e)
    {
        var key = (component.GetType(), hook);
        if (_failures.TryGetValue(key, out var last) && GameTime.RealNow - last < 1)
            return;
        _failures[key] = GameTime.RealNow;
        Log.Exception(e, $"{component.GetType().Name}.{hook} on {component.Object.Name}");
    }

    /// <summary>A component was destroyed, so at the end of the frame the lists of components drop it.</summary>
    internal void ComponentDestroyed() => _hasDestroyed = true;

    private void StartNewcomers()
    {
        for (var i = 0; i < _newcomers.Count; i++)
        {
            var component = _newcomers[i];
            if (!component.IsActive || component.Started)
                continue;
            component.Started = true;
            component.Guard(component.OnStart);
        }
        _newcomers.RemoveAll(c => c.Started || c.IsDestroyed);
    }

    private void RunUpdates()
    {
        foreach (var component in _updated ??= All(Component.Hooks.Update))
        {
            if (!component.IsActive || !component.Started)
                continue;
            try
            {
                component.Update();
            }
            catch (Exception e)
            {
                ReportFailure(component, nameof(Component.Update), e);
            }
        }
    }

    private void RunLateUpdates()
    {
        foreach (var component in _lateUpdated ??= All(Component.Hooks.LateUpdate))
        {
            if (!component.IsActive || !component.Started)
                continue;
            try
            {
                component.LateUpdate();
            }
            catch (Exception e)
            {
                ReportFailure(component, nameof(Component.LateUpdate), e);
            }
        }
    }

    private Component[] All(Component.Hooks hook) => _components.Where(c => c.Overridden.HasFlag(hook)).ToArray();

    private void ComponentsChanged() => _updated = _lateUpdated = null;

    private void PollSteps(bool endOfFrame)
    {
        var count = _steps.Count;
        for (var i = 0; i < count && i < _steps.Count; i++)
            _steps[i].Poll(endOfFrame);
        _steps.RemoveAll(s => !s.IsAlive);
    }

    private void RemoveDestroyed()
    {
        for (var i = 0; i < _componentsToDestroy.Count; i++)
            _componentsToDestroy[i].Object.Remove(_componentsToDestroy[i]);
        _componentsToDestroy.Clear();
        for (var i = 0; i < _toDestroy.Count; i++)
            _toDestroy[i].Die();
        _toDestroy.Clear();
        if (!_hasDestroyed)
            return;
        _hasDestroyed = false;
        if (_components.RemoveAll(c => c.IsDestroyed) > 0)
            ComponentsChanged();
    }

    private void ChangeScene()
    {
        var name = _nextScene!;
        _nextScene = null;
        foreach (var root in RootList.Where(r => !r.Persists).ToArray())
            root.DestroyNow();
        RemoveDestroyed();
        GameTime.Scale = 1;
        Scene = name;
        _scenes[name]();
        LayoutNow();
    }

    private void Broadcast(Component.Hooks hook, Action<Component> call)
    {
        foreach (var component in _components.ToArray())
        {
            if (!component.IsDestroyed && component.Overridden.HasFlag(hook))
                component.Guard(() => call(component));
        }
    }
}
