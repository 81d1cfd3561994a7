namespace Quillfen;

/// <summary>An amount that rolls to each new value, for counters that never jump.</summary>
public sealed class RollingAmount
{
    /// <summary>The higher, the sooner it is there.</summary>
    const float SPEED = 12;

    /// <summary>What the counter shows now; nothing before the first amount.</summary>
    public BigInteger? shown { get; private set; }

    /// <summary>One frame nearer to the amount. False when there was nothing left to do.</summary>
    public bool RollTo(BigInteger amount)
    {
        if (shown == amount)
            return false;
        var step = shown is { } now ? BigInteger.Multiply(amount - now, 1 - MathF.Exp(-SPEED * GameTime.RealDelta)) : 0;
        shown = step.IsZero ? amount : shown + step;
        return true;
    }

    /// <summary>The next amount shows at once.</summary>
    public void Forget() => shown = null;
}
