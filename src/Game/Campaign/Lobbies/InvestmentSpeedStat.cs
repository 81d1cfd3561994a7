namespace Quillfen;

/// <summary>How many times as fast a lobby works, in hundredths; never slower than normal.</summary>
public sealed class InvestmentSpeedStat(InvestmentItemConfig investmentConfig, string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    public const int SPEED_MULTIPLIER_PRECISION = 100;

    public InvestmentItemConfig config { get; } = investmentConfig;

    public float speedMultiplier => statValue > SPEED_MULTIPLIER_PRECISION ? BigInteger.ToInt32(statValue) / (float)SPEED_MULTIPLIER_PRECISION : 1;
}
