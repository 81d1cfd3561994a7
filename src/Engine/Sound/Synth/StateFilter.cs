using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>A filter of two integrators that stays calm while its edge moves.</summary>
internal struct StateFilter(Filter kind)
{
    private float _damping;
    private float _a;
    private float _b;
    private float _c;
    private float _first;
    private float _second;

    /// <summary>Sets the edge as a part of the sample rate, and how much it rings: 0.7 not at all, 10 like a bell.</summary>
    public void Tune(float edge, float resonance)
    {
        edge = Math.Clamp(edge, 0.0003f, 0.45f);
        var width = ExactMath.Sine(edge / 2) / ExactMath.Sine(edge / 2 + 0.25f);
        _damping = 1 / resonance;
        _a = 1 / (1 + width * (width + _damping));
        _b = width * _a;
        _c = width * _b;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Apply(Span<float> samples)
    {
        if (kind == Filter.None)
            return;

        // The output is a mix of the three bands; everything is held in locals, since this loop takes most of the time of a rendering.
        var lowPart = kind == Filter.Low ? 1f : kind == Filter.High ? -1f : 0f;
        var bandPart = kind == Filter.Band ? _damping : kind == Filter.High ? -_damping : 0f;
        var wholePart = kind == Filter.High ? 1f : 0f;
        float a = _a, b = _b, c = _c, first = _first, second = _second;
        foreach (ref var sample in samples)
        {
            var rest = sample - second;
            var band = a * first + b * rest;
            var low = second + b * first + c * rest;
            first = 2 * band - first;
            second = 2 * low - second;
            sample = wholePart * sample + bandPart * band + lowPart * low;
        }
        (_first, _second) = (first, second);
    }
}
