using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>The raw wave of a layer, without the harsh overtones that a digital saw or square would fold back.</summary>
internal struct Oscillator
{
    private readonly Wave _wave;
    private readonly float _bendRatio;
    private readonly float[] _string = [];
    private readonly float _softness;
    private readonly float _tuning;
    private Noise _noise;
    private float _phase;
    private float _bendPhase;
    private int _stringAt;
    private float _tuned;
    private float _fed;
    private float _last;

    public Oscillator(Layer layer, float frequency, int rate, int seed)
    {
        _wave = layer.Wave;
        _bendRatio = layer.BendRatio;
        _noise = new Noise(seed);
        if (_wave == Wave.Pluck)
        {
            // The loop is as long as one swing; a filter adds the fraction of a sample that keeps the string in tune.
            _softness = 0.5f * (1 - layer.Bright);
            var length = rate / frequency - _softness;
            _string = new float[(int)(length - 0.2f)];
            var fraction = length - _string.Length;
            _tuning = (1 - fraction) / (1 + fraction);
            Pluck(ref _noise, _string, layer.Bright);
        }
    }

    /// <summary>The next samples; <paramref name="step"/> is the part of a swing that each of them takes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Fill(Span<float> samples, float step, float bend)
    {
        switch (_wave)
        {
            case Wave.Noise:
                foreach (ref var sample in samples)
                    sample = _noise.Next();
                break;
            case Wave.Pluck:
                FillFromString(samples);
                break;
            case Wave.Saw:
                foreach (ref var sample in samples)
                    sample = 2 * Swing(ref _phase, step) - 1 - Rounding(_phase, step);
                break;
            case Wave.Square:
                foreach (ref var sample in samples)
                {
                    var other = Swing(ref _phase, step) >= 0.5f ? _phase - 0.5f : _phase + 0.5f;
                    sample = (_phase < 0.5f ? 1 : -1) + Rounding(_phase, step) - Rounding(other, step);
                }
                break;
            case Wave.Triangle:
                foreach (ref var sample in samples)
                    sample = 1 - 4 * Math.Abs(Swing(ref _phase, step) - 0.5f);
                break;
            case Wave.Sine when bend == 0:
                foreach (ref var sample in samples)
                    sample = ExactMath.Sine(Swing(ref _phase, step));
                break;
            case Wave.Sine:
                foreach (ref var sample in samples)
                    sample = ExactMath.Sine(Swing(ref _phase, step) + bend * ExactMath.Sine(Swing(ref _bendPhase, step * _bendRatio)));
                break;
        }
    }

    private static float Swing(ref float phase, float step)
    {
        phase += step;
        return phase -= MathF.Floor(phase);
    }

    /// <summary>Rounds the jump of a wave over the samples beside it.</summary>
    private static float Rounding(float phase, float step)
    {
        if (phase < step)
        {
            var x = phase / step - 1;
            return -x * x;
        }
        if (phase > 1 - step)
        {
            var x = (phase - 1) / step + 1;
            return x * x;
        }
        return 0;
    }

    /// <summary>
    /// Lets go of a string that was pulled near its end. The same shape for every note keeps them equally loud; some noise is the finger.
    /// </summary>
    private static void Pluck(ref Noise noise, float[] line, float bright)
    {
        const float Finger = 0.3f;
        var place = 0.35f - 0.25f * bright;
        var smooth = 0f;
        var sum = 0f;
        for (var i = -line.Length; i < line.Length; i++)
        {
            var pulled = (i + line.Length) % line.Length < line.Length * place ? 1 - place : -place;
            smooth += (pulled + Finger * bright * noise.Next() - smooth) * (0.15f + 0.85f * bright);
            if (i >= 0)
                sum += line[i] = smooth;
        }
        foreach (ref var sample in line.AsSpan())
            sample -= sum / line.Length;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FillFromString(Span<float> samples)
    {
        foreach (ref var sample in samples)
        {
            sample = _string[_stringAt];
            var soft = sample + (_last - sample) * _softness;
            _last = sample;
            _tuned = _tuning * (soft - _tuned) + _fed;
            _fed = soft;
            _string[_stringAt] = _tuned * 0.998f;
            _stringAt = _stringAt + 1 == _string.Length ? 0 : _stringAt + 1;
        }
    }
}
