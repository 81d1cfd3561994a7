namespace Bandwagon.Engine;

/// <summary>One letter of a text that is being laid out. Letters of one word have the same word number.</summary>
internal readonly record struct Letter(FontFace Face, float Size, SKColor? Color, ushort Glyph, float Advance, float Rise, LetterKind Kind, int Word);

[Flags]
internal enum LetterKind
{
    None = 0,
    Space = 1,
    LineFeed = 2,

    /// <summary>A line may end behind it.</summary>
    MayBreak = 4,

    /// <summary>Belongs to a word that is read from right to left.</summary>
    Backwards = 8,
}
