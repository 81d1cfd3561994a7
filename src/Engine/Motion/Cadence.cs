namespace Bandwagon.Engine;

/// <summary>
/// Slow motions need no sixty pictures a second. Those that ask here change in the same frames, so that one painting serves them all.
/// </summary>
public static class Cadence
{
    /// <summary>True in so many frames a second; 15 falls on frames of 30.</summary>
    public static bool IsDue(int perSecond) => Beat(GameTime.RealNow, perSecond) != Beat(GameTime.RealNow - GameTime.RealDelta, perSecond);

    /// <summary>A hair early, so that rounding never moves a beat to the next frame.</summary>
    private static long Beat(double time, int perSecond) => (long)Math.Floor((time + 0.0005) * perSecond);
}
