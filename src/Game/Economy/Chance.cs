namespace Quillfen;

/// <summary>The dice of the rewards.</summary>
public static class Chance
{
    // As fine as a float can tell apart just below 1.
    const int STEPS = 1 << 24;

    /// <summary>So many copies of one thing a box can hold at most. Content that says more has slipped, and its copies would fill the memory.</summary>
    public const int MOST_COPIES = 10_000;

    /// <summary>Gives a number from 0 to 1, both included, each as likely as the others. Tests put loaded dice here.</summary>
    public static Func<float> Roll { get; set; } = DiceOf(Random.Shared);

    /// <summary>From now on everything falls as it did after the same seed before.</summary>
    public static void Seed(int seed) => Roll = DiceOf(new Random(seed));

    /// <summary>A whole number from the first to just below the second, or the first if there is nothing between them.</summary>
    public static long Next(long first, long end) => first + (long)Math.Min(Roll() * (double)Math.Max(end - first, 0), Math.Max(end - first - 1, 0));

    static Func<float> DiceOf(Random random) => () => random.Next(STEPS + 1) / (float)STEPS;
}
