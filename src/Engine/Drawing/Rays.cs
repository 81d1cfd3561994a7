namespace Bandwagon.Engine;

/// <summary>
/// Sunrays over the whole box: <see cref="Graphic.Color"/> between them is the ground, <see cref="RayColor"/> the rays.
/// Turning ones make everything in front of them be drawn again, so they belong behind scenes that have little else. Still ones are kept as a picture.
/// </summary>
public class Rays : Graphic
{
    /// <summary>Smaller steps can't be seen, and each one costs a whole picture.</summary>
    private const float LeastTurn = 0.08f;

    private readonly StillPicture _picture = new();
    private SKColor _rayColor = SKColors.White.WithAlpha(30);
    private Vector2 _centre = new(0.5f, 0.5f);
    private int _count = 12;
    private float _angle;
    private float _due;
    private Vector2 _fade;

    public SKColor RayColor
    {
        get => _rayColor;
        set => Set(ref _rayColor, value);
    }

    /// <summary>Where they meet, as a share of the box.</summary>
    public Vector2 Centre
    {
        get => _centre;
        set => Set(ref _centre, value);
    }

    public int Count
    {
        get => _count;
        set => Set(ref _count, Math.Max(value, 1));
    }

    /// <summary>Distances from their centre between which they fade away, in stage units; 0 lets them go on to the edge of the box.</summary>
    public Vector2 Fade
    {
        get => _fade;
        set => Set(ref _fade, value);
    }

    /// <summary>Degrees by which they are turned, clockwise.</summary>
    public float Angle
    {
        get => _angle;
        set => Set(ref _angle, value);
    }

    /// <summary>Degrees a second that they turn by themselves.</summary>
    public float Speed { get; set; }

    internal override bool HasHardEdges => true;

    public override SKRect Reach(Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        return Color.Alpha > 0 || _fade.Y <= 0 ? box : SKRect.Intersect(box, Faded(size));
    }

    public override SKRect Hides(Vector2 size) => Color.Alpha == 255 ? SKRect.Create(size.X, size.Y) : SKRect.Empty;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (Speed == 0)
            _picture.Draw(canvas, Version, size, Color.Alpha == 255, c => Paint(c, size));
        else
            Paint(canvas, size);
    }

    protected internal override void OnDisable() => _picture.Dispose();

    protected internal override void Update()
    {
        if (!IsSeen)
            return;
        _due += Speed * GameTime.RealDelta;
        if (MathF.Abs(_due) < LeastTurn)
            return;
        Angle = (_angle + _due) % 360;
        _due = 0;
    }

    private void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        using var ground = new SKPaint { Color = Color };
        canvas.DrawRect(box, ground);
        using var light = new SKPaint { Color = _rayColor, IsAntialias = true };
        canvas.ClipRect(box);
        if (_fade.Y > 0)
        {
            var faded = Faded(size);
            using var shader = Fading(faded, canvas.TotalMatrix.MapRadius(faded.Width) / 2); // They are faint: half as fine will do.
            light.Shader = shader;
            box = SKRect.Intersect(box, faded);
            canvas.ClipRect(box);
        }
        Sunrays.Draw(canvas, box, new SKPoint(size.X * _centre.X, size.Y * _centre.Y), _count, _angle, light);
    }

    /// <summary>The square that they are in while they fade.</summary>
    private SKRect Faded(Vector2 size) =>
        SKRect.Create((size.X * _centre.X) - _fade.Y, (size.Y * _centre.Y) - _fade.Y, _fade.Y * 2, _fade.Y * 2);

    private SKShader Fading(SKRect faded, float pixels)
    {
        var picture = LightPicture.Get(_rayColor, Math.Min(_fade.X / _fade.Y, 1), 0, pixels);
        var scale = faded.Width / picture.Width;
        return picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest),
            SKMatrix.CreateScaleTranslation(scale, scale, faded.Left, faded.Top));
    }
}
