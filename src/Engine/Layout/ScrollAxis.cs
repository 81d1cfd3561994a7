namespace Bandwagon.Engine;

/// <summary>How a scroll view moves in one direction. All of it is solved for any length of a frame, so it feels the same at every frame rate.</summary>
internal sealed class ScrollAxis
{
    private const float Friction = 2.4f;
    private const float EdgeSpring = 14;
    private const float GoalSpring = 24;
    private const float Stretch = 0.55f;
    private const float FastestFlight = 7000;

    private float _velocity;
    private float? _goal;
    private float _grip;
    private bool _isHeld;
    private bool _isLetGo;

    /// <summary>How far the content is scrolled: 0 shows its start.</summary>
    public float Offset { get; private set; }

    /// <summary>How far the content reaches beyond the window.</summary>
    public float Whole { get; private set; }

    public float Min { get; private set; }

    public float Max { get; private set; }

    /// <summary>Length of the window onto the content.</summary>
    public float View { get; private set; }

    public bool IsHeld => _isHeld && !_isLetGo;

    /// <summary>It still has to follow the last movement of the hand.</summary>
    public bool IsFollowing => _isHeld;

    public bool IsFlying => !_isHeld && MathF.Abs(_velocity) > 60;

    public void SetRange(float content, float view)
    {
        View = view;
        Whole = MathF.Max(content - view, 0);
        Limit(0, Whole);
    }

    /// <summary>Keeps it to a part of the range.</summary>
    public void Limit(float min, float max) => (Min, Max) = (min, MathF.Max(min, max));

    /// <summary>Is there now, without a motion.</summary>
    public void Jump(float offset) => Put(Math.Clamp(offset, Min, Max));

    /// <summary>The same without regard to the ends.</summary>
    public void Put(float offset)
    {
        Offset = offset;
        _velocity = 0;
        _goal = null;
        _grip = Offset;
    }

    /// <summary>Glides there.</summary>
    public void GlideTo(float offset) => _goal = Math.Clamp(offset, Min, Max);

    /// <summary>Glides on by so much; false if it is at the end already.</summary>
    public bool GlideBy(float distance)
    {
        var from = _goal ?? Offset;
        GlideTo(from + distance);
        return MathF.Abs(_goal!.Value - from) > 0.01f;
    }

    public void Grab()
    {
        _isHeld = true;
        _isLetGo = false;
        _goal = null;
        _velocity = 0;
        _grip = Offset < Min ? Min - Unstretch(Min - Offset) : Offset > Max ? Max + Unstretch(Offset - Max) : Offset;
    }

    public void Drag(float by) => _grip -= by;

    public void Release() => _isLetGo = true;

    public void Stop()
    {
        _isHeld = _isLetGo = false;
        Jump(Offset);
    }

    public void Advance(float seconds)
    {
        if (seconds <= 0)
            return;
        if (_isHeld)
            Follow(seconds);
        else if (_goal is { } goal)
            _goal = Spring(goal, GoalSpring, seconds) ? null : goal;
        else if (Offset < Min || Offset > Max)
            Spring(Math.Clamp(Offset, Min, Max), EdgeSpring, seconds);
        else if (_velocity != 0)
            Fly(seconds);
    }

    private void Follow(float seconds)
    {
        var offset = _grip < Min ? Min - Resist(Min - _grip) : _grip > Max ? Max + Resist(_grip - Max) : _grip;
        if (!_isLetGo || offset != Offset) // A release often comes one frame after the last movement; that is no halt.
            _velocity += (((offset - Offset) / seconds) - _velocity) * (1 - MathF.Exp(-35 * seconds));
        _velocity = Math.Clamp(_velocity, -FastestFlight, FastestFlight);
        Offset = offset;
        if (_isLetGo)
            _isHeld = _isLetGo = false;
    }

    private void Fly(float seconds)
    {
        var left = MathF.Exp(-Friction * seconds);
        Offset += _velocity * (1 - left) / Friction;
        _velocity *= left;
        if (MathF.Abs(_velocity) < 8)
            _velocity = 0;
    }

    /// <summary>A spring without swing; true when it has arrived.</summary>
    private bool Spring(float target, float strength, float seconds)
    {
        var left = MathF.Exp(-strength * seconds);
        var away = Offset - target;
        var push = (_velocity + (strength * away)) * seconds;
        Offset = target + ((away + push) * left);
        _velocity = (_velocity - (strength * push)) * left;
        if (MathF.Abs(Offset - target) > 0.25f || MathF.Abs(_velocity) > 15)
            return false;
        Offset = target;
        _velocity = 0;
        return true;
    }

    /// <summary>Beyond the end the content follows less and less, and never by more than the window's length.</summary>
    private float Resist(float beyond) => View <= 0 ? 0 : View * (1 - (1 / ((beyond * Stretch / View) + 1)));

    private float Unstretch(float shown) => View <= 0 ? 0 : View / Stretch * ((1 / (1 - MathF.Min(shown / View, 0.99f))) - 1);
}
