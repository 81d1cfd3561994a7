namespace Quillfen;

/// <summary>
/// Plays the sounds of the config "audio" by name, and the four themes: all run side by side from the end of start-up on, and cross-fades decide which
/// one is heard. Without a window nothing sounds, but everything plays and ends in its time.
/// </summary>
public sealed partial class AudioManager : ManagerSingleton<AudioManager>
{
    public const float VOLUME_MUTE = AudioMixer.Silence;
    public const float VOLUME_UNMUTE = 0;

    const string MUSIC_VOLUME = "MusicVolume";
    const string EFFECTS_VOLUME = "EffectsVolume";
    const float FADE_TIME = 1;

    static readonly string[] s_themes = ["theme_conservative", "theme_liberal", "theme_idle_1", "theme_idle_2"];

    // Outlives restarts, so that no sound is made twice.
    static Task<SoundLibrary>? s_library;

    readonly AudioMixer m_mixer = new();
    readonly SoundSource[] m_musicSources;
    readonly Dictionary<string, AudioClipConfig> m_audioClipConfigsByName = [];
    readonly Dictionary<string, AudioClip> m_audioClipsByName = [];
    readonly List<SoundSource> m_activeSources = [];
    readonly Queue<SoundSource> m_freeSources = [];
    AudioDevice? m_device;

    static AudioManager() => AssetFiles.Changed += () => s_library = null;

    public AudioManager()
    {
        m_musicSources = [.. s_themes.Select(_ => new SoundSource(m_mixer) { Bus = AudioBus.Music, Loop = true, Volume = 0 })];
        idleMusicSource1.Volume = 1;
        titleMusicSource = new SoundSource(m_mixer) { Bus = AudioBus.Music, Loop = true };
    }

    public AudioMixer mixer => m_mixer;
    public SoundSource conservativeMusicSource => m_musicSources[0];
    public SoundSource liberalMusicSource => m_musicSources[1];
    public SoundSource idleMusicSource1 => m_musicSources[2];
    public SoundSource idleMusicSource2 => m_musicSources[3];
    public SoundSource titleMusicSource { get; }

    /// <summary>Begins to read the sounds on a worker, while the game starts.</summary>
    public static void Prepare() => s_library ??= MainThread.Work(() =>
    {
        var library = new SoundLibrary();
        foreach (var theme in s_themes)
            library.Get(theme);
        return library;
    });

    protected override void SetUp()
    {
        Prepare();
        var library = s_library!.Result; // read long since, unless content has just changed
        for (var i = 0; i < s_themes.Length; i++)
            m_musicSources[i].Clip = library.Get(s_themes[i]);
        if (ConfigManager.instance.GetConfig<AudioConfig>("config", "audio") is { } config)
            config.clips.ForEach(clip => Register(clip, library));
        else
            Log.Error("unable to load audio config.");
        if (Desktop.HasWindow)
            m_device = new AudioDevice(m_mixer);
        MuteBGM(UserGameSettingsManager.instance.muteBGM);
        MuteSFX(UserGameSettingsManager.instance.muteSFX);
        Selectable.Used += OnControlUsed;
        Selectable.Refused += OnControlRefused;
    }

    /// <summary>Renders all sounds of the config on workers, so that none is late when it is first heard.</summary>
    public void PrepareSounds()
    {
        foreach (var clip in m_audioClipsByName.Values)
            clip.Prepare();
    }

    /// <summary>Plays a sound of the config. One that loops is only ended by <see cref="ReleaseSource"/>.</summary>
    public void Play(string clipName, bool loop = false)
    {
        if (GetAudioClipConfig(clipName) is not { } config)
        {
            Log.Warning(clipName + " is not a registered audio clip.");
            return;
        }
        if (GetAudioClip(clipName) is not { } clip)
            return;
        var source = GetSource();
        source.Bus = GetAudioMixerGroup(config.type);
        source.Clip = clip;
        source.Volume = config.volume;
        source.Loop = loop;
        source.Play();
    }

    public AudioClipConfig? GetAudioClipConfig(string clipName) => Find(m_audioClipConfigsByName, clipName);

    public AudioClip? GetAudioClip(string clipName) => Find(m_audioClipsByName, clipName);

    /// <summary>One that rests, or a new one.</summary>
    public SoundSource GetSource()
    {
        if (!m_freeSources.TryDequeue(out var source))
            source = new SoundSource(m_mixer);
        m_activeSources.Add(source);
        return source;
    }

    public void ReleaseSource(SoundSource source)
    {
        source.Stop();
        if (m_activeSources.Remove(source))
            m_freeSources.Enqueue(source);
    }

    /// <summary>The way through the mixer. What is neither music nor effect can't be muted.</summary>
    public AudioBus GetAudioMixerGroup(AudioType type)
    {
        if (type == AudioType.BGM)
            return AudioBus.Music;
        if (type == AudioType.SFX)
            return AudioBus.Effects;
        Log.Warning($"{type} is not a supported audio mixer group.");
        return AudioBus.Master;
    }

    public void MuteBGM(bool mute) => m_mixer.SetFloat(MUSIC_VOLUME, mute ? VOLUME_MUTE : VOLUME_UNMUTE);

    public void MuteSFX(bool mute) => m_mixer.SetFloat(EFFECTS_VOLUME, mute ? VOLUME_MUTE : VOLUME_UNMUTE);

    /// <summary>The band of the title screen. It plays until the game's own themes begin.</summary>
    public void PlayTitleMusic()
    {
        titleMusicSource.Clip = new SoundLibrary().Get("theme_title"); // from a library of its own, so that no memory is kept for it
        titleMusicSource.Volume = 1;
        titleMusicSource.Play();
    }

    /// <summary>
    /// The tune of a sponsor's film, to be played when its time comes. All else is mute meanwhile, so it has a way of its own through the mixer. Null for
    /// who wants to hear no music, or no sounds.
    /// </summary>
    public SoundSource? GetJingle(string name)
    {
        if (UserGameSettingsManager.instance.muteBGM || UserGameSettingsManager.instance.muteSFX)
            return null;
        var clip = new SoundLibrary().Get(name); // from a library of its own, so that no memory is kept for it
        if (Desktop.HasWindow)
            clip.Prepare();
        return new SoundSource(m_mixer) { Clip = clip, Bus = AudioBus.Master };
    }

    /// <summary>Starts the themes, each as loud as it has been faded meanwhile.</summary>
    public void TurnOnExistingAudioSources()
    {
        Array.ForEach(m_musicSources, source => source.Play());
        Tween.Value(this, titleMusicSource.Volume, 0, FADE_TIME, v => titleMusicSource.Volume = v).OnDone(() => titleMusicSource.Clip = null);
    }

    public void FadeConservativeMusic(float volume) => Fade(0, volume);

    public void FadeLiberalMusic(float volume) => Fade(1, volume);

    public void FadeIdleMusic1(float volume) => Fade(2, volume);

    public void FadeIdleMusic2(float volume) => Fade(3, volume);

    public void FadeAllIdle(float volume)
    {
        FadeIdleMusic1(volume);
        FadeIdleMusic2(volume);
    }

    public void PlayConservativeMusic() => FadeTo(0);

    public void PlayLiberalMusic() => FadeTo(1);

    /// <summary>One of the two idle themes, by chance.</summary>
    public void PlayIdleMusic() => FadeTo(2 + Random.Shared.Next(2));

    /// <summary>The theme of the candidate's side.</summary>
    public void PlayTapMusic()
    {
        switch (CandidateManager.instance.GetAlignment())
        {
            case "conservative":
                PlayConservativeMusic();
                break;
            case "liberal":
                PlayLiberalMusic();
                break;
            default:
                PlayIdleMusic();
                break;
        }
    }

    protected override void Update()
    {
        if (m_device != null)
            m_device.Advance(GameTime.RealDelta);
        else
            m_mixer.Advance(GameTime.RealDelta);
        for (var i = 0; i < m_activeSources.Count;)
        {
            if (m_activeSources[i].IsPlaying)
                i++;
            else
                ReleaseSource(m_activeSources[i]);
        }
    }

    protected override void OnPause(bool paused)
    {
        if (m_device != null)
            m_device.Paused = paused;
    }

    protected override void OnDestroy()
    {
        Selectable.Used -= OnControlUsed;
        Selectable.Refused -= OnControlRefused;
        m_device?.Dispose();
    }

    static string PathOf(string clip) => $"sounds/{clip}.json";

    /// <summary>It hears of a switch before that turns.</summary>
    void OnControlUsed(Selectable control) => Play(control switch
    {
        Tab => "tab",
        Toggle toggle => toggle.IsOn ? "switch_off" : "switch_on",
        _ => "click",
    });

    void OnControlRefused(Selectable control) => Play("error");

    void Register(AudioClipConfig config, SoundLibrary library)
    {
        m_audioClipConfigsByName[config.name] = config;
        if (AssetFiles.Exists(PathOf(config.clip)))
            m_audioClipsByName[config.name] = library.Get(config.clip);
        else
            Log.Warning($"Unable to load audio clip resource \"{config.clip}\".");
    }

    T? Find<T>(Dictionary<string, T> registry, string clipName) where T : class
    {
        if (initialized)
            return registry.GetValueOrDefault(clipName);
        Log.Warning("AudioManager is not initialized yet.");
        return null;
    }

    void FadeTo(int heard)
    {
        for (var i = 0; i < m_musicSources.Length; i++)
            Fade(i, i == heard ? 1 : 0);
    }

    void Fade(int theme, float volume)
    {
        var source = m_musicSources[theme];
        Tween.Value(this, source.Volume, volume, FADE_TIME, v => source.Volume = v, kind: s_themes[theme]);
    }
}
