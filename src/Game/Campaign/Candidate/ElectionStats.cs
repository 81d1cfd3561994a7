using System.Globalization;

namespace Quillfen;

/// <summary>Points that have come in for the running election and aren't counted yet. Effects can raise what they are worth there.</summary>
public sealed class ElectionFundsStat(string statName) : GameplayStat(statName, 0);

/// <summary>Points that win the running election.</summary>
public sealed class ElectionGoalStat(string statName) : GameplayStat(statName, 0)
{
    int m_cachedCandidateLevel = -1;

    /// <summary>How many times more each further election needs. After an ascension it may be another number.</summary>
    public static BigInteger GetGrowth(CandidatesConfig? config) =>
        config == null ? 1 : Choose(config.postAscensionGoalGrowth, config.electionGoalGrowth);

    /// <summary>The goal is another one now.</summary>
    public void OnLevelChanged() => MarkStale();

    public override void ApplyBase()
    {
        var level = CandidateManager.instance.GetCandidateLevel();
        if (level != m_cachedCandidateLevel)
        {
            baseValue = CalculateElectionGoal(level);
            m_cachedCandidateLevel = level;
        }
        base.ApplyBase();
    }

    public BigInteger CalculateElectionGoal(int level)
    {
        if (CandidateManager.instance.config is not { } config)
        {
            Log.Warning("config is null, can't calculate election goal.");
            return 1;
        }
        if (level < 0)
        {
            Log.Warning($"given level of {level.ToString(CultureInfo.InvariantCulture)} is less than zero. Defaulting to zero.");
            level = 0;
        }
        return Choose(config.postAscensionGoalBase, config.electionGoalBase) * MathBigInteger.Pow(GetGrowth(config), level);
    }

    static BigInteger Choose(BigInteger? postAscension, BigInteger usual) =>
        postAscension is { } other && other > 0 && AscensionManager.instance.IsPostAscension() ? other : usual;
}
