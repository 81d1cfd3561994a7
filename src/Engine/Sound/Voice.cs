using System.Runtime.InteropServices;

namespace Bandwagon.Engine;

/// <summary>
/// One sound being mixed. The game fills in a resting voice and sets <see cref="Active"/> last; from then on it only changes the
/// wishes below, and the mixing thread clears <see cref="Active"/> when the sound is over. So neither ever waits for the other.
/// </summary>
internal sealed class Voice
{
    /// <summary>Frames that are read at once of a clip in a file: each look into it costs more than to mix what it brings.</summary>
    private const int AheadFrames = 4096;

    public volatile bool Active;
    public volatile bool Stopping;
    public volatile bool Loop;
    public volatile float Volume;
    public volatile float Pitch;

    /// <summary>Share of its volume that it has for good.</summary>
    public float Strength = 1;

    private AudioClip _clip = null!;
    private short[]? _ahead;
    private int _aheadFrom;
    private double _position;
    private float _gain;
    private bool _begun;

    public SoundSource? Owner { get; private set; }

    public AudioBus Bus { get; private set; }

    public long Order { get; private set; }

    public AudioClip Clip => _clip;

    public void Start(SoundSource owner, AudioClip clip, AudioBus bus, long order)
    {
        Owner = owner;
        _clip = clip;
        _ahead = clip.IsLong ? _ahead ?? new short[AheadFrames * 2] : null;
        _aheadFrom = int.MaxValue;
        Bus = bus;
        Order = order;
        _position = 0;
        _gain = 0;
        _begun = Stopping = false;
        Active = true;
    }

    /// <summary>Adds this sound to a chunk. Changes of volume are spread over some chunks, so that none of them clicks.</summary>
    public void Mix(Span<float> chunk, int rate, float busGain)
    {
        const float LargestChange = 0.25f;
        var target = Stopping ? 0 : Level * Strength * busGain;
        if (target == 0 && _gain == 0)
        {
            Skip(chunk.Length / 2, rate);
            return;
        }
        if (!_clip.IsReady)
            return;
        var from = _begun ? _gain : target;
        _gain = from + Math.Clamp(target - from, -LargestChange, LargestChange);
        _begun = true;
        Add(chunk, StepAt(rate), from, (_gain - from) / (chunk.Length / 2));
    }

    /// <summary>Lets time pass unheard.</summary>
    public void Skip(int frames, int rate)
    {
        _begun = true;
        if (Stopping)
            Active = false;
        else
            MoveTo(_position + frames * StepAt(rate));
    }

    /// <summary>Music is heard by its power: so two themes that fade into each other are together as loud as one.</summary>
    private float Level => Bus == AudioBus.Music ? MathF.Sin(Volume * MathF.PI / 2) : Volume;

    private double StepAt(int rate) => Pitch * _clip.Rate / rate;

    private void MoveTo(double position)
    {
        if (position < _clip.Frames)
            _position = position;
        else if (Loop && _clip.Frames > 0)
            _position = position % _clip.Frames;
        else
            Active = false;
    }

    private void Add(Span<float> chunk, double step, float gain, float gainStep)
    {
        const float Scale = 1f / 32768;

        // From one frame before the first to two behind the last, for the curve between them.
        var before = (int)_position - 1;
        var count = (int)(_position + (chunk.Length / 2 * step)) - before + 3;
        Span<short> samples = stackalloc short[count * 2];
        if (_ahead is null || count > AheadFrames)
            _clip.Read(before, samples, Loop);
        else
            ReadAhead(before, samples);
        // Left and right are worked out at once.
        Span<Vector2> frames = stackalloc Vector2[count];
        for (var i = 0; i < frames.Length; i++)
            frames[i] = new Vector2(samples[i * 2], samples[(i * 2) + 1]);
        var output = MemoryMarshal.Cast<float, Vector2>(chunk);
        var end = Loop ? double.PositiveInfinity : _clip.Frames;
        var position = _position;
        for (var i = 0; i < output.Length && position < end; i++)
        {
            var frame = (int)position;
            var part = (float)(position - frame);
            var near = frames.Slice(frame - before - 1, 4);
            output[i] += (part == 0 ? near[1] : Curve(near[0], near[1], near[2], near[3], part)) * (gain * Scale);
            position += step;
            gain += gainStep;
        }
        MoveTo(position);
    }

    private void ReadAhead(int from, Span<short> target)
    {
        if (from < _aheadFrom || from + (target.Length / 2) > _aheadFrom + AheadFrames)
        {
            _clip.Read(from, _ahead, Loop);
            _aheadFrom = from;
        }
        _ahead.AsSpan((from - _aheadFrom) * 2, target.Length).CopyTo(target);
    }

    /// <summary>The smooth curve through four samples, between the middle two.</summary>
    private static Vector2 Curve(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t)
    {
        var slopeB = (c - a) * 0.5f;
        var slopeC = (d - b) * 0.5f;
        var rise = b - c;
        return ((((2 * rise) + slopeB + slopeC) * t - (3 * rise) - (2 * slopeB) - slopeC) * t + slopeB) * t + b;
    }
}
