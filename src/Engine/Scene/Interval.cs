namespace Bandwagon.Engine;

/// <summary>Comes round every so many seconds of game time. It counts the frames in which it is asked.</summary>
/// <param name="seconds">How many.</param>
/// <param name="atOnce">The first time comes with the first question.</param>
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

    /// <summary>The next question finds it over.</summary>
    public void End() => _passed = seconds;
}
