namespace Quillfen;

/// <summary>Decides between those who want game time slowed or stopped: the newest request holds.</summary>
public sealed partial class TimeScaleManager : ManagerSingleton<TimeScaleManager>
{
    readonly List<string> m_gameMutexIds = [];
    readonly List<float> m_gameMutexScales = [];

    /// <summary>The request in force, or null.</summary>
    public string? activeGameMutex { get; private set; }

    /// <summary>False if the id is in use already.</summary>
    public bool AddGameTimeScale(string id, float scale)
    {
        if (HasGameTimeScale(id))
            return false;
        m_gameMutexIds.Add(id);
        m_gameMutexScales.Add(scale);
        ApplyNewest();
        return true;
    }

    public bool RemoveGameTimeScale(string id)
    {
        var index = m_gameMutexIds.IndexOf(id);
        if (index < 0)
            return false;
        m_gameMutexIds.RemoveAt(index);
        m_gameMutexScales.RemoveAt(index);
        ApplyNewest();
        return true;
    }

    public bool HasGameTimeScale(string id) => m_gameMutexIds.Contains(id);

    public void ResetAllGameTimeScales()
    {
        Reset();
        GameTime.Scale = 1;
    }

    /// <summary>Forgets all requests and leaves the speed as it is.</summary>
    public new void Reset()
    {
        m_gameMutexIds.Clear();
        m_gameMutexScales.Clear();
        activeGameMutex = null;
    }

    protected override void OnCreate() => Object.Persists = true;

    void ApplyNewest()
    {
        activeGameMutex = m_gameMutexIds.LastOrDefault();
        GameTime.Scale = m_gameMutexIds.Count > 0 ? m_gameMutexScales[^1] : 1;
    }
}

public static class TimeScaleID
{
    public const string ANNOUNCEMENT_PAUSE = "ANNOUNCEMENT_PAUSE";
    public const string EDITOR_SPEED_UP = "EDITOR_SPEED_UP";
}
