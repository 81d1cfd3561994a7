using System.Text;

namespace Bandwagon.Engine;

/// <summary>Turns text into letters: which font, which glyph, how wide. Only words of scripts that join or stack their letters are shaped.</summary>
internal static class Speller
{
    /// <summary>The unit of a number is so much smaller than its figures and stands a little apart, so that nobody reads 40Oc as 400c.</summary>
    private const float UnitSize = 0.74f;

    private const float UnitGap = 0.11f;

    /// <summary>Units become no smaller than that by themselves.</summary>
    private const float SmallestUnit = 13;

    /// <summary>Scripts whose letters change with their neighbours, marks and joiners: from, to, from, to ..</summary>
    private static readonly int[] s_shaped =
    [
        0x300, 0x36F, 0x483, 0x489, 0x590, 0x10FF, 0x1780, 0x18AF, 0x1900, 0x1CFF, 0x1DC0, 0x1DFF, 0x200C, 0x200F, 0x20D0, 0x20FF,
        0xA800, 0xABFF, 0xFB1D, 0xFDFF, 0xFE00, 0xFE0F, 0xFE20, 0xFE2F, 0xFE70, 0xFEFF, 0x10A00, 0x11FFF, 0x1E800, 0x1EFFF, 0x1F000, 0x1FAFF,
    ];

    private static readonly int[] s_backwards = [0x590, 0x8FF, 0xFB1D, 0xFDFF, 0xFE70, 0xFEFC, 0x10800, 0x10FFF, 0x1E800, 0x1EFFF];

    /// <summary>Ideographs and the like, behind which a line may end anywhere.</summary>
    private static readonly int[] s_ideographs = [0x2E80, 0xA4CF, 0xAC00, 0xD7A3, 0xF900, 0xFAFF, 0xFF00, 0xFF60, 0x20000, 0x3FFFF];

    /// <summary>Appends the letters of a stretch of text; the pattern letter gives its face, size and colour.</summary>
    public static void Append(List<Letter> letters, string text, in Letter pattern, float spacing)
    {
        for (var at = 0; at < text.Length;)
        {
            var end = text.AsSpan(at).IndexOfAny(' ', '\n');
            end = end < 0 ? text.Length : at + end;
            var word = text.AsSpan(at, end - at);
            if (NeedsShaping(word))
                AppendShaped(letters, word, pattern);
            else
                AppendPlain(letters, word, pattern, spacing);
            if (end < text.Length)
            {
                var glyph = pattern.Face.Glyph(' ');
                letters.Add(text[end] == '\n'
                    ? pattern with { Glyph = glyph, Kind = LetterKind.LineFeed, Word = letters.Count }
                    : pattern with
                    {
                        Glyph = glyph,
                        Advance = (pattern.Face.Advance(glyph) * pattern.Size) + spacing,
                        Kind = LetterKind.Space | LetterKind.MayBreak,
                        Word = letters.Count,
                    });
            }
            at = end + 1;
        }
    }

    private static void AppendPlain(List<Letter> letters, ReadOnlySpan<char> word, in Letter pattern, float spacing)
    {
        var number = letters.Count;
        var last = default(Rune);
        var unitSize = Math.Min(pattern.Size, Math.Max(pattern.Size * UnitSize, SmallestUnit));
        int at = 0, unitEnd = 0;
        foreach (var rune in word.EnumerateRunes())
        {
            if (Rune.IsDigit(last) && UnitLength(word[at..]) is > 0 and var length && !IsCode(word))
            {
                unitEnd = at + length;
                letters[^1] = letters[^1] with { Advance = letters[^1].Advance + (pattern.Size * UnitGap) };
            }
            var size = at < unitEnd ? unitSize : pattern.Size;
            at += rune.Utf16SequenceLength;
            if (Rune.IsControl(rune))
                continue;
            if (Rune.IsDigit(rune) && last.Value is ('-' or '/'))
                letters[^1] = letters[^1] with { Kind = LetterKind.None }; // A date stays together.
            last = rune;
            var face = pattern.Face;
            var glyph = face.Glyph(rune.Value);
            if (glyph == 0)
            {
                face = Fonts.For(rune.Value, face);
                glyph = face.Glyph(rune.Value);
            }
            letters.Add(pattern with
            {
                Face = face,
                Size = size,
                Glyph = glyph,
                Advance = (face.Advance(glyph) * size) + spacing,
                Kind = rune.Value is '-' or '/' || IsIn(s_ideographs, rune.Value) ? LetterKind.MayBreak : LetterKind.None,
                Word = number,
            });
        }
    }

    /// <summary>How many letters at the start of this are the unit of the number before them; 0 if they are something else.</summary>
    private static int UnitLength(ReadOnlySpan<char> text)
    {
        var length = 0;
        while (length < text.Length && char.IsAsciiLetter(text[length]))
            length++;
        return length > 0 && Text.Units.GetAlternateLookup<ReadOnlySpan<char>>().Contains(text[..length]) ? length : 0;
    }

    /// <summary>With digits on both sides of a letter it is no amount: "35C7" is part of somebody's number.</summary>
    private static bool IsCode(ReadOnlySpan<char> word)
    {
        var digit = word.IndexOfAnyInRange('0', '9');
        var letter = digit < 0 ? -1 : word[digit..].IndexOfAnyInRange('A', 'z');
        return letter >= 0 && word[(digit + letter)..].IndexOfAnyInRange('0', '9') >= 0;
    }

    private static void AppendShaped(List<Letter> letters, ReadOnlySpan<char> typed, in Letter pattern)
    {
        // Letter and accent become one character where there is one: fonts rather have that.
        var clean = new StringBuilder();
        foreach (var rune in typed.EnumerateRunes())
            clean.Append(rune.ToString());
        var word = clean.ToString().Normalize().AsSpan();
        var number = letters.Count;
        var from = 0;
        var at = 0;
        var face = pattern.Face;
        foreach (var rune in word.EnumerateRunes())
        {
            // Marks and joiners stay with the letter before them.
            var own = at > from && (Rune.GetUnicodeCategory(rune) is System.Globalization.UnicodeCategory.NonSpacingMark
                or System.Globalization.UnicodeCategory.Format) ? face : Fonts.For(rune.Value, pattern.Face);
            if (!ReferenceEquals(own, face))
            {
                AppendRun(letters, word[from..at].ToString(), face, pattern, number);
                (from, face) = (at, own);
            }
            at += rune.Utf16SequenceLength;
        }
        AppendRun(letters, word[from..].ToString(), face, pattern, number);
    }

    private static void AppendRun(List<Letter> letters, string run, FontFace face, in Letter pattern, int number)
    {
        if (run == "")
            return;
        var kind = IsIn(s_backwards, Rune.GetRuneAt(run, 0).Value) ? LetterKind.Backwards : LetterKind.None;
        var glyphs = face.Shape(run, out var width);
        for (var i = 0; i < glyphs.Length; i++)
        {
            var next = i + 1 < glyphs.Length ? glyphs[i + 1].At.X : width;
            letters.Add(pattern with
            {
                Face = face,
                Glyph = glyphs[i].Glyph,
                Advance = (next - glyphs[i].At.X) * pattern.Size,
                Rise = glyphs[i].At.Y * pattern.Size,
                Kind = kind,
                Word = number,
            });
        }
    }

    private static bool NeedsShaping(ReadOnlySpan<char> word)
    {
        if (word.IndexOfAnyExceptInRange('\0', '\u02FF') < 0)
            return false;
        foreach (var rune in word.EnumerateRunes())
        {
            if (IsIn(s_shaped, rune.Value))
                return true;
        }
        return false;
    }

    private static bool IsIn(int[] ranges, int character)
    {
        for (var i = 0; i < ranges.Length && ranges[i] <= character; i += 2)
        {
            if (character <= ranges[i + 1])
                return true;
        }
        return false;
    }
}
