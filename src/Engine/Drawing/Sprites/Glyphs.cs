using Material.Icons;

namespace Bandwagon.Engine;

/// <summary>The outlines of the icon package, on their field of 24 x 24.</summary>
internal static class Glyphs
{
    private const float Field = 24;

    public static MaterialIconKind Find(string name) =>
        Enum.TryParse<MaterialIconKind>(name, true, out var glyph) ? glyph : throw new InvalidDataException($"there is no glyph \"{name}\"");

    public static void Draw(SKCanvas canvas, MaterialIconKind glyph, SKRect box, SKPaint paint)
    {
        using var path = SKPath.ParseSvgPathData(MaterialIconDataProvider.GetData(glyph));
        var scale = Math.Min(box.Width, box.Height) / Field;
        path.Transform(new SKMatrix(scale, 0, box.MidX - (scale * Field / 2), 0, scale, box.MidY - (scale * Field / 2), 0, 0, 1));
        canvas.DrawPath(path, paint);
    }
}
