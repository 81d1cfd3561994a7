namespace Bandwagon.Engine;

/// <summary>
/// Mixes everything that plays. The game thread starts sounds and sets levels; a device (or <see cref="Record"/>) fetches the sum
/// from a thread of its own, without locks and without allocating. When too many sounds play, the quietest and then the oldest gives way.
/// </summary>
public sealed class AudioMixer
{
    public const int Rate = 48000;

    /// <summary>Decibels at and below which a bus is silent.</summary>
    public const float Silence = -80;

    private const int ChunkFrames = 128;
    private const int VoiceLimit = 32;

    /// <summary>Seconds within which a second start of the same sound would only make the first one louder.</summary>
    private const float Blink = 0.05f;

    /// <summary>Seconds after which a sound may be as loud again as the first time.</summary>
    private const float Calm = 0.5f;

    private static readonly string[] s_parameters = ["MasterVolume", "MusicVolume", "EffectsVolume"];

    // Twice the limit: a sound that gives way still needs its voice for a moment, to fade.
    private readonly Voice[] _voices = [.. Enumerable.Range(0, VoiceLimit * 2).Select(_ => new Voice())];
    private readonly float[] _decibels = new float[s_parameters.Length];
    private readonly float[] _gains = [1, 1, 1];
    private readonly float[] _chunk = new float[ChunkFrames * 2];
    private readonly Limiter _limiter = new(ChunkFrames * 2);
    private readonly Random _random = new(1);
    private readonly Dictionary<AudioClip, long> _lastStarts = [];
    private long _time;
    private int _taken = ChunkFrames * 2;
    private long _started;
    private bool _isHeard;

    /// <summary>Whether anybody listens. If not, time passes for the sounds, but none is rendered.</summary>
    public bool IsHeard
    {
        get => _isHeard;
        internal set
        {
            _isHeard = value;
            foreach (var voice in _voices)
            {
                if (value && voice is { Active: true, Volume: > 0 })
                    voice.Clip.Prepare();
            }
        }
    }

    /// <summary>Sounds that play or pause now.</summary>
    public int Playing => _voices.Count(v => v is { Active: true, Stopping: false });

    /// <summary>The newest sound of all that play or pause now.</summary>
    public AudioClip? LastStarted => _voices.Where(v => v is { Active: true, Stopping: false }).MaxBy(v => v.Order)?.Clip;

    /// <summary>Sets "MasterVolume", "MusicVolume" or "EffectsVolume" in decibels: 0 is open, -80 silent.</summary>
    public void SetFloat(string parameter, float decibels)
    {
        var bus = BusOf(parameter);
        _decibels[bus] = decibels;
        Volatile.Write(ref _gains[bus], decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20));
    }

    public float GetFloat(string parameter) => _decibels[BusOf(parameter)];

    /// <summary>Lets time pass without a device: sounds move on and end, and nobody hears them.</summary>
    public void Advance(double seconds)
    {
        var frames = (int)Math.Min(seconds * Rate, int.MaxValue);
        Interlocked.Add(ref _time, frames);
        foreach (var voice in _voices)
        {
            if (voice.Active)
                voice.Skip(frames, Rate);
        }
    }

    /// <summary>Mixes into a buffer instead of a device, left and right in turn, after every sound that plays is rendered.</summary>
    public float[] Record(double seconds)
    {
        foreach (var voice in _voices)
        {
            if (voice.Active)
                _ = voice.Clip.Samples;
        }
        var sound = new float[(int)(seconds * Rate) * 2];
        Mix(sound);
        return sound;
    }

    /// <summary>Fills the buffer with the next stretch of sound. For the one thread that feeds the device.</summary>
    internal void Mix(Span<float> output)
    {
        while (output.Length > 0)
        {
            if (_taken == _chunk.Length)
                MixChunk();
            var count = Math.Min(output.Length, _chunk.Length - _taken);
            _chunk.AsSpan(_taken, count).CopyTo(output);
            _taken += count;
            output = output[count..];
        }
    }

    /// <summary>Null when it would not be heard: it is empty, the same sound has begun just now, or so many others that even the spare voices are taken.</summary>
    internal Voice? Start(SoundSource source, AudioClip clip)
    {
        var strength = source.Loop ? 1 : StrengthNow(clip);
        if (strength == 0 || clip.Frames == 0 || FindVoice() is not { } voice)
            return null;
        if (!source.Loop)
            EndEarlier(clip);
        voice.Strength = strength;
        voice.Volume = source.Volume;
        voice.Loop = source.Loop;
        voice.Pitch = source.Pitch * MathF.Pow(2, clip.Variation * (_random.NextSingle() * 2 - 1) / 12);
        voice.Start(source, clip, source.Bus, _started++);
        return voice;
    }

    /// <summary>What a player does ten times a second sounds ten times, but softer, or it would rattle.</summary>
    private float StrengthNow(AudioClip clip)
    {
        var now = Interlocked.Read(ref _time);
        var rest = _lastStarts.TryGetValue(clip, out var last) ? (float)(now - last) / Rate : Calm;
        if (rest < Blink)
            return 0;
        _lastStarts[clip] = now;
        return MathF.Min(MathF.Sqrt(rest / Calm), 1);
    }

    /// <summary>A fanfare may ring into the next one, but not into the one after that.</summary>
    private void EndEarlier(AudioClip clip)
    {
        const int Most = 2;
        var earlier = _voices.Where(v => v is { Active: true, Stopping: false, Loop: false } && v.Clip == clip).OrderByDescending(v => v.Order);
        foreach (var voice in earlier.Skip(Most - 1))
            voice.Stopping = true;
    }

    private Voice? FindVoice()
    {
        Voice? free = null, weakest = null;
        var playing = 0;
        foreach (var voice in _voices)
        {
            if (!voice.Active)
            {
                free ??= voice;
            }
            else if (!voice.Stopping)
            {
                playing++;
                if (!voice.Loop && (weakest == null || (voice.Volume, voice.Order).CompareTo((weakest.Volume, weakest.Order)) < 0))
                    weakest = voice;
            }
        }
        if (playing >= VoiceLimit && weakest != null)
            weakest.Stopping = true;
        return free;
    }

    private void MixChunk()
    {
        _chunk.AsSpan().Clear();
        var master = Volatile.Read(ref _gains[0]);
        foreach (var voice in _voices)
        {
            if (voice.Active)
                voice.Mix(_chunk, Rate, voice.Bus == AudioBus.Master ? master : master * Volatile.Read(ref _gains[(int)voice.Bus]));
        }
        Interlocked.Add(ref _time, ChunkFrames);
        _limiter.Process(_chunk);
        _taken = 0;
    }

    private static int BusOf(string parameter)
    {
        var bus = Array.IndexOf(s_parameters, parameter);
        return bus >= 0 ? bus : throw new ArgumentException($"The mixer has no parameter \"{parameter}\".", nameof(parameter));
    }
}
