namespace Bandwagon.Engine;

/// <summary>The clocks of the running frame. They are sampled once, at its start, and stand still until the next.</summary>
public static class GameTime
{
    /// <summary>Number of the frame, from 0; the same through all hooks of one frame.</summary>
    public static int Frame { get; private set; }

    /// <summary>Real seconds of this frame.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Game seconds of this frame: real ones times <see cref="Scale"/>.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real seconds since the world began.</summary>
    public static double RealNow { get; private set; }

    /// <summary>Game seconds since the world began.</summary>
    public static double Now { get; private set; }

    /// <summary>Speed of game time: 0 pauses it.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>
    /// The date and time in UTC, for whatever goes on while the game is closed. Like the other clocks it stands still during a frame;
    /// while <see cref="Component.OnPause"/> is told of a pause it is still the time at which the pause began.
    /// </summary>
    public static DateTime UtcNow { get; private set; } = DateTime.UtcNow;

    /// <summary>Where <see cref="UtcNow"/> comes from. What plays without a window puts its own clock here.</summary>
    public static Func<DateTime> UtcSource { get; set; } = () => DateTime.UtcNow;

    /// <summary>Reads the date and time anew outside a frame, as after a pause.</summary>
    public static void ReadUtc() => UtcNow = UtcSource();

    internal static void Reset()
    {
        ReadUtc();
        Frame = 0;
        RealDelta = Delta = 0;
        RealNow = Now = 0;
        Scale = 1;
    }

    internal static void Advance(double seconds)
    {
        Frame++;
        ReadUtc();
        RealDelta = (float)seconds;
        Delta = (float)(seconds * Scale);
        RealNow += seconds;
        Now += seconds * Scale;
    }
}
