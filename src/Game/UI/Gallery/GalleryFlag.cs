/*
 * Lays a strip of triangles over the sprite once, then moves and shades its corners on each update
 * while it is seen.
 */
using SkiaSharp;

namespace Quillfen;

/// <summary>A sprite that waves: its corners are written anew for every picture.</summary>
public sealed class GalleryFlag : MeshGraphic
{
    const int COLUMNS = 16;
    const float HEIGHT_OF_WAVES = 0.07f;

    protected override void OnCreate()
    {
        Vertices = new SKPoint[(COLUMNS + 1) * 2];
        Colors = new SKColor[Vertices.Length];
        // Corners come in pairs, top then bottom: number 5 is the bottom of column 2, at (0.125,
        // 1).
        TextureCoordinates = [.. Enumerable.Range(0, Vertices.Length).Select(i => new SKPoint(i / 2 / (float)COLUMNS, i % 2))];
        Triangles = [.. Enumerable.Range(0, COLUMNS * 2).SelectMany(i => new[] { (ushort)i, (ushort)(i + 1), (ushort)(i + 2) })];
    }

    protected override void OnStart() => Wave();

    protected override void Update()
    {
        if (IsSeen)
            Wave();
    }

    void Wave()
    {
        for (var i = 0; i < Vertices.Length; i++)
        {
            // It hangs on its left edge, and is darker where it turns away.
            var along = i / 2 / (float)COLUMNS;
            // Sixty seconds hold exactly 40 waves of 1.5, so the remainder keeps the float small
            // without a jump.
            var (height, slope) = MathF.SinCos((along * 7) - ((float)(GameTime.RealNow % 60) * MathF.Tau / 1.5f));
            Vertices[i] = new SKPoint(along * Object.Width, ((i % 2) + (height * along * HEIGHT_OF_WAVES)) * Object.Height);
            // Stays within 195 to 255, so the byte can't overflow.
            var light = (byte)(225 + (30 * slope * along));
            Colors[i] = new SKColor(light, light, light);
        }
        Redraw();
    }
}
