namespace Quillfen;

/// <summary>The road below the wagon, which passes by as fast as the wheels turn.</summary>
public sealed class TitleRoad : Graphic
{
    const float SPEED = 88;
    const float LINE_DISTANCE = 96;
    const int FRAMES_PER_SECOND = 30;

    float m_passed;

    public SKColor kerb;
    public SKColor line;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { Color = Color };
        canvas.DrawRect(0, 0, size.X, size.Y, paint);
        paint.Color = kerb;
        canvas.DrawRect(0, 0, size.X, 5, paint);
        paint.Color = line;
        for (var x = -m_passed; x < size.X; x += LINE_DISTANCE)
            canvas.DrawRect(x, 36, 52, 6, paint);
    }

    protected override void Update()
    {
        m_passed = (m_passed + SPEED * GameTime.RealDelta) % LINE_DISTANCE;
        if (Cadence.IsDue(FRAMES_PER_SECOND))
            Redraw();
    }
}
