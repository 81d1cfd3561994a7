using System.Buffers.Binary;
using System.Numerics;

namespace Quillfen;

/// <summary>
/// Baked motion: where each point of a mesh is in each sample. Files in assets/animations with the ending pc2 hold it: a head of 32 bytes, with the number
/// of points at 16 and that of samples at 28, then x, y and z of every point, sample after sample; all little-endian.
/// </summary>
public sealed record PC2Animation(int vertexCount, int sampleCount, Vector3[] vertices)
{
    const int HEAD = 32;
    const int POINT = 12;

    static readonly Dictionary<string, PC2Animation?> storedPC2Animations = [];

    static PC2Animation() => AssetFiles.Changed += storedPC2Animations.Clear;

    /// <summary>The clip of this name, read once for all who play it. Null, which is logged, where there is none or it is damaged.</summary>
    public static PC2Animation? Get(string name)
    {
        if (storedPC2Animations.TryGetValue(name, out var known))
            return known;
        var data = AssetFiles.ReadBytes($"animations/{name}.pc2");
        var clip = data == null ? null : ParsePC2(data);
        if (clip == null)
            Log.Error($"{name}.pc2 is missing or damaged.");
        return storedPC2Animations[name] = clip;
    }

    /// <summary>Null unless the file holds as much as its head says.</summary>
    public static PC2Animation? ParsePC2(ReadOnlySpan<byte> data)
    {
        if (data.Length < HEAD)
            return null;
        var points = BinaryPrimitives.ReadInt32LittleEndian(data[16..]);
        var samples = BinaryPrimitives.ReadInt32LittleEndian(data[28..]);
        if (points < 1 || samples < 1 || (long)points * samples > (data.Length - HEAD) / POINT)
            return null;
        var vertices = new Vector3[points * samples];
        for (var i = 0; i < vertices.Length; i++)
        {
            var point = data.Slice(HEAD + i * POINT, POINT);
            vertices[i] = new(BinaryPrimitives.ReadSingleLittleEndian(point), BinaryPrimitives.ReadSingleLittleEndian(point[4..]),
                BinaryPrimitives.ReadSingleLittleEndian(point[8..]));
        }
        return new(points, samples, vertices);
    }

    /// <summary>A point between two samples; the last one leads back to the first.</summary>
    public Vector3 At(int point, double frame)
    {
        var sample = (int)(Math.Floor(frame) % sampleCount);
        var next = (sample + 1) % sampleCount;
        return Vector3.Lerp(vertices[sample * vertexCount + point], vertices[next * vertexCount + point], (float)(frame - Math.Floor(frame)));
    }
}
