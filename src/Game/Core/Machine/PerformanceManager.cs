using System.Globalization;

namespace Quillfen;

/// <summary>Counts frames, and reports how the game runs 10, 30 and 60 seconds after it has loaded.</summary>
public sealed partial class PerformanceManager : ManagerSingleton<PerformanceManager>
{
    /// <summary>Here the counting stops.</summary>
    public const int MAX_FRAMECOUNT = int.MaxValue;

    double m_timeChunk;
    int m_frameCount;
    int m_secondFrameCount;
    bool m_initialSecondCheck;

    /// <summary>Frames a second since start-up began; 0 before the first, and once the counting has stopped.</summary>
    public float averageFPS => m_timeChunk > 0 && ValidFrameCount() ? (float)(m_frameCount / m_timeChunk) : 0;

    /// <summary>The fewest frames of any one second of play; 0 until one has passed.</summary>
    public float minFPS { get; private set; }

    public override Steps PreInitialize()
    {
        m_timeChunk = 0;
        m_frameCount = m_secondFrameCount = 0;
        StartStep(CountSeconds());
        yield return Wait.Frame;
    }

    public bool ValidFrameCount() => m_frameCount < MAX_FRAMECOUNT;

    public void InitializeTracking()
    {
        foreach (var delay in new[] { 10, 30, 60 })
            StartStep(TrackStartUpFPS(delay));
    }

    public Steps TrackStartUpFPS(int delay)
    {
        yield return Wait.Seconds(delay);
        AnalyticsHelper.TrackFPSEvent($"start_up_{delay}s", minFPS.ToString(CultureInfo.InvariantCulture), averageFPS.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Takes the frames of the last second, once the game runs. The first take holds those of loading and doesn't count.</summary>
    public void UpdateSecond()
    {
        if (!GameManager.exists || !GameManager.instance.initialized)
            return;
        var frames = m_secondFrameCount;
        m_secondFrameCount = 0;
        if (!m_initialSecondCheck)
            m_initialSecondCheck = true;
        else if (minFPS == 0 || minFPS > frames)
            minFPS = frames;
    }

    protected override void Update()
    {
        if (!ValidFrameCount())
            return;
        m_timeChunk += GameTime.RealDelta;
        m_frameCount++;
        m_secondFrameCount++;
    }

    Steps CountSeconds()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            UpdateSecond();
        }
    }
}
