/*
 * Cuts interleaved stereo into blocks of a tenth of a second, filters and squares each into a
 * power, and returns the root of the mean power of the louder blocks.
 */
using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>How loud a sound seems: its mean level, lows counted less and highs more, without its quiet stretches.</summary>
public static class Loudness
{
    private const float Blocks = 0.1f;

    public static float Measure(ReadOnlySpan<float> sound, int rate)
    {
        var powers = Powers(sound, rate);
        // Power, not amplitude: 0.03 lies about 15 dB below the loudest block. An empty sound
        // measures 0.
        var quiet = powers.DefaultIfEmpty(0).Max() * 0.03f;
        return MathF.Sqrt(powers.Where(p => p >= quiet).DefaultIfEmpty(0).Average());
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static List<float> Powers(ReadOnlySpan<float> sound, int rate)
    {
        var powers = new List<float>();
        var length = (int)(Blocks * rate);
        var block = new float[length];
        var highs = new float[length];
        Span<(StateFilter Rumble, StateFilter Highs)> ears = [(new(Filter.High), new(Filter.High)), (new(Filter.High), new(Filter.High))];
        foreach (ref var ear in ears)
        {
            ear.Rumble.Tune(60f / rate, 0.7f);
            ear.Highs.Tune(1700f / rate, 0.7f);
        }
        for (var begin = 0; begin < sound.Length; begin += length * 2)
        {
            var sum = 0f;
            for (var side = 0; side < 2; side++)
            {
                for (var i = 0; i < length; i++)
                    block[i] = begin + i * 2 < sound.Length ? sound[begin + i * 2 + side] : 0;
                ears[side].Rumble.Apply(block);
                // The copy keeps the block for the sum, where highs far above the edge count about
                // 1.58-fold.
                block.CopyTo(highs, 0);
                ears[side].Highs.Apply(highs);
                for (var i = 0; i < length; i++)
                    sum += (block[i] + 0.58f * highs[i]) * (block[i] + 0.58f * highs[i]);
            }
            // Both sides are added, not averaged.
            powers.Add(sum / length);
        }
        return powers;
    }
}
