using System.Numerics;
using SkiaSharp;

namespace Bandwagon.Engine.Tests;

/// <summary>A stage with a small theme of its own whose graphics can be drawn and looked at.</summary>
public abstract class Canvas : Stage, IDisposable
{
    private readonly List<LogEntry> _log = [];

    protected Canvas()
    {
        Assets.Write("theme.json", """
            {
              "colors": { "ink": "#000040" },
              "palettes": { "green": ["#00FF00", "#008000", "#004000"] },
              "texts": { "body": { "font": "bold", "size": 20, "color": "#000000" }, "heavy": { "font": "black", "size": 20, "color": "#000000" } },
              "shapes": { "box": { "layers": [{}] }, "button": { "palettes": ["green"], "radius": 10, "sink": 5, "layers": [
                { "fill": "lip" }, { "fill": "top bottom", "inset": [0, 0, 0, 5], "radius": 10, "sinks": true }] } }
            }
            """);
        Log.Written += _log.Add;
    }

    protected AssetFolder Assets { get; } = new();

    protected IEnumerable<string> Errors => _log.Where(e => e.Kind >= LogKind.Error).Select(e => e.Message);

    public new void Dispose()
    {
        base.Dispose();
        Log.Written -= _log.Add;
        Assets.Dispose();
    }

    /// <summary>What a graphic paints in a box, with this much room around it.</summary>
    protected static SKBitmap Draw(Graphic graphic, Vector2 size, int around = 0, float scale = 1)
    {
        var bitmap = new SKBitmap((int)((size.X + (2 * around)) * scale), (int)((size.Y + (2 * around)) * scale));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        canvas.Translate(around, around);
        graphic.Draw(canvas, size);
        return bitmap;
    }

    /// <summary>The box around all that is painted; empty if nothing is.</summary>
    protected static SKRectI Ink(SKBitmap bitmap)
    {
        var box = SKRectI.Empty;
        for (var y = 0; y < bitmap.Height; y++)
        {
            for (var x = 0; x < bitmap.Width; x++)
            {
                if (bitmap.GetPixel(x, y).Alpha > 60)
                    box = box.IsEmpty ? SKRectI.Create(x, y, 1, 1) : SKRectI.Union(box, SKRectI.Create(x, y, 1, 1));
            }
        }
        return box;
    }
}
