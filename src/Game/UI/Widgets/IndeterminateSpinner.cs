namespace Quillfen;

/// <summary>Turns for as long as something takes.</summary>
public sealed class IndeterminateSpinner : Component
{
    public bool clockwise;

    /// <summary>Degrees a second.</summary>
    public float speed = 360;

    protected override void Update() => Object.Rotation = (Object.Rotation + (clockwise ? speed : -speed) * GameTime.RealDelta) % 360;
}
