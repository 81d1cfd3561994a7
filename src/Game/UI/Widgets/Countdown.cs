namespace Quillfen;

/// <summary>
/// Says how much time is left, and is gone when it is over. Either it is told the seconds whenever somebody looks, or it counts by itself to an
/// <see cref="end"/>. It never gets narrower while it counts, so nothing beside it dances.
/// </summary>
public sealed class Countdown : Component
{
    public Text timeText = null!;

    int m_seconds = -1;
    int? m_end;

    /// <summary>Raised once when a countdown to an end is over.</summary>
    public Callbacks onOver { get; } = new();

    /// <summary>Seconds left.</summary>
    public int seconds
    {
        get => Math.Max(m_seconds, 0);
        set
        {
            if (value == m_seconds)
                return;
            if (value > m_seconds)
                Object.MinSize = Object.MinSize with { X = 0 };
            m_seconds = value;
            timeText.Value = TimeUtil.FormatTime(Math.Max(value, 0), 2, true);
            Object.SetActive(value > 0);
        }
    }

    /// <summary>Server time at which it is over.</summary>
    public int end
    {
        get => m_end ?? 0;
        set
        {
            m_end = value;
            seconds = value - TimeManager.instance.serverTime;
        }
    }

    protected override void Update()
    {
        Object.MinSize = Object.MinSize with { X = MathF.Max(Object.MinSize.X, Object.Width) };
        if (m_end is not { } over)
            return;
        seconds = over - TimeManager.instance.serverTime;
        if (m_seconds > 0)
            return;
        m_end = null;
        onOver.Raise();
    }
}
