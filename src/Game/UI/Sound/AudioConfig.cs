namespace Quillfen;

public enum AudioType
{
    None = 0,
    BGM = 1,
    SFX = 2,
}

/// <summary>The sounds by name.</summary>
public sealed class AudioConfig
{
    public List<AudioClipConfig> clips = [];
}

public sealed class AudioClipConfig
{
    public string name = "";
    public string clip = "";
    public AudioType type;
    public float volume = 1;
}
