/*
 * Derives a rate per second from the tap bonus and the number of staffers, 5 points a tap and 3
 * staffers giving 15, and pays it out for a span of seconds.
 */
namespace Quillfen;

/// <summary>What the staffers bring in each second: as much as a tap on the candidate, each.</summary>
public sealed class StafferBonusStat(string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    /// <summary>
    /// Null means that no time has passed; zero, that time passed but nothing was earned.
    /// </summary>
    public BigInteger? CalculateStafferBonus(BigInteger secondsToProcess) => secondsToProcess > 0 ? secondsToProcess * statValue : null;

    /// <summary>Pays it.</summary>
    public BigInteger? ApplyStafferBonus(BigInteger secondsToProcess, IReadOnlyList<string>? statSuffixes)
    {
        var pay = CalculateStafferBonus(secondsToProcess);
        if (pay is { IsZero: false } points)
            ResourceManager.instance.ModifyResource(ResourceType.POINTS, points, statSuffixes, GameMode.None);
        return pay;
    }

    public override void ApplyBase()
    {
        var staffers = GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_STAFFERS);
        m_statValue = staffers > 0 ? GameplayStatManager.instance.GetClickBonus() * staffers : 0;
    }
}
