using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>What a shape covers, without its colours: made once and shared by all who wear it.</summary>
internal sealed class VectorForm
{
    private static readonly Dictionary<(string, bool, float?), VectorForm> s_known = [];

    private readonly Dictionary<float, SKPath> _lines = [];

    private VectorForm(SKPath whole) => Whole = whole;

    public SKPath Whole { get; }

    public static VectorForm Get(string data, bool twice, float? top)
    {
        if (s_known.TryGetValue((data, twice, top), out var known))
            return known;
        var path = Read(data.Trim());
        if (twice)
        {
            using var both = new SKPathBuilder();
            both.AddPath(path);
            both.AddPath(path, SKMatrix.CreateScale(-1, 1));
            path = both.Detach();
        }
        if (top is { } height)
            path = Slice(path, height, 10000);
        return s_known[(data, twice, top)] = new VectorForm(path);
    }

    private static SKPath Read(string data)
    {
        if (data[0] is not ('O' or 'R'))
            return SKPath.ParseSvgPathData(data) ?? throw new FormatException($"No path data: \"{data}\"");
        using var path = new SKPathBuilder();
        var words = data.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length;)
        {
            var oval = words[i] == "O";
            var n = words[(i + 1)..(i + (oval ? 5 : 6))].Select(w => float.Parse(w, CultureInfo.InvariantCulture)).ToArray();
            if (oval)
                path.AddOval(new SKRect(n[0] - n[2], n[1] - n[3], n[0] + n[2], n[1] + n[3]));
            else
                path.AddRoundRect(SKRect.Create(n[0], n[1], n[2], n[3]), n[4], n[4]);
            i += n.Length + 1;
        }
        return path.Detach();
    }

    /// <summary>The outline of a line of this width along it: quicker to fill each frame than to draw the line.</summary>
    public SKPath Line(float width)
    {
        if (_lines.TryGetValue(width, out var known))
            return known;
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        using var outline = new SKPathBuilder();
        return _lines[width] = pen.GetFillPath(Whole, outline) ? outline.Detach() : Whole;
    }

    private static SKPath Slice(SKPath path, float top, float bottom)
    {
        using var box = new SKPathBuilder();
        box.AddRect(new SKRect(-10000, top, 10000, bottom));
        using var band = box.Detach();
        return path.Op(band, SKPathOp.Intersect) ?? path;
    }
}
