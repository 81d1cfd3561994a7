namespace Quillfen;

/// <summary>The managers that were made on demand, in order of creation.</summary>
public static class ManagerSingletons
{
    public static readonly List<Component> instances = [];

    /// <summary>Those of a game that was closed in the same program, as tests do, are forgotten.</summary>
    public static void Add(Component manager)
    {
        instances.RemoveAll(earlier => earlier == null);
        instances.Add(manager);
    }

    /// <summary>Destroys them all but for the exceptions, and forgets them, the exceptions included.</summary>
    public static void DestroyAllInstances(bool immediate, IReadOnlyCollection<Component>? exceptions = null)
    {
        foreach (var manager in instances.ToArray())
        {
            if (manager == null || exceptions?.Contains(manager) == true)
                continue;
            if (immediate)
                manager.Object.DestroyNow();
            else
                manager.Object.Destroy();
        }
        instances.Clear();
    }
}
