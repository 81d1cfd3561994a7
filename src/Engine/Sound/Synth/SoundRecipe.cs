namespace Bandwagon.Engine;

/// <summary>
/// A sound file as it is written: single notes at their seconds for an effect, a score for music, or both.
/// assets/sounds/README.md explains it by examples.
/// </summary>
internal sealed class SoundRecipe
{
    /// <summary>Seconds of the whole sound. A loop is as long as its score.</summary>
    public float Length { get; set; }
    public bool Loop { get; set; }

    /// <summary>Decibels below full scale that the sound is brought to, as the ear hears it.</summary>
    public float Loudness { get; set; } = -18;

    /// <summary>How much of the echoing room is heard.</summary>
    public float Room { get; set; }

    /// <summary>Semitones by which each playing may differ.</summary>
    public float Variation { get; set; }
    public Dictionary<string, Instrument> Instruments { get; set; } = [];
    public List<SingleNote> Notes { get; set; } = [];
    public Score? Score { get; set; }
}

/// <summary>A note of an effect: what plays, when, which key, how long it is held. Times are in seconds.</summary>
internal sealed class SingleNote
{
    public string Play { get; set; } = "";
    public float At { get; set; }
    public string Key { get; set; } = "C4";
    public float Held { get; set; } = 0.1f;
    public float Volume { get; set; } = 1;
    public float Pan { get; set; }

    /// <summary>Plays it several times, spread at random over so many seconds and semitones.</summary>
    public int Times { get; set; } = 1;
    public float Over { get; set; }
    public float Spread { get; set; }
}

/// <summary>Written music: players, sections with a line for each of them, and the order in which the sections follow.</summary>
internal sealed class Score
{
    /// <summary>Beats a minute.</summary>
    public float Tempo { get; set; } = 120;

    /// <summary>Beats a bar.</summary>
    public int Beats { get; set; } = 4;

    /// <summary>Where the second half of a beat begins: 0.5 is straight, 0.66 swings.</summary>
    public float Swing { get; set; } = 0.5f;
    public Dictionary<string, Player> Players { get; set; } = [];
    public Dictionary<string, Dictionary<string, string>> Sections { get; set; } = [];
    public string Form { get; set; } = "";
}

/// <summary>Somebody in the band.</summary>
internal sealed class Player
{
    public string Play { get; set; } = "";
    public float Volume { get; set; } = 1;
    public float Pan { get; set; }

    /// <summary>The lowest key of chords, and the octave of notes that name none.</summary>
    public string From { get; set; } = "C4";
}
