namespace Bandwagon.Engine;

/// <summary>
/// Something that plays one clip at a time. Volume, pitch, loop and pause may change while it plays and never click, so a fade is
/// just a volume that is set every frame. For the game thread only.
/// </summary>
public sealed class SoundSource(AudioMixer mixer)
{
    private Voice? _voice;
    private AudioClip? _clip;
    private float _volume = 1;
    private float _pitch = 1;
    private bool _loop;

    /// <summary>What <see cref="Play"/> plays. Another clip ends the one that is heard.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip != value)
                Stop();
            _clip = value;
        }
    }

    /// <summary>The way through the mixer, from the next <see cref="Play"/> on.</summary>
    public AudioBus Bus { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            if (Own is not { } voice)
                return;
            voice.Volume = _volume;
            PrepareIfHeard();
        }
    }

    /// <summary>Speed and with it pitch: 2 is an octave up.</summary>
    public float Pitch
    {
        get => _pitch;
        set
        {
            _pitch = Math.Clamp(value, 0.05f, 16);
            if (Own is { } voice)
                voice.Pitch = _pitch;
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (Own is { } voice)
                voice.Loop = value;
        }
    }

    /// <summary>From <see cref="Play"/> until the end of the clip or <see cref="Stop"/>.</summary>
    public bool IsPlaying => Own is not null;

    private Voice? Own => _voice is { Active: true, Stopping: false } && _voice.Owner == this ? _voice : null;

    /// <summary>Plays the clip from its start.</summary>
    public void Play()
    {
        if (_clip == null || mixer.Start(this, _clip) is not { } voice)
            return;
        Stop();
        _voice = voice;
        PrepareIfHeard();
    }

    public void Stop()
    {
        if (Own is { } voice)
            voice.Stopping = true;
        _voice = null;
    }

    private void PrepareIfHeard()
    {
        if (mixer.IsHeard && _volume > 0)
            _clip?.Prepare();
    }
}
