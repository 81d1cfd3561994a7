namespace Bandwagon.Engine;

internal static class Sunrays
{
    /// <summary>
    /// Every other one of twice as many equal wedges around a centre, long enough to fill a box. Each is drawn by itself:
    /// Skia fills triangles far faster than one path of many.
    /// </summary>
    public static void Draw(SKCanvas canvas, SKRect box, SKPoint centre, int count, float degrees, SKPaint paint)
    {
        var wedge = MathF.PI / count;
        var reach = new Vector2(Math.Max(centre.X - box.Left, box.Right - centre.X), Math.Max(centre.Y - box.Top, box.Bottom - centre.Y)).Length()
            / MathF.Cos(wedge / 2);
        var seen = canvas.LocalClipBounds;
        seen.Offset(-centre.X, -centre.Y);
        for (var i = 0; i < count; i++)
        {
            var from = (degrees * MathF.PI / 180) + (i * 2 * wedge) - (MathF.PI / 2);
            var (right, left) = (new Vector2(MathF.Cos(from), MathF.Sin(from)), new Vector2(MathF.Cos(from + wedge), MathF.Sin(from + wedge)));
            if (LiesLeft(seen, left) || LiesLeft(seen, -right))
                continue; // Mostly a small part is painted anew, and few of them pass through that.
            using var path = new SKPathBuilder();
            path.MoveTo(centre);
            path.LineTo(centre.X + (reach * right.X), centre.Y + (reach * right.Y));
            path.LineTo(centre.X + (reach * left.X), centre.Y + (reach * left.Y));
            path.Close();
            using var triangle = path.Detach();
            canvas.DrawPath(triangle, paint);
        }
    }

    /// <summary>All of the box is on one side of a line through the origin.</summary>
    private static bool LiesLeft(SKRect box, Vector2 way) =>
        Cross(way, box.Left, box.Top) > 0 && Cross(way, box.Right, box.Top) > 0 && Cross(way, box.Left, box.Bottom) > 0 && Cross(way, box.Right, box.Bottom) > 0;

    private static float Cross(Vector2 way, float x, float y) => (way.X * y) - (way.Y * x);
}
