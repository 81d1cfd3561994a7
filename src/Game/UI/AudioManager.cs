/*
 * Accepts audio calls through a singleton; the method bodies are empty.
 */
namespace Quillfen;

public sealed class AudioManager : ManagerSingleton<AudioManager>
{
    public void TurnOnExistingAudioSources()
    {
    }

    public void MuteBGM(bool mute)
    {
    }

    public void MuteSFX(bool mute)
    {
    }
}
