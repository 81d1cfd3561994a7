namespace Quillfen;

/// <summary>The town that the wagon rolls through: two rows of houses that pass by without an end, as wide as the window is.</summary>
public sealed class TitleTown : Graphic
{
    /// <summary>All the sky is painted anew with it, and at this pace it steps by little more than a pixel.</summary>
    const int FRAMES_PER_SECOND = 15;
    const float RAY_DEGREES_PER_SECOND = 2.5f;

    static readonly Row s_far = new(58, 96, 250, 9);
    static readonly Row s_near = new(84, 60, 190, 22);

    float m_time;
    float m_waited;

    public SKColor farWall;
    public SKColor farWindow;
    public SKColor nearWall;
    public SKColor nearWindow;
    public SceneObject? road;

    /// <summary>The sun's rays behind it, which turn slowly.</summary>
    public Rays? sunrays;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var ground = road == null ? size.Y : road.Box.Top;
        Draw(canvas, s_far, size.X, ground, farWall, farWindow);
        Draw(canvas, s_near, size.X, ground, nearWall, nearWindow);
    }

    protected override void Update()
    {
        m_waited += GameTime.RealDelta;
        if (!Cadence.IsDue(FRAMES_PER_SECOND))
            return;
        if (sunrays != null)
            sunrays.Angle += RAY_DEGREES_PER_SECOND * m_waited;
        m_time += m_waited;
        m_waited = 0;
        Redraw();
    }

    void Draw(SKCanvas canvas, Row row, float width, float ground, SKColor wallColor, SKColor windowColor)
    {
        using var wall = new SKPaint { Color = wallColor, IsAntialias = true };
        using var window = new SKPaint { Color = windowColor };
        var passed = m_time * row.Speed;
        var first = (int)MathF.Floor(passed / row.Width);
        for (var i = first; (i - first) * row.Width < width + 2 * row.Width; i++)
        {
            var chance = Chance(i, row.Speed);
            var left = i * row.Width - passed;
            var height = row.Least + chance % 1000 / 1000f * (row.Most - row.Least);
            if (row == s_near && (i % 9 + 9) % 9 == 4)
            {
                DrawTownHall(canvas, left, ground, row.Width, wall);
                continue;
            }
            canvas.DrawRect(left, ground - height, row.Width - chance / 7 % 3 * 5, height, wall);
            for (var y = ground - height + 16; y < ground - 24; y += 24)
            {
                for (var x = 0; x < 3; x++)
                {
                    chance = Chance(chance, x);
                    if (chance % 5 == 0)
                        canvas.DrawRect(left + 10 + x * 20, y, 8, 11, window);
                }
            }
        }
    }

    static void DrawTownHall(SKCanvas canvas, float left, float ground, float width, SKPaint paint)
    {
        var middle = left + width / 2;
        canvas.DrawRect(left - 4, ground - 78, width + 8, 78, paint);
        canvas.DrawRect(left + 14, ground - 100, width - 28, 24, paint);
        canvas.DrawOval(middle, ground - 100, width / 2 - 16, 34, paint);
        canvas.DrawRect(middle - 3, ground - 156, 6, 30, paint);
    }

    /// <summary>A number that is the same on every machine, so that the town is.</summary>
    static int Chance(int number, float salt)
    {
        var hash = (uint)number * 2654435761 ^ (uint)(salt * 77) * 40503;
        hash = (hash ^ hash >> 15) * 2246822519;
        return (int)((hash ^ hash >> 13) & 0x7FFFFFFF);
    }

    sealed record Row(float Width, float Least, float Most, float Speed);
}
