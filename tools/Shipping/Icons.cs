using System.Buffers.Binary;
using Quillfen;
using SkiaSharp;

namespace Bandwagon.Shipping;

/// <summary>The program's icon in the formats of the systems. Each holds it in several sizes, as PNG.</summary>
public static class Icons
{
    private const int Large = 256;

    /// <summary>On macOS icons have some air around them.</summary>
    private const float MacShare = 0.82f;

    private static readonly int[] s_windowsSizes = [16, 20, 24, 32, 40, 48, 64, 128, 256];

    private static readonly (string Type, int Size)[] s_macSizes =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)];

    public static void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, "bandwagon.png"), Paint(Large));
        File.WriteAllBytes(Path.Combine(folder, "bandwagon.ico"), MakeIco());
        File.WriteAllBytes(Path.Combine(folder, "bandwagon.icns"), MakeIcns());
    }

    private static byte[] Paint(int size, float share = 1)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        var icon = (int)(size * share);
        surface.Canvas.Translate((size - icon) / 2f, (size - icon) / 2f);
        WindowIcon.Draw(surface.Canvas, icon);
        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>A header, an entry for each size that says where it lies, and the pictures.</summary>
    private static byte[] MakeIco()
    {
        const int HeaderLength = 6, EntryLength = 16;
        var pictures = s_windowsSizes.Select(size => Paint(size)).ToArray();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        Put(0, 1, (short)pictures.Length);
        var position = HeaderLength + (EntryLength * pictures.Length);
        foreach (var (size, picture) in s_windowsSizes.Zip(pictures))
        {
            Put((short)((byte)size * 0x101), 0, 1, 32); // Width and height are a byte each, so 256 is written as 0.
            writer.Write(picture.Length);
            writer.Write(position);
            position += picture.Length;
        }
        foreach (var picture in pictures)
            writer.Write(picture);
        return file.ToArray();

        void Put(params short[] values) => Array.ForEach(values, writer.Write);
    }

    /// <summary>Blocks of a type, their whole length and a picture, within one of the same kind.</summary>
    private static byte[] MakeIcns() => MakeBlock("icns", [.. s_macSizes.SelectMany(one => MakeBlock(one.Type, Paint(one.Size, MacShare)))]);

    private static byte[] MakeBlock(string type, byte[] content)
    {
        var length = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length + 8);
        return [.. type.Select(letter => (byte)letter), .. length, .. content];
    }
}
