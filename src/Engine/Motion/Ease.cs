/*
 * Curves that shape motions: a Tween passes in the share of time gone, from 0 to 1, and uses the
 * result as the share of the way. Each one starts at 0 and ends at 1, but the Back pair leaves
 * that range in between.
 */
namespace Bandwagon.Engine;

/// <summary>A curve from 0 to 1 over a motion's time.</summary>
public delegate float Curve(float t);

public static class Ease
{
    public static readonly Curve Linear = t => t;
    public static readonly Curve InQuad = t => t * t;
    public static readonly Curve OutQuad = t => t * (2 - t);
    public static readonly Curve InOutQuad = t => t < 0.5f ? 2 * t * t : 1 - (2 * (1 - t) * (1 - t));
    public static readonly Curve InOutSine = t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    /// <summary>
    /// At 0 the power alone would give about 0.001, a small jump at the start.
    /// </summary>
    public static readonly Curve InExpo = t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static readonly Curve OutExpo = t => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t);
    public static readonly Curve InBack = t => t * t * ((2.70158f * t) - 1.70158f);
    /// <summary>
    /// InBack turned about, so it overshoots to about 1.1 near t = 0.58.
    /// </summary>
    public static readonly Curve OutBack = t => 1 - InBack(1 - t);

    public static readonly Curve OutBounce = t =>
    {
        const float N = 7.5625f;
        return t switch
        {
            < 1 / 2.75f => N * t * t,
            < 2 / 2.75f => (N * (t - (1.5f / 2.75f)) * (t - (1.5f / 2.75f))) + 0.75f,
            < 2.5f / 2.75f => (N * (t - (2.25f / 2.75f)) * (t - (2.25f / 2.75f))) + 0.9375f,
            _ => (N * (t - (2.625f / 2.75f)) * (t - (2.625f / 2.75f))) + 0.984375f,
        };
    };
}
