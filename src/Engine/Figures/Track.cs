using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>
/// A value over time, written as "time value" pairs apart by commas. On its way to each it starts and ends softly,
/// or goes at one speed where the pair is followed by "even".
/// </summary>
internal sealed class Track
{
    private readonly float[] _times;
    private readonly float[] _values;
    private readonly bool[] _even;

    public Track(string text, Func<string, float>? read = null)
    {
        var keys = Keys(text);
        _times = [.. keys.Select(k => Number(k[0]))];
        _values = [.. keys.Select(k => (read ?? Number)(k[1]))];
        _even = [.. keys.Select(k => k.Length > 2 && k[2] == "even")];
    }

    public static string[][] Keys(string text) =>
        [.. text.Split(',', StringSplitOptions.TrimEntries).Select(k => k.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public float At(float time)
    {
        var next = 0;
        while (next < _times.Length && _times[next] <= time)
            next++;
        if (next == 0)
            return _values[0];
        if (next == _times.Length)
            return _values[^1];
        var t = (time - _times[next - 1]) / (_times[next] - _times[next - 1]);
        if (!_even[next])
            t = t * t * (3 - (2 * t));
        return _values[next - 1] + ((_values[next] - _values[next - 1]) * t);
    }
}
