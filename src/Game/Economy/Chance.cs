namespace Quillfen;

/// <summary>The dice of the rewards.</summary>
public static class Chance
{
    /// <summary>Gives a number from 0 to 1, both included, each as likely as the others. Tests put loaded dice here.</summary>
    public static Func<float> Roll { get; set; } = () => Random.Shared.Next(STEPS + 1) / (float)STEPS;

    // As fine as a float can tell apart just below 1.
    const int STEPS = 1 << 24;
}
