using System.Globalization;

namespace Bandwagon.Drive;

/// <summary>When a program ends: before one of its frames, or before one of the steps in which its files reach the disk.</summary>
public readonly record struct KillMoment(bool IsWriting, int Number)
{
    /// <summary>Reads "frame 12" or "write 7".</summary>
    public static KillMoment Parse(string text) => text.Trim().Split(' ') is [var kind, var number] && kind is "frame" or "write"
        && int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var count)
            ? new(kind == "write", count)
            : throw new ArgumentException($"A moment is written \"frame 12\" or \"write 7\", not \"{text}\".");

    public override string ToString() => $"{(IsWriting ? "write" : "frame")} {Number}";
}
