using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>Renders a sound file to samples, the same ones on every machine.</summary>
internal sealed class SoundRenderer
{
    private const int EffectRate = 48000;

    // Music has little above 14 kHz, and at this rate a theme takes a third less time and room.
    private const int MusicRate = 32000;
    private const float Ceiling = 0.9f;

    private readonly SoundRecipe _recipe;
    private readonly List<DueNote> _notes = [];
    private readonly Dictionary<string, Instrument> _shared;
    private Noise _chance = new(7);

    public SoundRenderer(SoundRecipe recipe, Dictionary<string, Instrument> shared)
    {
        _recipe = recipe;
        _shared = shared;
        Rate = recipe.Loop ? MusicRate : EffectRate;
        var seconds = recipe is { Loop: true, Score: { } score } ? ScoreReader.Length(score) : recipe.Length;
        if (seconds is not (> 0 and < 300))
            throw new FormatException($"a length of {seconds} s cannot be");
        Frames = (int)(seconds * Rate);
        foreach (var note in recipe.Notes)
            AddNote(note);
        if (recipe.Score != null)
            _notes.AddRange(new ScoreReader(recipe.Score, FindInstrument).Read());
    }

    public int Rate { get; }

    public int Frames { get; }

    /// <summary>Fills the samples of all frames, left and right in turn.</summary>
    public void Render(Span<short> samples)
    {
        using var scratch = new Scratch((Frames * 3) + 1);
        var sound = scratch.Floats[..(Frames * 2)];
        MixNotes(sound, scratch.Floats[sound.Length..]);
        if (_recipe.Room > 0)
            Room.Fill(sound, _recipe.Room, Rate, _recipe.Loop);
        Finish(sound, samples);
    }

    private void AddNote(SingleNote note)
    {
        var instrument = FindInstrument(note.Play);
        var key = Chord.KeyOf(note.Key);
        for (var i = 0; i < note.Times; i++)
        {
            var at = note.At + note.Over * (i + (i == 0 ? 0 : _chance.Next() * 0.5f)) / note.Times;
            _notes.Add(new(instrument, key + _chance.Next() * note.Spread, at, note.Held, note.Volume, note.Pan));
        }
    }

    private Instrument FindInstrument(string name) =>
        _recipe.Instruments.TryGetValue(name, out var instrument) || _shared.TryGetValue(name, out instrument)
            ? instrument
            : throw new FormatException($"there is no instrument \"{name}\"");

    /// <summary>Equal notes are rendered in a few takes, not each anew: quick, and still not a machine's.</summary>
    private void MixNotes(Span<float> sound, Span<float> room)
    {
        const int Takes = 3;
        var longest = (float)Frames / Rate;
        var takes = _notes.Select((note, i) => (Note: note, Take: i % Takes))
            .GroupBy(n => (n.Note.Instrument, n.Note.Key, n.Note.Instrument.RingsOut ? 0 : MathF.Round(n.Note.Held, 3), n.Take), n => n.Note);
        var seed = 0;
        foreach (var notes in takes)
        {
            var first = notes.First();
            var take = NotePlayer.Play(first.Instrument, first.Key, first.Held, longest, Rate, seed, room);
            foreach (var note in notes)
                Place(take, note, sound);
            seed += 8;
        }
    }

    /// <summary>Adds a note at its time and place. What rings beyond the end of a loop is heard at its beginning.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Place(ReadOnlySpan<float> take, DueNote note, Span<float> sound)
    {
        var volume = note.Volume * note.Instrument.Volume;
        var left = volume * ExactMath.Sine((1 - note.Pan) / 8);
        var right = volume * ExactMath.Sine((1 + note.Pan) / 8);
        var frame = (int)(note.At * Rate);
        foreach (var sample in take)
        {
            if (frame >= Frames)
            {
                if (!_recipe.Loop)
                    return;
                frame -= Frames;
            }
            sound[frame * 2] += sample * left;
            sound[frame * 2 + 1] += sample * right;
            frame++;
        }
    }

    /// <summary>Brings the sound to its loudness, rounds off what would stand out, and ends it softly.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Finish(ReadOnlySpan<float> sound, Span<short> samples)
    {
        var loudness = Loudness.Measure(sound, Rate);
        var gain = loudness > 0 ? ExactMath.FromDecibels(_recipe.Loudness) / loudness : 0;
        var fade = _recipe.Loop ? 0 : Math.Min(Frames, Rate / 50);
        for (var i = 0; i < sound.Length; i++)
        {
            var ending = fade == 0 ? 1 : Math.Min(1, (Frames - 1 - i / 2) / (float)fade);
            samples[i] = (short)MathF.Round(Soften(sound[i] * gain) * ending * 32767);
        }
    }

    /// <summary>Leaves the lower half as it is and bends the rest towards the ceiling, which it never reaches.</summary>
    private static float Soften(float sample)
    {
        const float Knee = 0.5f;
        var over = Math.Abs(sample) - Knee;
        return over <= 0 ? sample : Math.Sign(sample) * (Knee + over / (1 + over / (Ceiling - Knee)));
    }
}
