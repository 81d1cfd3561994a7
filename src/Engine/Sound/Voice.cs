namespace Bandwagon.Engine;

/// <summary>
/// One sound being mixed. The game fills in a resting voice and sets <see cref="Active"/> last; from then on it only changes the
/// wishes below, and the mixing thread clears <see cref="Active"/> when the sound is over. So neither ever waits for the other.
/// </summary>
internal sealed class Voice
{
    public volatile bool Active;
    public volatile bool Stopping;
    public volatile bool Paused;
    public volatile bool Loop;
    public volatile float Volume;
    public volatile float Pitch;

    /// <summary>Share of its volume that it has for good.</summary>
    public float Strength = 1;

    private AudioClip _clip = null!;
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
        Bus = bus;
        Order = order;
        _position = 0;
        _gain = 0;
        _begun = Stopping = Paused = false;
        Active = true;
    }

    /// <summary>Adds this sound to a chunk. Changes of volume are spread over some chunks, so that none of them clicks.</summary>
    public void Mix(Span<float> chunk, int rate, float busGain)
    {
        const float LargestChange = 0.25f;
        var target = Stopping || Paused ? 0 : Level * Strength * busGain;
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
        else if (!Paused)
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
        _clip.Read(before, samples, Loop);
        var position = _position;
        for (var i = 0; i < chunk.Length && (Loop || position < _clip.Frames); i += 2)
        {
            var frame = (int)position;
            var part = (float)(position - frame);
            var near = samples.Slice((frame - before - 1) * 2, 8);
            if (part == 0)
            {
                chunk[i] += near[2] * gain * Scale;
                chunk[i + 1] += near[3] * gain * Scale;
            }
            else
            {
                chunk[i] += Curve(near[0], near[2], near[4], near[6], part) * gain * Scale;
                chunk[i + 1] += Curve(near[1], near[3], near[5], near[7], part) * gain * Scale;
            }
            position += step;
            gain += gainStep;
        }
        MoveTo(position);
    }

    /// <summary>The smooth curve through four samples, between the middle two.</summary>
    private static float Curve(float a, float b, float c, float d, float t)
    {
        var slopeB = (c - a) * 0.5f;
        var slopeC = (d - b) * 0.5f;
        var rise = b - c;
        return ((((2 * rise) + slopeB + slopeC) * t - (3 * rise) - (2 * slopeB) - slopeC) * t + slopeB) * t + b;
    }
}
