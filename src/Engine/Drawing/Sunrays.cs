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
        for (var i = 0; i < count; i++)
        {
            var from = (degrees * MathF.PI / 180) + (i * 2 * wedge) - (MathF.PI / 2);
            using var path = new SKPathBuilder();
            path.MoveTo(centre);
            path.LineTo(centre.X + (reach * MathF.Cos(from)), centre.Y + (reach * MathF.Sin(from)));
            path.LineTo(centre.X + (reach * MathF.Cos(from + wedge)), centre.Y + (reach * MathF.Sin(from + wedge)));
            path.Close();
            using var triangle = path.Detach();
            canvas.DrawPath(triangle, paint);
        }
    }
}
