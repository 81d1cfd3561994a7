namespace Bandwagon.Engine;

/// <summary>One thing that a figure can do: values of its bones and variants of its parts over time.</summary>
internal sealed class Move
{
    private readonly List<(int Index, Track Track)> _tracks = [];
    private readonly List<(int Part, float[] Times, string[] Variants)> _changes = [];

    public Move(string name, MoveFile file, FigureRig rig)
    {
        (Name, Seconds, Frames) = (name, Math.Max(file.Seconds, 0.01f), file.Frames);
        foreach (var (target, text) in file.Tracks)
        {
            var dot = target.IndexOf('.');
            if (dot < 0)
            {
                var keys = Track.Keys(text);
                _changes.Add((rig.PartIndex(target), [.. keys.Select(k => Track.Number(k[0]))], [.. keys.Select(k => k[1])]));
                continue;
            }
            var bone = rig.BoneIndex(target[..dot]);
            var channel = Enum.Parse<Channel>(target[(dot + 1)..], ignoreCase: true);
            var rest = rig.Rest(bone, channel);
            _tracks.Add(((bone * Pose.Channels) + (int)channel, new Track(text, value => Value(value, channel, rest))));
        }
    }

    public string Name { get; }

    public float Seconds { get; }

    public int Frames { get; }

    /// <summary>It changes nothing: boxes and houses are figures too.</summary>
    public bool IsStill => _tracks.Count == 0 && _changes.Count == 0;

    public void Apply(float time, Pose pose)
    {
        foreach (var (index, track) in _tracks)
            pose.Values[index] = track.At(time);
        foreach (var (part, times, variants) in _changes)
        {
            var last = Array.FindLastIndex(times, t => t <= time);
            if (last >= 0 && part >= 0)
                pose.Shown[part] = variants[last];
        }
    }

    private static float Value(string text, Channel channel, float rest)
    {
        if (channel is Channel.Sx or Channel.Sy)
            return Track.Number(text) - 1;
        return text.StartsWith('=') ? Track.Number(text[1..]) - rest : Track.Number(text);
    }
}
