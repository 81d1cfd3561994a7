using SkiaSharp.HarfBuzz;

namespace Bandwagon.Engine;

/// <summary>A font file with its measures, which grow with the size: each is taken once, at a size of one unit.</summary>
internal sealed class FontFace
{
    private const float MeasuredAt = 1000;

    private readonly SKFont _font;
    private readonly ushort[] _glyphs = new ushort[0x250];
    private readonly float[] _advances;
    private SKShaper? _shaper;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        _font = MakeFont(MeasuredAt);
        _advances = new float[Math.Max(typeface.GlyphCount, 1)];
        Array.Fill(_advances, float.NaN);
        for (var c = 0; c < _glyphs.Length; c++)
            _glyphs[c] = _font.GetGlyph(c);
        Ascent = -_font.Metrics.Ascent / MeasuredAt;
        Descent = _font.Metrics.Descent / MeasuredAt;
        Capitals = _font.Metrics.CapHeight > 0 ? _font.Metrics.CapHeight / MeasuredAt : Ascent;
    }

    public SKTypeface Typeface { get; }

    public float Ascent { get; }

    public float Descent { get; }

    /// <summary>Height of capitals and figures.</summary>
    public float Capitals { get; }

    /// <summary>0 if the font lacks the character.</summary>
    public ushort Glyph(int character) => character < _glyphs.Length ? _glyphs[character] : _font.GetGlyph(character);

    public float Advance(ushort glyph)
    {
        if (glyph >= _advances.Length)
            return 0;
        if (float.IsNaN(_advances[glyph]))
        {
            Span<float> width = stackalloc float[1];
            _font.GetGlyphWidths([glyph], width, []);
            _advances[glyph] = width[0] / MeasuredAt;
        }
        return _advances[glyph];
    }

    public SKFont MakeFont(float size) => new(Typeface, size)
    {
        Subpixel = true,
        LinearMetrics = true,
        Hinting = SKFontHinting.None,
        Edging = SKFontEdging.Antialias,
    };

    /// <summary>Joins and places the letters of scripts that need it; positions are those of a size of one unit.</summary>
    public (ushort Glyph, SKPoint At)[] Shape(string word, out float width)
    {
        width = 0;
        if (Typeface.GlyphCount == 0)
            return [];
        _shaper ??= new SKShaper(Typeface);
        var shaped = _shaper.Shape(word, _font);
        width = shaped.Width / MeasuredAt;
        var glyphs = new (ushort, SKPoint)[shaped.Codepoints.Length];
        for (var i = 0; i < glyphs.Length; i++)
            glyphs[i] = ((ushort)shaped.Codepoints[i], new SKPoint(shaped.Points[i].X / MeasuredAt, shaped.Points[i].Y / MeasuredAt));
        return glyphs;
    }
}
