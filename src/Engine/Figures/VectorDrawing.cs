using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>
/// A few flat shapes, each one line of text: a paint, a space, and what it fills.
/// Paint: <c>cloth</c>, <c>#FFF</c>, <c>skin+|skin-</c> (from top to bottom), <c>red/.4</c> (see-through), <c>ink:3</c> (a line of that width).
/// What: SVG path data, <c>O x y rx ry</c> (ovals) or <c>R x y width height corner</c> (boxes), any number of them.
/// With <c>&amp;</c> before the paint the shape comes a second time, mirrored at x = 0.
/// </summary>
public sealed class VectorDrawing
{
    /// <summary>How much a colour may change from band to band, of 255: what a screen can show at least, or one sees the bands.</summary>
    private const int BandStep = 1;

    /// <summary>Below this scale a shape is painted in one colour.</summary>
    private const float PlainScale = 0.55f;

    private readonly List<(SKPath Path, SKPaint Paint)> _shapes = [];
    private readonly List<(SKPath Path, SKPaint Paint)> _plain = [];

    /// <param name="top">What lies above this height is cut away, as hair is under a hat.</param>
    public VectorDrawing(IEnumerable<string> lines, Palette palette, float? top = null)
    {
        foreach (var line in lines)
        {
            var space = line.IndexOf(' ');
            if (space < 0)
                throw new FormatException($"A shape needs a paint and a form: \"{line}\"");
            var twice = line.StartsWith('&');
            Add(VectorForm.Get(line[(space + 1)..], twice, top), line[(twice ? 1 : 0)..space], palette);
        }
    }

    public SKRect Bounds { get; private set; }

    public void Draw(SKCanvas canvas)
    {
        var matrix = canvas.TotalMatrix;
        var small = Math.Abs(matrix.ScaleX) + Math.Abs(matrix.SkewX) < PlainScale;
        foreach (var (path, paint) in small ? _plain : _shapes)
            canvas.DrawPath(path, paint);
    }

    private void Add(VectorForm form, string text, Palette palette)
    {
        var colon = text.IndexOf(':');
        var width = colon < 0 ? 0 : float.Parse(text[(colon + 1)..], CultureInfo.InvariantCulture);
        var colors = palette.Colors(colon < 0 ? text : text[..colon]);
        if (colors.All(c => c.Alpha == 0))
            return;
        var whole = width > 0 ? form.Line(width) : form.Whole;
        Bounds = Bounds.IsEmpty ? whole.TightBounds : SKRect.Union(Bounds, whole.TightBounds);
        _plain.Add((whole, Paint(Between(colors, 0.4f))));
        if (colors.Length == 1)
        {
            _shapes.Add(_plain[^1]);
            return;
        }
        var bands = form.Bands(colors.Zip(colors.Skip(1), Difference).Sum() / BandStep);
        for (var i = 0; i < bands.Length; i++)
            _shapes.Add((bands[i], Paint(Between(colors, (i + 0.5f) / bands.Length))));
    }

    private static SKPaint Paint(SKColor color) => new() { IsAntialias = true, Color = color };

    private static int Difference(SKColor a, SKColor b) => Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));

    private static SKColor Between(SKColor[] colors, float share)
    {
        var place = share * (colors.Length - 1);
        return Brush.Mix(colors[(int)place], colors[Math.Min((int)place + 1, colors.Length - 1)], place % 1);
    }
}
