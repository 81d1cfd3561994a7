namespace Bandwagon.Engine;

/// <summary>What a figure does without being told: it blinks, and its eyes wander with the head a little behind them. No two do it together.</summary>
internal sealed class Liveliness(FigureRig rig)
{
    private const float BlinkSeconds = 0.11f;

    private static int s_count;

    private readonly Random _chance = new(++s_count * 7919);
    private readonly int _pupils = Array.FindIndex(rig.Bones, b => b.Name == "pupils");
    private readonly int _face = Array.FindIndex(rig.Bones, b => b.Name == "face");
    private float _untilBlink = 1.2f;
    private float _untilGlance = 0.8f;
    private float _untilHabit = 1.5f;
    private Vector2 _goal;
    private Vector2 _gaze;

    /// <summary>It has no face.</summary>
    public bool IsStill => _pupils < 0 && _face < 0;

    public bool IsBlinking => _untilBlink < BlinkSeconds;

    public void Advance(float seconds)
    {
        _untilBlink -= seconds;
        if (_untilBlink < 0)
            _untilBlink = _chance.Next(6) == 0 ? 0.3f : Between(1.8f, 5);
        _untilGlance -= seconds;
        if (_untilGlance < 0)
        {
            // Mostly at the player, else somewhere about.
            _goal = _chance.Next(5) < 3 ? Vector2.Zero : new Vector2(Between(-1, 1), Between(-0.7f, 0.7f));
            _untilGlance = Between(0.9f, 3.2f);
        }
        _gaze = Vector2.Lerp(_gaze, _goal, Math.Min(1, seconds * 9));
    }

    /// <summary>True every few seconds.</summary>
    public bool HasHabit(float seconds)
    {
        _untilHabit -= seconds;
        if (_untilHabit > 0)
            return false;
        _untilHabit = Between(3, 7);
        return true;
    }

    public void Apply(Pose pose)
    {
        Shift(pose, _pupils, _gaze * new Vector2(2.8f, 2.6f));
        Shift(pose, _face, _gaze * new Vector2(2.2f, 1.2f));
    }

    private static void Shift(Pose pose, int bone, Vector2 by)
    {
        if (bone < 0)
            return;
        pose[bone, Channel.X] += by.X;
        pose[bone, Channel.Y] += by.Y;
    }

    private float Between(float from, float to) => from + ((to - from) * _chance.NextSingle());
}
