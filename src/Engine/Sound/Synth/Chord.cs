using System.Text.RegularExpressions;

namespace Bandwagon.Engine;

/// <summary>The keys of a chord like "Bb7", counted in semitones from C.</summary>
internal sealed partial class Chord
{
    private static readonly Dictionary<string, int[]> s_kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["dim"] = [0, 3, 6, 9],
        ["sus"] = [0, 5, 7],
        ["aug"] = [0, 4, 8],
    };

    private readonly int _root;
    private readonly int[] _tones;

    public Chord(string name)
    {
        var match = Shape().Match(name);
        if (!match.Success || !s_kinds.TryGetValue(match.Groups[2].Value, out var tones))
            throw new FormatException($"there is no chord \"{name}\"");
        _root = ToneOf(match.Groups[1].Value);
        _tones = tones;
    }

    /// <summary>Semitones from C of a tone like "F#".</summary>
    public static int ToneOf(string name) =>
        "C D EF G A B".IndexOf(name[0]) + (name.Length < 2 ? 0 : name[1] == '#' ? 1 : -1);

    /// <summary>The key of a note like "Bb4".</summary>
    public static int KeyOf(string note) =>
        Note().IsMatch(note) ? ToneOf(note[..^1]) + 12 * (note[^1] - '0' + 1) : throw new FormatException($"there is no key \"{note}\"");

    /// <summary>The n-th tone counted from the root, which is the first one at or above a key.</summary>
    public int Step(int number, int from) =>
        Above(_root, from) + _tones[(number - 1) % _tones.Length] + 12 * ((number - 1) / _tones.Length);

    /// <summary>All tones within the octave above a key, so that neighbouring chords lie close together.</summary>
    public IEnumerable<int> Grip(int from) => _tones.Select(tone => Above(_root + tone, from)).Order();

    private static int Above(int tone, int from) => from + ((tone - from) % 12 + 12) % 12;

    [GeneratedRegex("^([A-G][#b]?)(.*)$")]
    private static partial Regex Shape();

    [GeneratedRegex("^[A-G][#b]?[0-9]$")]
    private static partial Regex Note();
}
