namespace Quillfen;

/// <summary>
/// Ascensions, then the office reached since the last one, then how few hours that took. Packed from the first two; the time is that of the packing.
/// </summary>
public sealed class AscensionLeaderboardScore : BaseLeaderboardScore
{
    /// <summary>The most for which every score fits into the number.</summary>
    public const int PRIMARY_SCORE_MAX = 213;
    public const int SECONDARY_SCORE_MAX = 999;
    public const int TERTIARY_SCORE_MAX = 9_999;
    public const int PRIMARY_SCORE_BUFF = 10_000_000;
    public const int SECONDARY_SCORE_BUFF = 10_000;

    /// <summary>Seconds of an hour.</summary>
    public const int TERTIARY_SCORE_DIVISOR = 3_600;

    public override void Encrypt()
    {
        if (decryptedValues.Count < 2)
            return;
        encryptedValue = Math.Min(decryptedValues[0], PRIMARY_SCORE_MAX) * PRIMARY_SCORE_BUFF
            + Math.Min(decryptedValues[1], SECONDARY_SCORE_MAX) * SECONDARY_SCORE_BUFF
            + PackTime(AscensionManager.instance.GetTimeSinceLastAscension());
    }

    public override void Decrypt()
    {
        if (encryptedValue < 1)
            return;
        var (ascensions, rest) = Math.DivRem(encryptedValue, PRIMARY_SCORE_BUFF);
        var (office, hoursLeft) = Math.DivRem(rest, SECONDARY_SCORE_BUFF);
        SetDecryptedValues(ascensions, office, (TERTIARY_SCORE_MAX - hoursLeft) * TERTIARY_SCORE_DIVISOR);
    }

    /// <summary>Less for each hour that it took. Who never ascended gets nothing for speed.</summary>
    static int PackTime(int seconds) => seconds < 1 ? 0 : Math.Max(TERTIARY_SCORE_MAX - seconds / TERTIARY_SCORE_DIVISOR, 0);
}
