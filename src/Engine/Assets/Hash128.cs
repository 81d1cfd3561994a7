using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;

namespace Bandwagon.Engine;

/// <summary>The 128-bit mark of a content's version, written as 32 hexadecimal digits.</summary>
public readonly record struct Hash128(UInt128 Value)
{
    public static Hash128 Of(ReadOnlySpan<byte> content) => new(BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content)));

    public static Hash128 Of(Stream content) => new(BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content)));

    /// <summary>Shorter texts are read as if they began with zeros. Anything but hexadecimal digits gives the hash of the text.</summary>
    public static Hash128 Parse(string text) =>
        UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)
            ? new Hash128(value) : Of(System.Text.Encoding.UTF8.GetBytes(text));

    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);
}
