using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Bandwagon.Engine;

/// <summary>
/// A sound: stereo, 16 bits. A clip from a sound file knows its length at once and is rendered on a worker when it is first needed, so music that
/// nobody hears costs no time. Music doesn't stay in memory: it is played from a file that goes with the program.
/// </summary>
public sealed class AudioClip
{
    private const int FrameBytes = 2 * sizeof(short);

    /// <summary>Seconds.</summary>
    private const float Long = 10;

    private readonly Lazy<Task> _rendering;
    private short[]? _samples;
    private SafeFileHandle? _file;

    public AudioClip(string name, int rate, short[] samples)
        : this(name, rate, samples.Length / 2, samples.CopyTo)
    {
        _samples = samples;
    }

    internal AudioClip(string name, int rate, int frames, Renderer render)
    {
        Name = name;
        Rate = rate;
        Frames = frames;
        _rendering = new(() => _samples is null ? Task.Run(() => Render(render)) : Task.CompletedTask);
    }

    /// <summary>Fills the samples.</summary>
    internal delegate void Renderer(Span<short> samples);

    public string Name { get; }

    /// <summary>Frames a second; a frame is one sample for the left and one for the right.</summary>
    public int Rate { get; }

    public int Frames { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>Semitones by which each playing may differ, so that a sound heard a hundred times stays fresh.</summary>
    public float Variation { get; init; }

    /// <summary>Left and right in turn. Waits for the rendering.</summary>
    public ReadOnlySpan<short> Samples
    {
        get
        {
            _rendering.Value.GetAwaiter().GetResult();
            if (_samples is not null)
                return _samples;
            var all = new short[Frames * 2];
            Read(0, all, loop: false);
            return all;
        }
    }

    /// <summary>It is played from a file.</summary>
    internal bool IsLong => Length > Long;

    /// <summary>It is rendered: the device must never wait.</summary>
    internal bool IsReady => Volatile.Read(ref _samples) is not null || Volatile.Read(ref _file) is not null;

    /// <summary>Starts the rendering, unless that was done already. A sound played meanwhile begins as soon as it is there.</summary>
    public void Prepare() => _ = _rendering.Value;

    /// <summary>Fills the target with the frames from here on. Outside the clip is silence, or in a loop its other end.</summary>
    internal void Read(int from, Span<short> target, bool loop)
    {
        while (target.Length > 0)
        {
            var frame = loop ? ((from % Frames) + Frames) % Frames : from;
            var isInside = frame >= 0 && frame < Frames;
            var count = Math.Min(target.Length / 2, isInside ? Frames - frame : frame < 0 ? -frame : int.MaxValue);
            var part = target[..(count * 2)];
            if (!isInside)
                part.Clear();
            else if (_samples is not null)
                _samples.AsSpan(frame * 2, part.Length).CopyTo(part);
            else
                RandomAccess.Read(_file!, MemoryMarshal.AsBytes(part), (long)frame * FrameBytes);
            target = target[part.Length..];
            from += count;
        }
    }

    private void Render(Renderer render)
    {
        if (IsLong && TryStore(render))
            return;
        var samples = new short[Frames * 2];
        Render(render, samples);
        Volatile.Write(ref _samples, samples);
    }

    private void Render(Renderer render, Span<short> samples)
    {
        try
        {
            render(samples);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Sound \"{Name}\" stays silent");
            samples.Clear();
        }
    }

    /// <summary>False where no file can be written.</summary>
    private bool TryStore(Renderer render)
    {
        try
        {
            var path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
            var file = File.OpenHandle(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None, FileOptions.DeleteOnClose);
            // Here a file can lose its name while it is open, and so it goes even if the program is killed.
            if (!OperatingSystem.IsWindows())
                File.Delete(path);
            using var scratch = new Scratch(Frames); // A float takes as much as the two samples of a frame.
            var samples = MemoryMarshal.Cast<float, short>(scratch.Floats);
            Render(render, samples);
            RandomAccess.Write(file, MemoryMarshal.AsBytes(samples), 0);
            Volatile.Write(ref _file, file);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"Sound \"{Name}\" stays in memory: {e.Message}");
            return false;
        }
    }
}
