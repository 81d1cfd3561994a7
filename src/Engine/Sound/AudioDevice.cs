using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Bandwagon.Engine;

/// <summary>
/// Brings a mixer to the loudspeakers. Where there is none, the game plays silently and this is logged;
/// <see cref="Advance"/>, called every frame, then lets the sounds end in their time.
/// </summary>
public sealed unsafe class AudioDevice : IDisposable
{
    private readonly AudioMixer _mixer;
    private GCHandle _handle;
    private SDL_AudioStream* _stream;
    private bool _paused;

    public AudioDevice(AudioMixer mixer)
    {
        _mixer = mixer;
        _handle = GCHandle.Alloc(mixer);
        Open();
    }

    public bool IsOpen => _stream != null;

    /// <summary>Silences the loudspeakers, for a hidden window. Sounds that play go on in time, unheard.</summary>
    public bool Paused
    {
        get => _paused;
        set
        {
            if (_paused == value)
                return;
            _paused = value;
            // A device that is only paused goes on asking for silence, fifty times a second.
            if (value)
                Close();
            else
                Open();
        }
    }

    /// <summary>To be called every frame: stands in for the loudspeakers while none listens.</summary>
    public void Advance(double seconds)
    {
        if (_stream == null)
            _mixer.Advance(seconds);
    }

    public void Dispose()
    {
        if (!_handle.IsAllocated)
            return;
        Close();
        _handle.Free();
    }

    private void Open()
    {
        if (!SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Warning("No sound: " + SDL3.SDL_GetError());
            return;
        }
        var format = new SDL_AudioSpec { format = SDL3.SDL_AUDIO_F32, channels = 2, freq = AudioMixer.Rate };
        _stream = SDL3.SDL_OpenAudioDeviceStream(SDL3.SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(_handle));
        if (_stream == null)
        {
            Log.Warning("No sound: " + SDL3.SDL_GetError());
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return;
        }
        _mixer.IsHeard = true;
        SDL3.SDL_ResumeAudioStreamDevice(_stream);
    }

    private void Close()
    {
        if (_stream == null)
            return;
        _mixer.IsHeard = false;
        SDL3.SDL_DestroyAudioStream(_stream);
        SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _stream = null;
    }

    /// <summary>Called by the device's own thread. Static, because a collected delegate would take the program down.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(IntPtr mixer, SDL_AudioStream* stream, int needed, int total)
    {
        const int Samples = 1024;
        var buffer = stackalloc float[Samples];
        var target = (AudioMixer)GCHandle.FromIntPtr(mixer).Target!;
        for (var left = needed / sizeof(float); left > 0; left -= Samples)
        {
            var count = Math.Min(left, Samples);
            target.Mix(new Span<float>(buffer, count));
            SDL3.SDL_PutAudioStreamData(stream, (IntPtr)buffer, count * sizeof(float));
        }
    }
}
