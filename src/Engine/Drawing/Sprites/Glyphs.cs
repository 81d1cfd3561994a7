using Material.Icons;

namespace Bandwagon.Engine;

/// <summary>The outlines of the icon package, on their field of 24 x 24.</summary>
internal static class Glyphs
{
    private const float Field = 24;

    /// <summary>The data of a glyph by its name in the package.</summary>
    public static string Find(string name) => Enum.TryParse<MaterialIconKind>(name, true, out var glyph)
        ? MaterialIconDataProvider.GetData(glyph)
        : throw new InvalidDataException($"there is no glyph \"{name}\"");

    public static void Draw(SKCanvas canvas, string glyph, SKRect box, SKPaint paint)
    {
        using var path = SKPath.ParseSvgPathData(glyph);
        var scale = Math.Min(box.Width, box.Height) / Field;
        path.Transform(new SKMatrix(scale, 0, box.MidX - (scale * Field / 2), 0, scale, box.MidY - (scale * Field / 2), 0, 0, 1));
        canvas.DrawPath(path, paint);
    }
}
