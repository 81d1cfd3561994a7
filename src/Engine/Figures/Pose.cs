namespace Bandwagon.Engine;

/// <summary>What a move can change on a bone. All are 0 at rest; scales are what is added to 1.</summary>
internal enum Channel
{
    X,
    Y,
    Angle,
    Bend,
    Sx,
    Sy,
}

/// <summary>How far a figure is from its rest pose, and which variants its moves show.</summary>
internal sealed class Pose(int bones, int parts)
{
    public const int Channels = 6;

    public float[] Values { get; } = new float[bones * Channels];

    public string?[] Shown { get; } = new string?[parts];

    public ref float this[int bone, Channel channel] => ref Values[(bone * Channels) + (int)channel];

    public void Clear()
    {
        Array.Clear(Values);
        Array.Clear(Shown);
    }

    public void CopyFrom(Pose other) => other.Values.CopyTo(Values, 0);

    /// <summary>Goes back towards another pose: 1 is all the way.</summary>
    public void Blend(Pose other, float share)
    {
        for (var i = 0; i < Values.Length; i++)
            Values[i] += (other.Values[i] - Values[i]) * share;
    }
}
