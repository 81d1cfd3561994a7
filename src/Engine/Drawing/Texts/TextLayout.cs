using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>What decides how a text is set. Apart, every letter is a part of its own.</summary>
internal readonly record struct TextSetting(TextStyle Style, float Size, TextAlign Align, float Room, int MaxLines, bool Apart = false);

/// <summary>Letters that are drawn together; those without a colour have the text's own. The box counts for letters that stand apart.</summary>
internal readonly record struct TextPart(SKColor? Color, SKTextBlob Blob, SKRect Box);

/// <summary>
/// A text set in lines, ready to be drawn. Its origin is the upper end of its left edge, its middle or its right edge, as it is aligned,
/// so the same layout serves boxes of any width.
/// </summary>
internal sealed class TextLayout : IDisposable
{
    private const int Ellipsis = '…';

    /// <summary>A word that is too long for a line becomes at most so much smaller.</summary>
    private const float Narrowest = 0.6f;

    /// <summary>Letters for which room is kept. Nearly all texts are shorter.</summary>
    private const int UsualLength = 1024;

    private static readonly List<Letter> s_letters = [];
    private static readonly List<Line> s_lines = [];
    private static readonly List<ushort> s_glyphs = [];
    private static readonly List<SKPoint> s_points = [];
    private static readonly SKTextBlobBuilder s_builder = new();

    private readonly List<TextPart> _parts = [];

    private TextLayout()
    {
    }

    public float Width { get; private set; }

    public float Height { get; private set; }

    public int Lines { get; private set; }

    /// <summary>Upper end of the capitals and figures of the first line.</summary>
    public float Top { get; private set; }

    /// <summary>Where the letters of the last line stand.</summary>
    public float Bottom { get; private set; }

    /// <summary>Something had to be left out.</summary>
    public bool IsCut { get; private set; }

    /// <summary>A word was longer than a whole line.</summary>
    public bool TearsWord { get; private set; }

    /// <summary>The letters of each colour, or each letter.</summary>
    public List<TextPart> Parts => _parts;

    /// <summary>Sets a text. Room is the width at which lines break, or infinity.</summary>
    public static TextLayout Set(IReadOnlyList<TextSpan> spans, in TextSetting setting)
    {
        s_letters.Clear();
        s_lines.Clear();
        var style = setting.Style;
        foreach (var span in spans)
        {
            var size = span.Size > 0 ? span.Size * setting.Size / style.Size : setting.Size;
            var face = Fonts.Get(span.Bold ? Bolder(style.Font) : style.Font);
            var text = style.Upper ? span.Text.ToUpperInvariant() : span.Text;
            Speller.Append(s_letters, text, new Letter(face, size, span.Color, 0, 0, 0, LetterKind.None, 0), style.Spacing);
        }
        var layout = new TextLayout();
        NarrowWords(setting.Room);
        layout.TearsWord = BreakLines(setting.Room);
        if (setting.MaxLines > 0 && s_lines.Count > setting.MaxLines)
        {
            s_lines.RemoveRange(setting.MaxLines, s_lines.Count - setting.MaxLines);
            s_lines[^1] = Cut(s_lines[^1], setting.Room);
            layout.IsCut = true;
        }
        layout.Place(setting);
        if (s_letters.Capacity > UsualLength)
        {
            s_letters.Clear();
            s_letters.Capacity = UsualLength;
        }
        return layout;
    }

    public void Dispose()
    {
        foreach (var part in _parts)
            part.Blob.Dispose();
        _parts.Clear();
    }

    private static string Bolder(string font) => font == "regular" ? "bold" : "black";

    /// <summary>Sets words smaller that are a little too long for a line. A number in two parts would be two numbers.</summary>
    private static void NarrowWords(float room)
    {
        var letters = CollectionsMarshal.AsSpan(s_letters);
        var start = 0;
        float width = 0;
        for (var i = 0; i < letters.Length; i++)
        {
            var kind = letters[i].Kind;
            if ((kind & (LetterKind.Space | LetterKind.LineFeed)) == 0)
                width += letters[i].Advance;
            if ((kind & (LetterKind.MayBreak | LetterKind.LineFeed)) == 0 && i + 1 < letters.Length)
                continue;
            var share = room / width;
            for (; start <= i && share is >= Narrowest and < 1; start++)
            {
                var letter = letters[start];
                letters[start] = letter with { Size = letter.Size * share, Advance = letter.Advance * share, Rise = letter.Rise * share };
            }
            (start, width) = (i + 1, 0);
        }
    }

    /// <summary>True if a word had to be torn for it.</summary>
    private static bool BreakLines(float room)
    {
        var letters = CollectionsMarshal.AsSpan(s_letters);
        var tears = false;
        int start = 0, chance = -1;
        float width = 0, widthAtChance = 0;
        for (var i = 0; i < letters.Length; i++)
        {
            var kind = letters[i].Kind;
            if (kind.HasFlag(LetterKind.LineFeed))
            {
                AddLine(start, i, width);
                (start, chance, width) = (i + 1, -1, 0);
                continue;
            }
            // A word that is longer than a whole line breaks anywhere.
            if (!kind.HasFlag(LetterKind.Space) && width + letters[i].Advance > room + 0.01f && i > start)
            {
                var end = chance > start ? chance : i;
                tears |= chance <= start;
                AddLine(start, end, chance > start ? widthAtChance : width);
                width -= chance > start ? widthAtChance : width;
                (start, chance) = (end, -1);
            }
            width += letters[i].Advance;
            if (kind.HasFlag(LetterKind.MayBreak))
                (chance, widthAtChance) = (i + 1, width);
        }
        AddLine(start, letters.Length, width);
        return tears;
    }

    private static void AddLine(int start, int end, float width)
    {
        while (end > start && s_letters[end - 1].Kind.HasFlag(LetterKind.Space))
            width -= s_letters[--end].Advance;
        s_lines.Add(new Line(start, end, Math.Max(width, 0)));
    }

    /// <summary>As many letters from the start of a line as leave room for the dots that stand for the rest.</summary>
    private static Line Cut(Line line, float room)
    {
        var last = s_letters[Math.Min(Math.Max(line.End - 1, line.Start), s_letters.Count - 1)];
        var glyph = last.Face.Glyph(Ellipsis);
        var dots = last with { Glyph = glyph, Advance = last.Face.Advance(glyph) * last.Size, Rise = 0, Kind = LetterKind.None };
        var end = line.Start;
        var width = dots.Advance;
        while (end < s_letters.Count && !s_letters[end].Kind.HasFlag(LetterKind.LineFeed) && width + s_letters[end].Advance <= room)
            width += s_letters[end++].Advance;
        while (end > line.Start && s_letters[end - 1].Kind.HasFlag(LetterKind.Space))
            width -= s_letters[--end].Advance;
        s_letters.RemoveRange(end, s_letters.Count - end);
        s_letters.Add(dots);
        return new Line(line.Start, end + 1, width);
    }

    /// <summary>Words that are read from right to left follow each other that way too.</summary>
    private static void TurnBackwards(Span<Letter> line)
    {
        for (var i = 0; i < line.Length; i++)
        {
            if (!line[i].Kind.HasFlag(LetterKind.Backwards))
                continue;
            var end = i + 1;
            for (var j = end; j < line.Length && (line[j].Kind & (LetterKind.Backwards | LetterKind.Space)) != 0; j++)
                end = line[j].Kind.HasFlag(LetterKind.Backwards) ? j + 1 : end;
            var run = line[i..end];
            run.Reverse();
            for (var from = 0; from < run.Length;)
            {
                var to = from + 1;
                while (to < run.Length && run[to].Word == run[from].Word)
                    to++;
                run[from..to].Reverse();
                from = to;
            }
            i = end;
        }
    }

    private void Place(in TextSetting setting)
    {
        var letters = CollectionsMarshal.AsSpan(s_letters);
        Lines = s_lines.Count;
        var backwards = false;
        var colors = new List<SKColor?>(1);
        foreach (var letter in letters)
        {
            backwards |= letter.Kind.HasFlag(LetterKind.Backwards);
            if (!colors.Contains(letter.Color))
                colors.Add(letter.Color);
        }
        for (var i = 0; i < s_lines.Count; i++)
        {
            var line = s_lines[i];
            var own = letters[line.Start..line.End];
            if (backwards)
                TurnBackwards(own);
            var (ascent, descent, capitals) = Extent(own, Fonts.Get(setting.Style.Font), setting.Size);
            var lead = i == 0 ? 0 : (ascent + descent) * (setting.Style.Line - 1);
            s_lines[i] = line with { Baseline = Height + lead + ascent };
            Top = i == 0 ? ascent - capitals : Top;
            Bottom = s_lines[i].Baseline;
            Height += lead + ascent + descent;
            Width = Math.Max(Width, line.Width);
        }
        foreach (var color in setting.Apart ? [null] : colors)
            AddPart(letters, color, setting);
    }

    /// <summary>How far a line reaches up and down from where it stands, and how high its capitals are. An empty one is as high as a plain one.</summary>
    private static (float Ascent, float Descent, float Capitals) Extent(Span<Letter> line, FontFace plain, float size)
    {
        if (line.Length == 0)
            return (plain.Ascent * size, plain.Descent * size, plain.Capitals * size);
        float ascent = 0, descent = 0, capitals = 0;
        foreach (var letter in line)
        {
            ascent = Math.Max(ascent, letter.Face.Ascent * letter.Size);
            descent = Math.Max(descent, letter.Face.Descent * letter.Size);
            capitals = Math.Max(capitals, letter.Face.Capitals * letter.Size);
        }
        return (ascent, descent, capitals);
    }

    private void AddPart(Span<Letter> letters, SKColor? color, in TextSetting setting)
    {
        var any = false;
        foreach (var line in s_lines)
        {
            var x = setting.Align switch { TextAlign.Left => 0, TextAlign.Centre => -line.Width / 2, _ => -line.Width };
            for (var i = line.Start; i < line.End; i++)
            {
                ref readonly var letter = ref letters[i];
                if ((setting.Apart || letter.Color == color) && (letter.Kind & LetterKind.Space) == 0)
                {
                    s_glyphs.Add(letter.Glyph);
                    s_points.Add(new SKPoint(x, line.Baseline + letter.Rise));
                }
                x += letter.Advance;
                var last = i + 1 == line.End;
                if (s_glyphs.Count > 0 && (last || setting.Apart || !ReferenceEquals(letters[i + 1].Face, letter.Face) || letters[i + 1].Size != letter.Size))
                {
                    using var font = letter.Face.MakeFont(letter.Size);
                    s_builder.AddPositionedRun(CollectionsMarshal.AsSpan(s_glyphs), font, CollectionsMarshal.AsSpan(s_points));
                    s_glyphs.Clear();
                    s_points.Clear();
                    any = true;
                }
                if (any && setting.Apart)
                {
                    Finish(letter.Color, new SKRect(x - letter.Advance, line.Baseline - (letter.Face.Capitals * letter.Size), x, line.Baseline));
                    any = false;
                }
            }
        }
        if (any)
            Finish(color, SKRect.Empty);

        void Finish(SKColor? own, SKRect box)
        {
            if (s_builder.Build() is { } blob)
                _parts.Add(new TextPart(own, blob, box));
        }
    }

    private readonly record struct Line(int Start, int End, float Width)
    {
        public float Baseline { get; init; }
    }
}
