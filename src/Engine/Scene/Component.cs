using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>
/// What an object does. Override the hooks you need:
/// <see cref="OnCreate"/> once, inside the call that makes it (also on an inactive object), with the fields of its template already bound;
/// <see cref="OnEnable"/> each time it becomes active in the hierarchy; <see cref="OnStart"/> once, before its first update;
/// <see cref="Update"/> and <see cref="LateUpdate"/> every frame while active; <see cref="OnDisable"/>;
/// <see cref="OnDestroy"/> exactly once, also for what was never shown, while it still counts as alive.
/// </summary>
public abstract class Component : EngineObject
{
    private static readonly Dictionary<Type, Hooks> s_hooks = [];

    private bool _enabled = true;
    private bool _created;
    private bool _active;

    protected Component() => Overridden = HooksOf(GetType());

    [Flags]
    internal enum Hooks
    {
        None = 0,
        Start = 1,
        Update = 2,
        LateUpdate = 4,
        Pause = 8,
        Quit = 16,
    }

    /// <summary>The object that this component belongs to.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>Own switch: a disabled component has no frames and is not drawn.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            CheckActive();
        }
    }

    /// <summary>Enabled, on an object that is active in the hierarchy.</summary>
    public bool IsActive => _active;

    /// <summary>Components with a lower number update first; clocks use negative ones. Equal ones go in order of creation.</summary>
    public virtual int UpdateOrder => 0;

    internal Hooks Overridden { get; }

    internal bool Started { get; set; }

    public T? GetComponent<T>() where T : class => Object.GetComponent<T>();

    /// <summary>Starts a step that this component owns: it ends with it, or when its object becomes inactive.</summary>
    public Step StartStep(Steps body) => World.Current.StartStep(this, body);

    /// <summary>Stops all steps of this component's object, the calling one included: its code runs on to its next wait.</summary>
    public void StopSteps() => World.Current.StopSteps(Object);

    protected internal virtual void OnCreate()
    {
    }

    protected internal virtual void OnEnable()
    {
    }

    protected internal virtual void OnStart()
    {
    }

    protected internal virtual void Update()
    {
    }

    protected internal virtual void LateUpdate()
    {
    }

    protected internal virtual void OnDisable()
    {
    }

    protected internal virtual void OnDestroy()
    {
    }

    /// <summary>The window was minimised or the machine sleeps (true), or is back (false).</summary>
    protected internal virtual void OnPause(bool paused)
    {
    }

    /// <summary>The program ends.</summary>
    protected internal virtual void OnQuit()
    {
    }

    /// <summary>Runs the creation hook; templates call it once all their fields are bound.</summary>
    internal void Create()
    {
        if (_created || IsDestroyed)
            return;
        _created = true;
        Guard(OnCreate);
        World.Current.Register(this);
        CheckActive();
    }

    internal void CheckActive()
    {
        var active = _created && _enabled && !IsDestroyed && Object.IsActive;
        if (active == _active)
            return;
        _active = active;
        World.Current.StageChanged();
        if (active)
        {
            Guard(OnEnable);
            return;
        }
        World.Current.StopStepsOf(this);
        Guard(OnDisable);
    }

    internal void Die()
    {
        if (IsDestroyed)
            return;
        Create();
        if (_active)
        {
            _active = false;
            World.Current.StopStepsOf(this);
            Guard(OnDisable);
        }
        Guard(OnDestroy);
        IsDestroyed = true;
        World.Current.ComponentDestroyed();
        World.Current.StopStepsOf(this);
        Tween.CancelAll(this);
    }

    internal void Guard(Action hook) => Guard(null, hook);

    /// <summary>
    /// Runs a hook so that its failure can't keep other components from theirs: it is logged, under the method's own name if none is given.
    /// </summary>
    /// <returns>Whether it ran to its end.</returns>
    public bool Guard(string? name, Action hook)
    {
        try
        {
            hook();
            return true;
        }
        catch (Exception e)
        {
            World.Current.ReportFailure(this, name ?? hook.Method.Name, e);
            return false;
        }
    }

    private static Hooks HooksOf(Type type)
    {
        if (s_hooks.TryGetValue(type, out var known))
            return known;
        const BindingFlags Flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        Hooks Has(string name, Hooks hook) =>
            type.GetMethod(name, Flags, name == nameof(OnPause) ? [typeof(bool)] : [])?.DeclaringType == typeof(Component) ? Hooks.None : hook;
        return s_hooks[type] = Has(nameof(OnStart), Hooks.Start) | Has(nameof(Update), Hooks.Update)
            | Has(nameof(LateUpdate), Hooks.LateUpdate) | Has(nameof(OnPause), Hooks.Pause) | Has(nameof(OnQuit), Hooks.Quit);
    }
}
