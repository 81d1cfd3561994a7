using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>
/// How far somebody gets in how many days, by points that were measured: <c>[[1, 13], [3, 30], [7, 45]]</c>. The last level is the last that there is.
/// </summary>
internal sealed class Pace
{
    /// <summary>Days that it takes to each level.</summary>
    private readonly double[] _days;

    public Pace(JsonNode points)
    {
        var days = new List<double> { 0 };
        var (fromDay, fromLevel) = (0.0, 0);
        foreach (var point in points.AsArray())
        {
            var (day, level) = ((double)point![0]!, (int)point[1]!);
            for (var i = fromLevel + 1; i <= level; i++)
                days.Add(fromDay + (day - fromDay) * (i - fromLevel) / (level - fromLevel));
            (fromDay, fromLevel) = (day, level);
        }
        _days = [.. days];
    }

    public int LevelAfter(double days)
    {
        var found = Array.BinarySearch(_days, days);
        return found >= 0 ? found : ~found - 1;
    }

    public double DaysTo(int level) => _days[Math.Min(level, _days.Length - 1)];
}
