/*
 * Turns the text of a score into a flat list of notes in absolute seconds. Sections walks the form
 * and LinesOf settles what each section inherits; ReadLine then cuts a player's line into bars and
 * signs, and Add makes notes of each sign once its end is known. Positions are counted in beats
 * from the start of the piece until Seconds applies swing and tempo. The notes gather in one list
 * that is not cleared, so a reader is good for a single Read. They come out by section and player,
 * not sorted by time.
 */
using System.Text.RegularExpressions;

namespace Bandwagon.Engine;

/// <summary>A note that is due, in seconds.</summary>
internal readonly record struct DueNote(Instrument Instrument, float Key, double At, float Held, float Volume, float Pan);

/// <summary>
/// Turns a written score into notes with their times. The signs of a bar share it evenly: a key ("Bb4"), a step of the chord ("1"),
/// the whole chord or a stroke ("x", "X" loud, "o" soft), a roll ("r"), "-" holds and "." rests. After a note "!" accents it,
/// "'" and "," change its octave.
/// </summary>
internal sealed partial class ScoreReader(Score score, Func<string, Instrument> findInstrument)
{
    private const string ChordLine = "chords";
    private const string LikeLine = "like";
    private const int DrumKey = 60;
    private readonly List<DueNote> _notes = [];

    /// <summary>Seconds.</summary>
    public static double Length(Score score) =>
        new ScoreReader(score, _ => new()).Sections().Sum(s => s.Chords.Length) * score.Beats * 60.0 / score.Tempo;

    public List<DueNote> Read()
    {
        var bar = 0;
        foreach (var (name, chords) in Sections())
        {
            foreach (var (playerName, line) in LinesOf(name))
            {
                if (playerName != ChordLine)
                    ReadLine($"section {name}, {playerName}", playerName, line, chords, bar);
            }
            bar += chords.Length;
        }
        return _notes;
    }

    /// <summary>The sections in the order of the form, each with its chords: one row a bar.</summary>
    private IEnumerable<(string Name, Chord[][] Chords)> Sections()
    {
        foreach (var name in score.Form.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!LinesOf(name).TryGetValue(ChordLine, out var chords))
                throw new FormatException($"the form asks for section \"{name}\", which has no chords");
            yield return (name, [.. chords.Split('|').Select(bar =>
                bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(chord => new Chord(chord)).ToArray())]);
        }
    }

    /// <summary>The lines of a section, over those of the one that it is like. An empty one lets a player rest.</summary>
    private Dictionary<string, string> LinesOf(string name, int depth = 0)
    {
        // An unknown name gives no lines, so Sections reports it as a section without chords.
        if (!score.Sections.TryGetValue(name, out var own))
            return [];
        if (!own.TryGetValue(LikeLine, out var other))
            return own;
        // A chain without a repeat has at most as many links as there are sections, so reaching
        // that depth proves a circle. A lone section that is like itself throws at depth 1.
        if (depth == score.Sections.Count)
            throw new FormatException($"section \"{name}\" is like itself");
        // Copied because LinesOf may hand out the score's own dictionary, which the merge would
        // otherwise change.
        var lines = new Dictionary<string, string>(LinesOf(other, depth + 1));
        foreach (var (player, line) in own)
            lines[player] = line;
        // Empty lines go only after the merge, since they must first replace the inherited ones.
        return lines.Where(line => line.Key != LikeLine && line.Value != "").ToDictionary();
    }

    private void ReadLine(string place, string playerName, string line, Chord[][] chords, int firstBar)
    {
        if (!score.Players.TryGetValue(playerName, out var player))
            throw new FormatException($"{place}: there is no such player");
        var bars = line.Split('|');
        // A shorter line repeats: 2 bars over 8 bars of chords are played four times, while 3 over
        // 8 are refused.
        if (chords.Length % bars.Length != 0)
            throw new FormatException($"{place}: {bars.Length} bars do not fit {chords.Length}");

        var instrument = findInstrument(player.Play);
        var from = Chord.KeyOf(player.From);
        var octave = player.From[^1];
        (string Sign, Chord Chord, double Beat)? begun = null;
        for (var bar = 0; bar < chords.Length; bar++)
        {
            var signs = Signs(bars[bar % bars.Length], $"{place}, bar {bar % bars.Length + 1}");
            for (var i = 0; i < signs.Length; i++)
            {
                // A hold leaves the begun note open, even across a bar line. Over 4 beats, "C4 - .
                // -" sounds from beat 0 to beat 2.
                if (signs[i] == "-")
                    continue;
                var part = (double)i / signs.Length;
                var beat = (firstBar + bar + part) * score.Beats;
                End(beat);
                if (signs[i] == ".")
                    continue;
                var sign = signs[i];
                if (sign[0] is >= 'A' and <= 'G')
                    sign = WithOctave(sign, ref octave);
                // The chord is the one under the note's beginning: with two chords and four signs,
                // signs 0 and 1 take the first, 2 and 3 the second.
                begun = (sign, chords[bar][(int)(part * chords[bar].Length)], beat);
            }
        }
        End((firstBar + chords.Length) * score.Beats);

        void End(double beat)
        {
            if (begun is { } note)
                Add(instrument, player, from, note.Sign, note.Chord, Seconds(note.Beat), Seconds(beat));
            begun = null;
        }
    }

    private string[] Signs(string bar, string place)
    {
        const int Finest = 24;
        var signs = Sign().Matches(bar).Select(m => m.Value).ToArray();
        // The pattern skips what it doesn't know, so a difference in length betrays a stray
        // character.
        if (string.Concat(signs).Length != bar.Count(c => c != ' '))
            throw new FormatException($"{place}: \"{bar.Trim()}\" holds an unknown sign");
        // With 4 beats the count must divide 96: 3, 8 or 16 signs pass, 5 or 7 do not.
        if (signs.Length == 0 || score.Beats * Finest % signs.Length != 0)
            throw new FormatException($"{place}: {signs.Length} signs do not share a bar evenly");
        return signs;
    }

    /// <summary>A note that names no octave stays in that of the one before.</summary>
    private static string WithOctave(string sign, ref char octave)
    {
        // The octave belongs behind a sharp or flat but before the marks: "Bb!" after octave 4
        // becomes "Bb4!".
        var at = sign.Length > 1 && sign[1] is '#' or 'b' ? 2 : 1;
        if (at == sign.Length || !char.IsDigit(sign[at]))
            return sign.Insert(at, octave.ToString());
        octave = sign[at];
        return sign;
    }

    private double Seconds(double beat)
    {
        var whole = Math.Floor(beat);
        var part = beat - whole;
        // Whole beats stay put and only the inside of a beat is stretched: with a swing of 0.66,
        // 0.5 moves to 0.66 and 0.25 to 0.33.
        var swung = part < 0.5 ? part * 2 * score.Swing : score.Swing + (part - 0.5) * 2 * (1 - score.Swing);
        return (whole + swung) * 60 / score.Tempo;
    }

    private void Add(Instrument instrument, Player player, int from, string sign, Chord chord, double begin, double end)
    {
        var held = (float)(end - begin) * instrument.Gate;
        // The soft stroke is tested first, so "o!" stays at 0.45, and "X!" is not raised twice.
        var volume = player.Volume * (sign[0] == 'o' ? 0.45f : sign[0] == 'X' || sign.Contains('!') ? 1.3f : 1);
        var shift = 12 * (sign.Count(c => c == '\'') - sign.Count(c => c == ','));
        if (sign[0] == 'r')
        {
            Roll(instrument, player, begin, end);
        }
        else if (sign[0] is 'x' or 'X' or 'o')
        {
            // Each key of a chord starts one strum later than the last but is held equally long,
            // so it also ends later.
            var delay = 0f;
            foreach (var key in instrument.IsDrum ? [DrumKey] : chord.Grip(from))
            {
                _notes.Add(new(instrument, key + shift, begin + delay, held, volume, player.Pan));
                delay += instrument.Strum;
            }
        }
        else
        {
            var key = char.IsDigit(sign[0]) ? chord.Step(sign[0] - '0', from) : Chord.KeyOf(sign.TrimEnd('!', '\'', ','));
            _notes.Add(new(instrument, key + shift, begin, held, volume, player.Pan));
        }
    }

    /// <summary>Quick strokes that swell towards the end.</summary>
    private void Roll(Instrument instrument, Player player, double begin, double end)
    {
        // About 18 strokes a second: half a second gives 9, and a very short roll still gets 2.
        var strokes = Math.Max(2, (int)Math.Round((end - begin) * 18));
        for (var i = 0; i < strokes; i++)
        {
            var part = (float)i / strokes;
            _notes.Add(new(instrument, DrumKey, begin + (end - begin) * part, 0.1f, player.Volume * (0.35f + 0.45f * part), player.Pan));
        }
    }

    /// <summary>
    /// A digit right after a key is its octave, so "C4" is one sign but "C 4" is a key and a chord
    /// step. Holds and rests take no marks.
    /// </summary>
    [GeneratedRegex("(?:[A-G][#b]?[0-9]?|[1-9xXor])[!',]*|[-.]")]
    private static partial Regex Sign();
}
