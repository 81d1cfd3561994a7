namespace Quillfen;

/// <summary>
/// The base of every manager: one instance for the whole run, made when it is first asked for, and gone only with a hard restart.
/// </summary>
public abstract class ManagerSingleton<T> : Manager where T : ManagerSingleton<T>, new()
{
    static T? m_instance;

    /// <summary>While the program ends or a world is torn down, this is the last instance, alive or not: nothing new is made then.</summary>
    public static T instance
    {
        get
        {
            if (m_instance != null || (m_instance is not null && !World.Exists))
                return m_instance;
            var found = World.Current.Find<T>();
            if (found != null)
                return m_instance = found;
            new SceneObject(typeof(T).FullName!).AddComponent<T>(manager =>
            {
                // Known before its creation hook runs, so that a manager may be asked for from there.
                m_instance = manager;
                ManagerSingletons.Add(manager);
            });
            return m_instance!;
        }
    }

    /// <summary>Whether it has been made and still lives; asking doesn't make it.</summary>
    public static bool exists => m_instance != null;

    /// <summary>For a manager that stands in the scene: it is known from its creation hook on.</summary>
    protected void BecomeInstance() => m_instance = (T)this;

    /// <summary>Managers call this after they changed their state.</summary>
    public void SetDirty()
    {
    }
}
