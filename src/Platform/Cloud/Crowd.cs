using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>The people who play besides the accounts of this backend: more of them every day, and the same on every computer.</summary>
internal sealed class Crowd
{
    private readonly double[] _strengths;
    private readonly double _leastStay;
    private readonly double _mostStay;

    /// <summary>How soon people have had enough: of twice as many days, so many times fewer hold out, as a power of two.</summary>
    private readonly double _fades;
    private readonly int _since;
    private readonly double _interval;

    public Crowd(JsonNode settings)
    {
        var people = settings["people"]!;
        _since = (int)new DateTimeOffset((DateTime)people["since"]!, TimeSpan.Zero).ToUnixTimeSeconds();
        _interval = Rival.Day / (double)people["newcomersADay"]!;
        _strengths = ReadShares(people["strength"]!);
        var stays = people["stays"]!;
        (_leastStay, _fades, _mostStay) = ((double)stays["least"]!, (double)stays["fades"]!, (double)stays["most"]!);
        Names = new RivalNames(settings["names"]!);
    }

    public RivalNames Names { get; }

    public int CountAt(int time) => Math.Max(0, (int)((time - _since) / _interval));

    public Rival this[int person]
    {
        get
        {
            var seed = Rival.Mix((uint)person, 0);
            var begins = _since + (int)((person + Rival.Chance(seed, 1)) * _interval);
            var stay = Math.Min(_mostStay, _leastStay * Math.Pow(Rival.Chance(seed, 3), -1 / _fades));
            return new Rival(seed, begins, Pick(_strengths, Rival.Chance(seed, 2)), stay);
        }
    }

    /// <summary>The id of somebody's account.</summary>
    public static string IdOf(int person) => $"{Rival.Mix((uint)person, 4):X8}{Rival.Mix((uint)person, 5):X8}";

    /// <summary>Values by shares of the people: the least, then evenly up to the most.</summary>
    public static double[] ReadShares(JsonNode values) => [.. values.AsArray().Select(value => (double)value!)];

    public static double Pick(double[] values, double share)
    {
        var place = share * (values.Length - 1);
        var below = Math.Min((int)place, values.Length - 2);
        return values[below] + (place - below) * (values[below + 1] - values[below]);
    }
}
