namespace Bandwagon.Engine;

/// <summary>
/// Knows what was pressed in passing. A control whose deeds can't be undone (<see cref="Selectable.Deliberate"/>) takes a press only if nothing else lay there
/// until just now, and nobody is still tapping at what did.
/// </summary>
internal sealed class Haste
{
    /// <summary>Seconds after which a press is meant for what it hits.</summary>
    public const float Pause = 1;

    /// <summary>The same for whoever has just pressed another control elsewhere, and follows what came of it: from a price to "yes", say.</summary>
    private const float Glance = 0.6f;

    /// <summary>A finger that taps at one spot moves no further.</summary>
    private const float Reach = 44;

    private double _turnedAt = double.NegativeInfinity;
    private double _pressedAt = double.NegativeInfinity;
    private double _actedAt = double.NegativeInfinity;
    private SceneObject? _pressed;
    private Vector2 _point;
    private bool _hasUsed;

    /// <summary>What the player has been asked to press: whoever does so means it.</summary>
    public SceneObject? Wanted { get; set; }

    /// <summary>Something came or went that may have covered anything.</summary>
    public void Turn() => _turnedAt = GameTime.RealNow;

    /// <summary>The last press does its work in this frame. What that changes at other spots comes as no surprise.</summary>
    public void Act() => _actedAt = GameTime.RealNow;

    public bool IsIn(SceneObject? pressed, Vector2 point)
    {
        if (ControlOf(pressed) is not { Deliberate: true, IsInteractable: true } control || Wanted?.Holds(pressed) == true)
            return false;
        var isSameSpot = Vector2.Distance(point, _point) < Reach;
        var changedAt = isSameSpot || control.ChangedAt != _actedAt ? Math.Max(_turnedAt, control.ChangedAt) : _turnedAt;
        var isNextStep = _hasUsed && !isSameSpot && !control.Final && changedAt < _pressedAt + Glance;
        var isNewThere = isSameSpot && !ReferenceEquals(pressed, _pressed);
        return GameTime.RealNow < changedAt + (isNextStep ? Glance : Pause) || (isNewThere && GameTime.RealNow < _pressedAt + Pause);
    }

    /// <summary>Notes a press, and answers whether it counts. One that doesn't begins the pause anew.</summary>
    /// <param name="isByKey">Keys move on by themselves: where the next control lies says nothing about the player.</param>
    public bool TryPress(SceneObject? pressed, Vector2 point, bool isByKey = false)
    {
        var counts = !IsIn(pressed, point);
        _hasUsed = counts && !isByKey && ControlOf(pressed) is { TakesFocus: true, IsInteractable: true };
        (_pressed, _point, _pressedAt) = (pressed, point, GameTime.RealNow);
        Act();
        if (counts)
            return true;
        Turn(); // Who is in a hurry might come upon another one.
        ControlOf(pressed)!.Hesitate(Pause);
        return false;
    }

    private static Selectable? ControlOf(SceneObject? pressed) => pressed?.GetComponent<Selectable>();
}
