namespace Bandwagon.Engine;

/// <summary>What one state of an <see cref="Animator"/> moves.</summary>
public sealed class AnimationClip
{
    internal AnimationClip(string name) => Name = name;

    public string Name { get; }

    /// <summary>Length of one round.</summary>
    public float Seconds { get; internal set; }

    public bool Loops { get; internal set; }

    internal List<AnimationTrack> Tracks { get; } = [];

    /// <summary>A clip by file and state, as in "shopIcon/Fidget"; null if there is none.</summary>
    public static AnimationClip? Find(string path)
    {
        var slash = path.IndexOf('/');
        return slash < 0 ? null : AnimationFile.Get(path[..slash])?.Find(path[(slash + 1)..])?.Clip;
    }
}

/// <summary>One property of one object, "" being the animator's own, with its values over time.</summary>
internal sealed record AnimationTrack(string Target, string Property, List<AnimationKey> Keys);

/// <summary>The curve leads to this key from the one before it. Numbers stand in the vector's first places, names in the text.</summary>
internal sealed record AnimationKey(float Time, Vector4 Value, string Text, Curve Curve);

internal sealed record AnimationState(AnimationClip Clip)
{
    public List<AnimationExit> Exits { get; } = [];
}

/// <summary>A way to another state: open while all conditions hold, or at the clip's end if there are none.</summary>
internal sealed record AnimationExit(string To, List<AnimationCondition> Conditions);

internal sealed record AnimationCondition(string Name, string Sign, int Value);
