using System.Numerics;

namespace Bandwagon.Engine;

/// <summary>How much a sound whistles: the power of its strongest single tone among the highs, where ears are most easily hurt.</summary>
public static class Shrillness
{
    private const int Window = 4096;
    private const int MostWindows = 300;

    /// <summary>Hertz from which on a lasting tone pierces.</summary>
    private const float Highs = 2000;

    /// <summary>A tone spreads over so many lines of the spectrum to each side.</summary>
    private const int Spread = 2;

    /// <summary>The share of the sound's power that lies in that tone: 1 is nothing but a whistle.</summary>
    public static float Measure(ReadOnlySpan<float> sound, int rate)
    {
        var powers = new double[Window / 2];
        // Of a long piece some parts tell enough.
        var step = Math.Max(Window, sound.Length / MostWindows / 2 * 2);
        for (var begin = 0; begin < sound.Length; begin += step)
            AddPowers(sound[begin..], powers);
        var total = powers.Sum();
        double most = 0;
        for (var line = (int)(Highs * Window / rate); line < powers.Length - Spread; line++)
            most = Math.Max(most, powers.AsSpan(line - Spread, 2 * Spread + 1).ToArray().Sum());
        return total == 0 ? 0 : (float)(most / total);
    }

    /// <summary>Both sides together, from one window that fades in and out. The next one begins at its middle.</summary>
    private static void AddPowers(ReadOnlySpan<float> sound, double[] powers)
    {
        var lines = new Complex[Window];
        for (var i = 0; i < Window && i * 2 + 1 < sound.Length; i++)
            lines[i] = (sound[i * 2] + sound[i * 2 + 1]) * (1 - Math.Cos(Math.Tau * i / Window));
        Transform(lines);
        for (var line = 1; line < powers.Length; line++)
            powers[line] += lines[line].Magnitude * lines[line].Magnitude;
    }

    /// <summary>From samples to their spectrum, in place.</summary>
    private static void Transform(Span<Complex> samples)
    {
        if (samples.Length == 1)
            return;
        var half = samples.Length / 2;
        var (even, odd) = (new Complex[half], new Complex[half]);
        for (var i = 0; i < half; i++)
            (even[i], odd[i]) = (samples[i * 2], samples[i * 2 + 1]);
        Transform(even);
        Transform(odd);
        for (var i = 0; i < half; i++)
        {
            var turned = odd[i] * Complex.FromPolarCoordinates(1, -Math.Tau * i / samples.Length);
            (samples[i], samples[i + half]) = (even[i] + turned, even[i] - turned);
        }
    }
}
