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

    internal static void Reset()
    {
        Frame = 0;
        RealDelta = Delta = 0;
        RealNow = Now = 0;
        Scale = 1;
    }

    internal static void Advance(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        Delta = (float)(seconds * Scale);
        RealNow += seconds;
        Now += seconds * Scale;
    }
}
