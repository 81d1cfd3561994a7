using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>How a board counts: what the game would have sent for somebody who has come so far.</summary>
internal abstract class Scoring(Pace pace)
{
    protected Pace Pace => pace;

    public static Scoring Create(string kind, Pace pace, JsonNode settings) => kind switch
    {
        "level" => new LevelScoring(pace, (int)settings["from"]!),
        "ascension" => new AscensionScoring(pace, settings),
        _ => throw new FormatException($"No board counts by \"{kind}\"."),
    };

    /// <summary>The score, and since when it stands; null for who isn't on the board yet.</summary>
    public abstract (int Value, int Since)? Of(Rival rival, int visits);
}

/// <summary>By the highest office that was ever reached.</summary>
internal sealed class LevelScoring(Pace pace, int from) : Scoring(pace)
{
    public override (int Value, int Since)? Of(Rival rival, int visits)
    {
        var level = Pace.LevelAfter(rival.ProgressAfter(visits));
        return level < from ? null : (level, rival.TimeOf(rival.VisitOf(Pace.DaysTo(level))));
    }
}

/// <summary>By ascensions, then the office since the last one, then how soon after it that was reached.</summary>
internal sealed class AscensionScoring(Pace pace, JsonNode settings) : Scoring(pace)
{
    private const int AscensionWeight = 10_000_000;
    private const int LevelWeight = 10_000;
    private const int MostHours = 9_999;
    private const int MostAscensions = 213;

    /// <summary>Days until the first ascension, and from one to the next.</summary>
    private readonly double _first = (double)settings["first"]!;
    private readonly double _every = (double)settings["every"]!;

    /// <summary>The office that the first one takes, and how many more each other does.</summary>
    private readonly int _level = (int)settings["level"]!;
    private readonly int _growth = (int)settings["growth"]!;

    public override (int Value, int Since)? Of(Rival rival, int visits)
    {
        var progress = rival.ProgressAfter(visits);
        if (progress < _first)
            return null;
        var ascensions = Math.Min(1 + (int)((progress - _first) / _every), MostAscensions);
        var began = _first + (ascensions - 1) * _every;
        // Everything goes faster than the first time, so that the next ascension comes when it is due.
        var speed = Pace.DaysTo(_level + ascensions * _growth) / _every;
        var level = Pace.LevelAfter((progress - began) * speed);
        var ascended = rival.TimeOf(rival.VisitOf(began));
        var reached = Math.Max(ascended, rival.TimeOf(rival.VisitOf(began + Pace.DaysTo(level) / speed)));
        var hours = reached == ascended ? MostHours : Math.Min((reached - ascended) / 3600, MostHours);
        return (ascensions * AscensionWeight + level * LevelWeight + MostHours - hours, reached);
    }
}
