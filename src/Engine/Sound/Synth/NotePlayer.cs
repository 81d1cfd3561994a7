using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>Renders single notes of an instrument.</summary>
internal static class NotePlayer
{
    // Pitch, loudness and filter move in steps this short; between them loudness goes in a straight line.
    private const int StepFrames = 32;

    /// <summary>A key held for some seconds, on one channel, as long as it takes to fade but no longer than wanted. It is the beginning of the room given.</summary>
    public static ReadOnlySpan<float> Play(Instrument instrument, float key, float held, float longest, int rate, int seed, Span<float> room)
    {
        var seconds = 0f;
        foreach (var layer in instrument.Layers)
            seconds = Math.Max(seconds, layer.Delay + Duration(layer, held));
        var sound = room[..((int)(Math.Min(seconds, longest) * rate) + 1)];
        sound.Clear();
        foreach (var layer in instrument.Layers)
            Add(layer, ExactMath.Frequency(key), held, sound, rate, seed++);
        return sound;
    }

    private static float Duration(Layer layer, float held) =>
        layer.Sustain > 0 ? held + layer.Release : layer.Attack + layer.Decay;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Add(Layer layer, float noteFrequency, float held, Span<float> sound, int rate, int seed)
    {
        var frequency = layer.Hertz > 0 ? layer.Hertz : noteFrequency * layer.Ratio;
        var oscillator = new Oscillator(layer, frequency, rate, seed);
        var filter = new StateFilter(layer.Filter);
        var begin = (int)(layer.Delay * rate);
        var end = Math.Min(sound.Length, begin + (int)(Duration(layer, held) * rate));
        Span<float> samples = stackalloc float[StepFrames];
        var loudness = 0f;
        for (var at = begin; at < end; at += StepFrames)
        {
            var time = (float)(at - begin) / rate;
            var next = Loudness(layer, held, time + (float)StepFrames / rate);
            var step = Math.Min(0.45f, frequency * ExactMath.Power2(Bend(layer, time) / 12) / rate);
            var bend = layer.Bend * next;
            if (layer.Filter != Filter.None)
                filter.Tune((layer.Cutoff + layer.Track * noteFrequency) * (1 - layer.Follow * (1 - next)) / rate, layer.Resonance);
            var level = loudness * layer.Level;
            var change = (next - loudness) * layer.Level / StepFrames;
            var piece = samples[..Math.Min(StepFrames, end - at)];
            oscillator.Fill(piece, step, bend);
            filter.Apply(piece);
            for (var i = 0; i < piece.Length; i++)
            {
                sound[at + i] += piece[i] * level;
                level += change;
            }
            loudness = next;
        }
    }

    /// <summary>Semitones away from the written pitch.</summary>
    private static float Bend(Layer layer, float time)
    {
        var bend = layer.Slide != 0 ? layer.Slide * ExactMath.Power2(-5 * time / layer.SlideTime) : 0;
        var swinging = time - layer.VibratoDelay;
        if (layer.Vibrato != 0 && swinging > 0)
            bend += layer.Vibrato * Math.Min(1, swinging * 4) * ExactMath.Sine(swinging * layer.VibratoRate);
        return bend;
    }

    /// <summary>Up in a line, down to the sustain as things ring out, and to exactly nothing at the end.</summary>
    private static float Loudness(Layer layer, float held, float time)
    {
        const float Fall = -7;
        if (layer.Sustain == 0)
        {
            if (time < layer.Attack)
                return time / layer.Attack;
            var gone = (time - layer.Attack) / layer.Decay;
            return gone < 1 ? ExactMath.Power2(Fall * gone) * (1 - gone) : 0;
        }
        var kept = time < layer.Attack
            ? time / layer.Attack
            : layer.Sustain + (1 - layer.Sustain) * ExactMath.Power2(Fall * (time - layer.Attack) / layer.Decay);
        if (time <= held)
            return kept;
        var released = (time - held) / layer.Release;
        return released < 1 ? kept * ExactMath.Power2(Fall / 2 * released) * (1 - released) : 0;
    }
}
