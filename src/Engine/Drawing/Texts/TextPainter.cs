/*
 * Paints the parts of a TextLayout in layers from back to front: the drop, the outlines, then the
 * fills. Draw takes its colours and widths from a Look, which Read parses from the strings of a
 * TextStyle at first use and s_looks keeps. DrawLine and DrawPart work with two shared paints that
 * are set anew before use, so two threads must not draw at once.
 */
using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>Draws a laid-out text in its style: drop, outlines from outside to inside, then the letters.</summary>
internal static class TextPainter
{
    /// <summary>
    /// Keyed by instance, not by value: a style changed after its first use keeps its old colours
    /// and outlines, while a copy made by "with" is read for itself.
    /// </summary>
    private static readonly ConditionalWeakTable<TextStyle, Look> s_looks = [];
    private static readonly SKPaint s_fill = new() { IsAntialias = true };
    private static readonly SKPaint s_line = new() { IsAntialias = true, IsStroke = true, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>How far the style paints around the letters.</summary>
    public static float Edge(TextStyle style)
    {
        var look = LookOf(style);
        return (look.Outlines.Length == 0 ? 0 : look.Outlines[0].Width) + Math.Abs(style.Drop);
    }

    /// <summary>
    /// Draws it at the canvas' origin. A tint other than white replaces the colour of the style; its alpha always counts.
    /// Places, if there are any, say for each part how it is moved from where it belongs.
    /// </summary>
    public static void Draw(SKCanvas canvas, TextLayout layout, TextStyle style, SKColor tint, SKMatrix[]? places = null)
    {
        var look = LookOf(style);
        var alpha = tint.Alpha / 255f;
        if (style.Drop != 0)
            DrawLine(canvas, layout, look.Drop, look.Outlines.Length == 0 ? 0 : look.Outlines[0].Width, alpha, style.Drop, places);
        foreach (var (color, width) in look.Outlines)
            DrawLine(canvas, layout, color, width, alpha, 0, places);
        var own = tint.WithAlpha(255) == SKColors.White;
        for (var i = 0; i < layout.Parts.Count; i++)
        {
            var color = layout.Parts[i].Color;
            var fill = color ?? (own ? look.Upper : tint.WithAlpha(255));
            // Runs over the height of the whole layout, so the parts share one gradient. A part
            // with its own colour goes without, as does a tinted text.
            using var gradient = color is null && own && look.Upper != look.Lower ? Brush.Gradient(look.Upper, look.Lower, layout.Top, layout.Bottom) : null;
            s_fill.Shader = gradient;
            s_fill.Color = fill.WithAlpha((byte)(fill.Alpha * alpha));
            DrawPart(canvas, layout, i, s_fill, 0, places);
            // The gradient is disposed when this round ends, and the shared paint must not hold on
            // to it.
            s_fill.Shader = null;
        }
    }

    private static void DrawLine(SKCanvas canvas, TextLayout layout, SKColor color, float width, float alpha, float drop, SKMatrix[]? places)
    {
        s_line.Color = color.WithAlpha((byte)(color.Alpha * alpha));
        // A stroke lies half inside the letter, so a width of 2 needs a stroke of 4 to show 2
        // outside.
        s_line.StrokeWidth = width * 2;
        s_line.Style = width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        for (var i = 0; i < layout.Parts.Count; i++)
            DrawPart(canvas, layout, i, s_line, drop, places);
    }

    private static void DrawPart(SKCanvas canvas, TextLayout layout, int part, SKPaint paint, float drop, SKMatrix[]? places)
    {
        if (places is null)
        {
            canvas.DrawText(layout.Parts[part].Blob, 0, drop, paint);
            return;
        }
        // With both at zero every point lands on the same x, so nothing would show.
        if (places[part].ScaleX == 0 && places[part].SkewX == 0)
            return;
        canvas.Save();
        // Comes before the part's matrix, so the drop falls straight down even where a part is
        // turned.
        canvas.Translate(0, drop);
        canvas.Concat(places[part]);
        canvas.DrawText(layout.Parts[part].Blob, 0, 0, paint);
        canvas.Restore();
    }

    private static Look LookOf(TextStyle style) => s_looks.GetValue(style, Read);

    private static Look Read(TextStyle style)
    {
        var fill = style.Color.Split(' ');
        var outlines = style.Outline.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(o => ReadOutline(o, style.Palette)).ToArray();
        var drop = style.DropColor != "" ? Theme.Tone(style.DropColor, style.Palette) : outlines.Length > 0 ? outlines[0].Color : SKColors.Black.WithAlpha(80);
        return new Look(Theme.Tone(fill[0], style.Palette), Theme.Tone(fill[^1], style.Palette), outlines, drop);
    }

    private static (SKColor Color, float Width) ReadOutline(string text, string palette)
    {
        // "black 3" gives black, 3 wide; without a number at the end the whole text is the colour
        // and the width is 2.
        var space = text.LastIndexOf(' ');
        return space > 0 && float.TryParse(text.AsSpan(space), System.Globalization.CultureInfo.InvariantCulture, out var width)
            ? (Theme.Tone(text[..space], palette), width)
            : (Theme.Tone(text, palette), 2);
    }

    private sealed record Look(SKColor Upper, SKColor Lower, (SKColor Color, float Width)[] Outlines, SKColor Drop);
}
