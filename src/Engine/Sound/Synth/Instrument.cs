namespace Bandwagon.Engine;

internal enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,
    Noise,
    Pluck,
}

internal enum Filter
{
    None,
    Low,
    Band,
    High,
}

/// <summary>An instrument of a sound file: layers that sound together for each note.</summary>
internal sealed class Instrument
{
    public List<Layer> Layers { get; set; } = [];

    public float Volume { get; set; } = 1;

    /// <summary>Part of a note's length that is really held; the rest is a breath.</summary>
    public float Gate { get; set; } = 0.92f;

    /// <summary>Seconds between the strings of a chord that is strummed.</summary>
    public float Strum { get; set; }

    /// <summary>Sounds the same whatever key is asked for.</summary>
    public bool IsDrum => Layers.All(layer => layer.Hertz > 0 || layer is { Wave: Wave.Noise, Track: 0 });

    /// <summary>Sounds the same however long it is held.</summary>
    public bool RingsOut => Layers.All(layer => layer.Sustain == 0);
}

/// <summary>One vibrating thing: a wave, its pitch, its loudness in time, and a filter. Times are in seconds.</summary>
internal sealed class Layer
{
    public Wave Wave { get; set; }
    public float Level { get; set; } = 1;

    /// <summary>Seconds after the beginning of the note.</summary>
    public float Delay { get; set; }

    /// <summary>Pitch as a multiple of the note's, or a fixed one in Hertz where that is given.</summary>
    public float Ratio { get; set; } = 1;
    public float Hertz { get; set; }

    /// <summary>Semitones away from the pitch at the beginning, and how long it takes to arrive.</summary>
    public float Slide { get; set; }
    public float SlideTime { get; set; } = 0.05f;

    /// <summary>Semitones up and down, how often a second, and after what time.</summary>
    public float Vibrato { get; set; }
    public float VibratoRate { get; set; } = 5.5f;
    public float VibratoDelay { get; set; } = 0.2f;

    /// <summary>Another sine that bends this one, for metal and wood: its pitch as a multiple of the layer's, and how far.</summary>
    public float BendRatio { get; set; } = 1;
    public float Bend { get; set; }

    /// <summary>Without a sustain the layer rings out by itself within its decay, however long the note is held.</summary>
    public float Attack { get; set; } = 0.002f;
    public float Decay { get; set; } = 0.2f;
    public float Sustain { get; set; }
    public float Release { get; set; } = 0.06f;

    /// <summary>The edge of the filter: Hertz plus a multiple of the note's pitch, of which a part follows the loudness.</summary>
    public Filter Filter { get; set; }
    public float Cutoff { get; set; }
    public float Track { get; set; }
    public float Follow { get; set; }
    public float Resonance { get; set; } = 0.7f;

    /// <summary>Of a plucked string, from 0 (soft, short) to 1.</summary>
    public float Bright { get; set; } = 0.5f;
}
