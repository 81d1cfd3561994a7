namespace Bandwagon.Engine;

/// <summary>
/// A node of the scene: it holds components and children, and has a place on the stage (see SceneObject.Place.cs).
/// Children are drawn in their order, the last one on top.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> _components = [];
    private readonly List<SceneObject> _children = [];
    private bool _activeSelf = true;

    public SceneObject(string name, SceneObject? parent = null, bool active = true)
    {
        Name = name;
        _activeSelf = active;
        if (parent is null)
            World.Current.AddRoot(this);
        else
            parent.Adopt(this);
        IsActive = _activeSelf && (Parent is null || Parent.IsActive);
    }

    private SceneObject()
    {
    }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The same lists for what runs many times a frame: walking them makes no garbage.</summary>
    internal List<SceneObject> ChildList => _children;

    internal List<Component> ComponentList => _components;

    /// <summary>Free number for grouping objects.</summary>
    public int Layer { get; set; }

    /// <summary>Stays when another scene is loaded. Only top objects can persist.</summary>
    public bool Persists { get; set; }

    /// <summary>Its own switch; see <see cref="IsActive"/>.</summary>
    public bool ActiveSelf => _activeSelf;

    /// <summary>Active itself, and all its ancestors too. Calls on an inactive object work, but it has no frames.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Children that lie further than this outside of what can be seen are not even looked at when drawing. For long lists; null looks at all.</summary>
    public float? CullMargin { get; set; }

    /// <summary>Where it and all below it were last painted, in pixels. Kept by the renderer.</summary>
    internal SKRectI PaintedArea { get; set; }

    /// <summary>The component that shows it and all below it as one picture at the moment, if any.</summary>
    internal OnePicture? OnePicture { get; set; }

    internal bool IsDying { get; private set; }

    /// <summary>Place among the children of its parent, or among the top objects.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.LayoutChanged();
            World.Current.StageChanged();
        }
    }

    private List<SceneObject> Siblings => Parent is null ? World.Current.RootList : Parent._children;

    public void SetActive(bool active)
    {
        if (_activeSelf == active)
            return;
        _activeSelf = active;
        Parent?.LayoutChanged();
        RefreshActive();
    }

    /// <summary>Moves it to the end of another object's children. With keepPlace it stays where it is on the stage.</summary>
    public void SetParent(SceneObject? parent, bool keepPlace = false)
    {
        if (ReferenceEquals(parent, Parent) || IsDying)
            return;
        if (Holds(parent))
            throw new InvalidOperationException($"{Name} can't become a child of its own descendant {parent!.Name}.");
        var place = keepPlace ? StageRect : default;
        Leave();
        Parent = null;
        if (parent is null)
            World.Current.AddRoot(this);
        else
            parent.Adopt(this);
        if (keepPlace)
            MoveTo(place);
        RefreshActive();
    }

    public T AddComponent<T>(Action<T>? bind = null) where T : Component, new()
    {
        var component = new T();
        Attach(component);
        bind?.Invoke(component);
        FillIn(component);
        component.Create();
        return component;
    }

    public Component AddComponent(Type type)
    {
        var component = Attach((Component)Activator.CreateInstance(type)!);
        FillIn(component);
        component.Create();
        return component;
    }

    /// <summary>The first component of this class or interface, or null.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found && !component.IsDestroyed)
                return found;
        }
        return null;
    }

    public IEnumerable<T> GetComponents<T>() where T : class => _components.Where(c => !c.IsDestroyed).OfType<T>().ToArray();

    /// <summary>The first one on itself or a descendant, parents before their children.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class =>
        GetComponentsInChildren<T>(includeInactive).FirstOrDefault();

    public IEnumerable<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive)
            yield break;
        foreach (var component in GetComponents<T>())
            yield return component;
        foreach (var child in _children.ToArray())
        {
            foreach (var component in child.GetComponentsInChildren<T>(includeInactive))
                yield return component;
        }
    }

    /// <summary>The first one on itself or an ancestor.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (var o = this; o is not null; o = o.Parent)
        {
            if (o.GetComponent<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>A descendant by name ("Ok") or path ("Footer/Ok"), parents before their children; null if there is none.</summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash >= 0)
            return Find(path[..slash])?.Find(path[(slash + 1)..]);
        foreach (var child in _children)
        {
            if (child.Name == path)
                return child;
        }
        foreach (var child in _children)
        {
            if (child.Find(path) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>It is this object or a descendant of it.</summary>
    public bool Holds(SceneObject? o)
    {
        while (o is not null && !ReferenceEquals(o, this))
            o = o.Parent;
        return o is not null;
    }

    /// <summary>
    /// Destroys it with all it holds: it leaves its parent's children at once, and dies at the end of the frame, so the running call ends normally.
    /// </summary>
    public void Destroy()
    {
        if (IsDying)
            return;
        Leave();
        IsDying = true;
        World.Current.DestroyLater(this);
    }

    /// <summary>Destroys it before the call returns.</summary>
    public void DestroyNow()
    {
        Leave();
        IsDying = true;
        Die();
    }

    public void DestroyChildren()
    {
        foreach (var child in _children.ToArray())
            child.Destroy();
    }

    /// <summary>An object outside the world, to hold components that are only read.</summary>
    internal static SceneObject Loose(string name) => new() { Name = name };

    /// <summary>Puts a component on the object without running its hooks; <see cref="Component.Create"/> must follow.</summary>
    internal Component Attach(Component component)
    {
        component.Object = this;
        component.Name = Name;
        _components.Add(component);
        LayoutChanged();
        if (IsDestroyed)
            World.Current.Destroy(component);
        return component;
    }

    internal void Remove(Component component)
    {
        component.Die();
        _components.Remove(component);
        LayoutChanged();
    }

    internal void Die()
    {
        if (IsDestroyed)
            return;
        foreach (var child in _children.ToArray())
        {
            child.IsDying = true;
            child.Die();
        }
        foreach (var component in _components.ToArray())
            component.Die();
        IsActive = false;
        IsDestroyed = true;
        Tween.CancelAll(this);
        // A reference that is kept to one of them mustn't keep all the others in memory.
        _children.Clear();
        _components.Clear();
    }

    /// <summary>A component made by code gets stand-ins for elements that it wasn't given, like one whose template lacks them.</summary>
    private static void FillIn(Component component)
    {
        foreach (var element in TemplateElement.Of(component.GetType()))
            element.FillIn(component);
    }

    private void Adopt(SceneObject child)
    {
        _children.Add(child);
        child.Parent = this;
        LayoutChanged();
        if (IsDestroyed)
            child.Destroy(); // A callback may still add to a destroyed parent, and nothing else would ever destroy what it adds.
    }

    private void Leave()
    {
        if (Siblings.Remove(this))
            Parent?.LayoutChanged();
        World.Current.StageChanged();
    }

    private void RefreshActive()
    {
        var active = _activeSelf && (Parent is null || Parent.IsActive);
        if (active == IsActive)
            return;
        IsActive = active;
        foreach (var component in _components.ToArray())
            component.CheckActive();
        foreach (var child in _children.ToArray())
            child.RefreshActive();
        World.Current.StageChanged();
    }
}
