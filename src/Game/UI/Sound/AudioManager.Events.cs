namespace Quillfen;

/// <summary>
/// A live event may bring a band of its own. While "reef" is played, a sound called "elected_reef" takes the place of "elected"; "theme_reef" is heard
/// beside the candidate, whatever the side, and "theme_reef_idle" everywhere else.
/// </summary>
public sealed partial class AudioManager
{
    /// <summary>Hands the stage to the band of an event, or with "" back to the campaign's.</summary>
    public void ChangeBand(string eventName)
    {
        if (!initialized)
            return;
        var band = new SoundLibrary(); // Gone with the event.
        for (var i = 0; i < m_musicSources.Length; i++)
        {
            var isQuiet = m_musicSources[i] == idleMusicSource1 || m_musicSources[i] == idleMusicSource2;
            Change(m_musicSources[i], FindOwn(band, "theme", isQuiet ? eventName + "_idle" : eventName) ?? s_library!.Result.Get(s_themes[i]));
        }
        foreach (var (name, config) in m_audioClipConfigsByName.Where(sound => m_audioClipsByName.ContainsKey(sound.Key)))
            m_audioClipsByName[name] = FindOwn(band, config.clip, eventName) ?? s_library!.Result.Get(config.clip);
        if (!Desktop.HasWindow)
            return;
        PrepareSounds();
        Array.ForEach(m_musicSources, source => source.Clip?.Prepare());
    }

    static AudioClip? FindOwn(SoundLibrary band, string clip, string eventName) =>
        AssetFiles.Exists(PathOf($"{clip}_{eventName}")) ? band.Get($"{clip}_{eventName}") : null;

    /// <summary>It goes on playing, as loud as it is.</summary>
    static void Change(SoundSource source, AudioClip clip)
    {
        if (source.Clip == clip)
            return;
        source.Clip = clip;
        source.Play();
    }
}
