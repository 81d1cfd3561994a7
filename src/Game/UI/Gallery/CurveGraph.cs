/*
 * Draws the curve between two guide lines, for 0 and 1, and sends a coin along it in an endless
 * loop. At maps both the line and the coin, so they can't drift apart.
 */
using System.Numerics;
using SkiaSharp;

namespace Quillfen;

/// <summary>A curve of <see cref="Ease"/> with a coin that moves along it.</summary>
public sealed class CurveGraph : Graphic
{
    const float SECONDS = 1.2f;
    const float REST = 0.6f;

    public Curve Curve = Ease.Linear;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        // Some curves go beyond their ends.
        var room = SKRect.Create(size.X * 0.14f, size.Y * 0.26f, size.X * 0.72f, size.Y * 0.5f);
        // Canvas y grows downwards, hence the subtraction: a value of 1.1 lands a tenth of the
        // room's height above the top line.
        SKPoint At(float t) => new(room.Left + (t * room.Width), room.Bottom - (Curve(t) * room.Height));

        using var line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 1.5f, Color = Theme.Color("white/25") };
        canvas.DrawLine(room.Left, room.Bottom, room.Right, room.Bottom, line);
        canvas.DrawLine(room.Left, room.Top, room.Right, room.Top, line);
        (line.StrokeWidth, line.StrokeCap, line.Color) = (3.5f, SKStrokeCap.Round, Theme.Color("mint"));
        using var path = new SKPathBuilder();
        path.AddPoly([.. Enumerable.Range(0, 49).Select(i => At(i / 48f))], false);
        using var graph = path.Detach();
        canvas.DrawPath(graph, line);

        // A round takes 1.8 seconds: after 0.6 the coin is halfway, after 1.5 the quotient 1.25 is
        // clamped and it rests at the end.
        var coin = At(Math.Clamp((float)(GameTime.RealNow % (SECONDS + REST)) / SECONDS, 0, 1));
        Sprites.Get("coin").Draw(canvas, SKRect.Create(coin.X - 9, coin.Y - 9.5f, 18, 19));
    }

    protected override void Update() => Redraw();
}
