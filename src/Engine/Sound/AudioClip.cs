namespace Bandwagon.Engine;

/// <summary>
/// A sound in memory: stereo, 16 bits. A clip from a sound file knows its length at once and is rendered on a worker
/// when it is first needed, so music that nobody hears costs neither time nor memory.
/// </summary>
public sealed class AudioClip
{
    /// <summary>Seconds.</summary>
    private const float Long = 10;

    private readonly Lazy<Task<short[]>> _rendering;
    private short[]? _samples;

    public AudioClip(string name, int rate, short[] samples)
        : this(name, rate, samples.Length / 2, () => samples)
    {
        _samples = samples;
    }

    internal AudioClip(string name, int rate, int frames, Func<short[]> render)
    {
        Name = name;
        Rate = rate;
        Frames = frames;
        _rendering = new(() => Task.Run(() => Render(render)));
    }

    public string Name { get; }

    /// <summary>Frames a second; a frame is one sample for the left and one for the right.</summary>
    public int Rate { get; }

    public int Frames { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>Semitones by which each playing may differ, so that a sound heard a hundred times stays fresh.</summary>
    public float Variation { get; init; }

    /// <summary>Left and right in turn. Waits for the rendering.</summary>
    public ReadOnlySpan<short> Samples => _rendering.Value.GetAwaiter().GetResult();

    /// <summary>The samples, or null while they are not rendered: the device must never wait.</summary>
    internal short[]? Ready => Volatile.Read(ref _samples);

    /// <summary>Starts the rendering, unless that was done already. A sound played meanwhile begins as soon as it is there.</summary>
    public void Prepare() => _ = _rendering.Value;

    private short[] Render(Func<short[]> render)
    {
        short[] samples;
        try
        {
            samples = render();
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Sound \"{Name}\" stays silent");
            samples = new short[Frames * 2];
        }
        Volatile.Write(ref _samples, samples);
        // What a piece of music was made of is many times as large as itself, and the game makes so little garbage that it would lie there for hours.
        if (Length > Long)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        return samples;
    }
}
