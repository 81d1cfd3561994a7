using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Bandwagon.Engine;

/// <summary>
/// The outlines of the icon package, on their field of 24 x 24. The build writes them into a file, a line each and sorted by name, from which the few
/// that are drawn are picked.
/// </summary>
internal static class Glyphs
{
    private const float Field = 24;

    /// <summary>No line is longer.</summary>
    private const int Longest = 1 << 13;

    private static readonly Lazy<SafeFileHandle> s_file = new(() => File.OpenHandle(Path.Combine(AppContext.BaseDirectory, "assets", "glyphs.txt")));

    /// <summary>The data of a glyph by its name in the package.</summary>
    public static string Find(string name)
    {
        var beginning = Encoding.UTF8.GetBytes(name.ToLowerInvariant() + " ");
        Span<byte> room = stackalloc byte[3 * Longest];
        long from = 0, to = RandomAccess.GetLength(s_file.Value);
        while (to - from > 2 * Longest)
        {
            // The first line that begins behind the middle tells on which side of itself the glyph is.
            var middle = (from + to) / 2;
            var lines = Read(room[..Longest], middle);
            var next = lines.IndexOf((byte)'\n') + 1;
            if (lines.Slice(next, beginning.Length).SequenceCompareTo(beginning) > 0)
                to = middle + next;
            else
                from = middle + next;
        }
        var left = Read(room, from);
        foreach (var line in left.Split((byte)'\n'))
        {
            if (left[line].StartsWith(beginning))
                return Encoding.UTF8.GetString(left[line][beginning.Length..]).TrimEnd();
        }
        throw new InvalidDataException($"there is no glyph \"{name}\"");
    }

    public static void Draw(SKCanvas canvas, string glyph, SKRect box, SKPaint paint)
    {
        using var path = SKPath.ParseSvgPathData(glyph);
        var scale = Math.Min(box.Width, box.Height) / Field;
        path.Transform(new SKMatrix(scale, 0, box.MidX - (scale * Field / 2), 0, scale, box.MidY - (scale * Field / 2), 0, 0, 1));
        canvas.DrawPath(path, paint);
    }

    private static ReadOnlySpan<byte> Read(Span<byte> room, long from) => room[..RandomAccess.Read(s_file.Value, room, from)];
}
