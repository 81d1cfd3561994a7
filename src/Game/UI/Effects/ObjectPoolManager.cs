namespace Quillfen;

/// <summary>Components that want to know when the pool hands their object out.</summary>
public interface IObjectPoolable
{
    /// <summary>Called before the object shows.</summary>
    void PoolAwake();

    /// <summary>Called one frame later.</summary>
    void PoolStart();
}

/// <summary>Keeps the objects of effects that come and go all the time: a released one rests here until its template is asked for again.</summary>
public sealed partial class ObjectPoolManager : ManagerSingleton<ObjectPoolManager>
{
    readonly Dictionary<string, List<ObjectPoolItem>> m_pool = [];
    SceneObject m_rest = null!;

    /// <summary>How often a resting object could be handed out.</summary>
    public int cacheHits { get; private set; }

    /// <summary>All objects by the name of their template, in order of creation.</summary>
    public IReadOnlyDictionary<string, List<ObjectPoolItem>> objectPool => m_pool;

    /// <summary>An object of this template, active below the parent; without one it stands before everything else on the stage.</summary>
    public SceneObject? Get(string name, SceneObject? parent = null)
    {
        var item = FindIdle(name);
        if (item != null)
            cacheHits++;
        else if (TemplateManager.instance.GetTemplateObject(name) is { } template)
            item = Add(template);
        else
            return null;
        item.lease++;
        var handedOut = item.Object;
        handedOut.SetActive(false);
        handedOut.SetParent(parent);
        var poolables = handedOut.GetComponentsInChildren<IObjectPoolable>(true).ToArray();
        foreach (var poolable in poolables)
            poolable.PoolAwake();
        handedOut.SetActive(true);
        if (poolables.Length > 0)
            StartStep(StartNextFrame(handedOut, poolables));
        return handedOut;
    }

    public SceneObject? Get(Template template, SceneObject? parent = null) => Get(template.Name, parent);

    /// <summary>Before everything else on the stage, moved and turned from where its template has it.</summary>
    public SceneObject? Get(Template template, Vector2 position, float rotation)
    {
        var handedOut = Get(template);
        if (handedOut != null)
            (handedOut.Position, handedOut.Rotation) = (position, rotation);
        return handedOut;
    }

    /// <summary>Takes it back after so many seconds of game time, unless it has been handed out anew by then.</summary>
    public void Release(SceneObject go, float time = 0) => StartStep(ReleaseDelay(go, time));

    public Steps ReleaseDelay(SceneObject go, float time)
    {
        if (go == null)
        {
            Log.Error("ObjectPool: sceneObject is already null.");
            yield break;
        }
        var lease = LeaseOf(go);
        if (time > 0)
            yield return Wait.Seconds(time);
        if (lease == LeaseOf(go))
            Deactivate(go);
    }

    public void Deactivate(SceneObject go)
    {
        if (go == null)
            return;
        go.SetActive(false);
        go.SetParent(m_rest);
        if (go.GetComponent<ObjectPoolItem>() is { isForgotten: true })
            go.Destroy();
    }

    /// <summary>Templates look different from now on. What is in use goes when it comes back.</summary>
    public void Forget()
    {
        foreach (var item in m_pool.Values.SelectMany(items => items).Where(item => item != null))
        {
            item.isForgotten = true;
            if (!item.IsActive)
                item.Object.Destroy();
        }
        m_pool.Clear();
    }

    public void DeactivateAllObjects()
    {
        foreach (var item in m_pool.Values.SelectMany(items => items).Where(item => item != null))
            Deactivate(item.Object);
    }

    /// <summary>Takes back all that is in use.</summary>
    public void ResetAllCache()
    {
        foreach (var item in m_pool.Values.SelectMany(items => items).Where(item => item != null && item.IsActive))
            Release(item.Object);
    }

    /// <summary>Makes so many objects ready, so that their first use costs nothing.</summary>
    public void PreWarm(string name, int amount)
    {
        var made = new List<SceneObject>();
        while (made.Count < amount && Get(name) is { } go)
            made.Add(go);
        made.ForEach(Deactivate);
    }

    protected override void OnCreate() => m_rest = new SceneObject("rest", Object, active: false);

    static int LeaseOf(SceneObject go) => go.GetComponent<ObjectPoolItem>()?.lease ?? 0;

    static Steps StartNextFrame(SceneObject handedOut, IObjectPoolable[] poolables)
    {
        yield return Wait.Frame;
        if (handedOut == null)
            yield break;
        foreach (var poolable in poolables)
            poolable.PoolStart();
    }

    ObjectPoolItem? FindIdle(string name)
    {
        if (!m_pool.TryGetValue(name, out var items))
            return null;
        items.RemoveAll(item => item == null); // They went with the screen that they were lent to.
        return items.Find(item => !item.IsActive);
    }

    ObjectPoolItem Add(Template template)
    {
        if (!m_pool.TryGetValue(template.Name, out var items))
            m_pool[template.Name] = items = [];
        var item = template.Build(m_rest, active: false).AddComponent<ObjectPoolItem>(i => i.key = template.Name);
        items.Add(item);
        return item;
    }
}

/// <summary>Marks an object of the pool. It may be handed out while it rests, and also while the screen that it was lent to is hidden.</summary>
public sealed class ObjectPoolItem : Component
{
    public string key = "";

    /// <summary>Counts how often it was handed out, so that the end of an old use can't end a new one.</summary>
    public int lease;

    /// <summary>Nobody will get it again.</summary>
    public bool isForgotten;
}
