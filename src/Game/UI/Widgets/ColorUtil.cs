using System.Globalization;

namespace Quillfen;

/// <summary>Colours as content and saves write them: six digits, without a sign before them.</summary>
public static class ColorUtil
{
    /// <summary>How much shows through is left out.</summary>
    public static string ColorToHex(SKColor color) => $"{color.Red:X2}{color.Green:X2}{color.Blue:X2}";

    public static SKColor HexToColor(string hex) => new(0xFF000000 | uint.Parse(hex.AsSpan(0, 6), NumberStyles.HexNumber, CultureInfo.InvariantCulture));
}
