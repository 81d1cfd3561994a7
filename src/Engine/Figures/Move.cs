using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>One thing that a figure can do: values of its bones and variants of its parts over time.</summary>
internal sealed class Move
{
    private readonly List<(int Index, float[] Times, float[] Values)> _tracks = [];
    private readonly List<(int Part, float[] Times, string[] Variants)> _changes = [];

    public Move(string name, MoveFile file, FigureRig rig)
    {
        (Name, Seconds) = (name, Math.Max(file.Seconds, 0.01f));
        foreach (var (target, text) in file.Tracks)
        {
            var keys = text.Split(',', StringSplitOptions.TrimEntries).Select(k => k.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToArray();
            var times = keys.Select(k => Number(k[0])).ToArray();
            var dot = target.IndexOf('.');
            if (dot < 0)
            {
                _changes.Add((rig.PartIndex(target), times, [.. keys.Select(k => k[1])]));
                continue;
            }
            var bone = rig.BoneIndex(target[..dot]);
            var channel = Enum.Parse<Channel>(target[(dot + 1)..], ignoreCase: true);
            var rest = rig.Rest(bone, channel);
            _tracks.Add(((bone * Pose.Channels) + (int)channel, times, [.. keys.Select(k => Value(k[1], channel, rest))]));
        }
    }

    public string Name { get; }

    public float Seconds { get; }

    public void Apply(float time, Pose pose)
    {
        foreach (var (index, times, values) in _tracks)
            pose.Values[index] = Between(times, values, time);
        foreach (var (part, times, variants) in _changes)
        {
            var last = Array.FindLastIndex(times, t => t <= time);
            if (last >= 0 && part >= 0)
                pose.Shown[part] = variants[last];
        }
    }

    private static float Between(float[] times, float[] values, float time)
    {
        var next = 0;
        while (next < times.Length && times[next] <= time)
            next++;
        if (next == 0)
            return values[0];
        if (next == times.Length)
            return values[^1];
        var t = (time - times[next - 1]) / (times[next] - times[next - 1]);
        return values[next - 1] + ((values[next] - values[next - 1]) * t * t * (3 - (2 * t)));
    }

    private static float Value(string text, Channel channel, float rest)
    {
        if (channel is Channel.Sx or Channel.Sy)
            return Number(text) - 1;
        return text.StartsWith('=') ? Number(text[1..]) - rest : Number(text);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
