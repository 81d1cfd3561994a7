namespace Bandwagon.Engine;

/// <summary>Something that is due every so many seconds of game time. To be asked once a frame, for that is how it counts the time.</summary>
/// <param name="seconds">How many.</param>
/// <param name="atOnce">Due at the first question already.</param>
public sealed class Interval(float seconds, bool atOnce = true)
{
    private float _passed = atOnce ? seconds : 0;

    /// <summary>Whether the time is up. If so, it begins anew.</summary>
    public bool IsOver()
    {
        _passed += GameTime.Delta;
        if (_passed < seconds)
            return false;
        _passed = 0;
        return true;
    }

    public void Restart() => _passed = 0;

    /// <summary>Makes it due at the next question.</summary>
    public void End() => _passed = seconds;
}
