namespace Quillfen;

/// <summary>
/// Looks into the state of the game now and then, and shows what it found. A pass runs in the gap after a frame, when nothing changes that state, so it
/// may read all of it without locks; it changes nothing.
/// </summary>
public abstract class BackgroundProcess : Component
{
    /// <summary>The next frame begins a pass, whatever the interval. Asked for while one runs, it is forgotten.</summary>
    protected bool m_forceProcessOnNextUpdate;

    bool m_processing;
    double m_lastProcessedTime;

    /// <summary>Begins a pass now, unless one is under way.</summary>
    public void ForceProcess() => StartProcess();

    public void StartProcess()
    {
        if (m_processing)
            return;
        m_processing = true;
        MainThread.InGap(Process);
    }

    /// <summary>Seconds from the end of a pass to the next one.</summary>
    protected virtual float GetProcessInterval() => 1;

    /// <summary>Every frame: the place to show what was found.</summary>
    protected virtual void MainThreadUpdate()
    {
    }

    /// <summary>The pass. One that hands a result over calls this last.</summary>
    protected virtual void BackgroundThreadUpdate() => MainThread.Post(FinishedProcess);

    protected sealed override void Update()
    {
        if (!GameManager.IsReady())
            return;
        if (m_forceProcessOnNextUpdate || GameTime.RealNow > m_lastProcessedTime + GetProcessInterval())
            StartProcess();
        m_forceProcessOnNextUpdate = false;
        MainThreadUpdate();
    }

    void Process()
    {
        try
        {
            BackgroundThreadUpdate();
        }
        catch (Exception e)
        {
            Log.Exception(e, GetType().Name);
            MainThread.Post(FinishedProcess); // Or there would never be another pass.
        }
    }

    void FinishedProcess()
    {
        m_processing = false;
        m_lastProcessedTime = GameTime.RealNow;
    }
}
