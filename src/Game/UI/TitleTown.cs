/*
 * Draws an endless street from a clock and a hash, without storing a single house. Update gathers
 * real time, and on each due frame moves the clock and the sunrays on and asks for a redraw. Draw
 * then works out from the clock which houses are in view, and paints the far row, the near row and
 * the road in that order, so that later ones cover earlier ones.
 */
using System.Numerics;
using SkiaSharp;

namespace Quillfen;

/// <summary>The town that the wagon rolls through: two rows of houses and a road that pass by without an end, as wide as the window is.</summary>
public sealed class TitleTown : Graphic
{
    private const float RoadHeight = 62;
    private const int FramesPerSecond = 30;
    private const float RayDegreesPerSecond = 2.5f;

    private static readonly Row s_far = new(58, 96, 250, 9, new SKColor(0x2A, 0x55, 0xC8), new SKColor(0x4A, 0x76, 0xE6));
    private static readonly Row s_near = new(84, 60, 190, 22, new SKColor(0x1B, 0x3C, 0x9A), new SKColor(0xFF, 0xD7, 0x6A));

    private float _time;
    /// <summary>
    /// Real seconds since the last due frame, not yet added to _time.
    /// </summary>
    private float _waited;

    /// <summary>The sun's rays behind it, which turn slowly.</summary>
    public Rays? Sunrays { get; set; }

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var ground = size.Y - RoadHeight;
        Draw(canvas, s_far, size.X, ground);
        Draw(canvas, s_near, size.X, ground);
        using var paint = new SKPaint { Color = new SKColor(0x2B, 0x3F, 0x7E) };
        canvas.DrawRect(0, ground, size.X, RoadHeight, paint);
        paint.Color = new SKColor(0x4C, 0x63, 0xAE);
        canvas.DrawRect(0, ground, size.X, 5, paint);
        paint.Color = new SKColor(0xC9, 0xD3, 0xFF, 0x90);
        // Dashes of 52 repeat every 96 and move at 88 a second. After 2 seconds 176 % 96 = 80, so
        // the first starts at -80 and the next at 16; starting at or left of the edge leaves no
        // hole there.
        for (var x = -(_time * 88 % 96); x < size.X; x += 96)
            canvas.DrawRect(x, ground + 36, 52, 6, paint);
    }

    protected override void Update()
    {
        // Counted before the check, so frames that are skipped still add their time to the next
        // step.
        _waited += GameTime.RealDelta;
        if (!Cadence.IsDue(FramesPerSecond))
            return;
        if (Sunrays != null)
            Sunrays.Angle += RayDegreesPerSecond * _waited;
        _time += _waited;
        _waited = 0;
        Redraw();
    }

    private void Draw(SKCanvas canvas, Row row, float width, float ground)
    {
        using var wall = new SKPaint { Color = row.Wall, IsAntialias = true };
        using var window = new SKPaint { Color = row.Window };
        var passed = _time * row.Speed;
        // Number of the slot at the left edge. In the near row after 10 seconds, 220 / 84 gives
        // slot 2, which starts at 168 - 220 = -52.
        var first = (int)MathF.Floor(passed / row.Width);
        for (var i = first; ((i - first) * row.Width) < width + (2 * row.Width); i++)
        {
            // Depends on the slot's number and the row alone, so a house keeps its shape and
            // windows while it rolls by.
            var chance = Math.Abs(HashCode(i, row.Speed));
            var left = (i * row.Width) - passed;
            var height = row.Least + (chance % 1000 / 1000f * (row.Most - row.Least));
            // Slots 4, 13, 22 and so on hold the town hall. Adding 9 keeps the remainder positive
            // for negative numbers too.
            if (row == s_near && ((i % 9) + 9) % 9 == 4)
            {
                DrawTownHall(canvas, left, ground, row.Width, wall);
                continue;
            }
            canvas.DrawRect(left, ground - height, row.Width - (chance / 7 % 3 * 5), height, wall);
            for (var y = ground - height + 16; y < ground - 24; y += 24)
            {
                for (var x = 0; x < 3; x++)
                {
                    // Each window's hash feeds the next, so another order or number of windows
                    // would change which ones are lit.
                    chance = Math.Abs(HashCode(chance, x));
                    if (chance % 5 == 0)
                        canvas.DrawRect(left + 10 + (x * 20), y, 8, 11, window);
                }
            }
        }
    }

    private static void DrawTownHall(SKCanvas canvas, float left, float ground, float width, SKPaint paint)
    {
        var middle = left + (width / 2);
        canvas.DrawRect(left - 4, ground - 78, width + 8, 78, paint);
        canvas.DrawRect(left + 14, ground - 100, width - 28, 24, paint);
        canvas.DrawOval(middle, ground - 100, (width / 2) - 16, 34, paint);
        // The mast's foot is 126 above the ground and the dome's top 134, so they overlap without
        // a gap.
        canvas.DrawRect(middle - 3, ground - 156, 6, 30, paint);
    }

    /// <summary>The same town on every machine.</summary>
    private static int HashCode(int number, float salt)
    {
        var hash = ((uint)number * 2654435761) ^ ((uint)(salt * 77) * 40503);
        hash = (hash ^ (hash >> 15)) * 2246822519;
        // Clearing the top bit keeps the result from being negative.
        return (int)((hash ^ (hash >> 13)) & 0x7FFFFFFF);
    }

    private sealed record Row(float Width, float Least, float Most, float Speed, SKColor Wall, SKColor Window);
}
