namespace Quillfen;

/// <summary>Points that have come in for the running election.</summary>
public sealed class ElectionFundsStat(string statName) : GameplayStat(statName, 0);

/// <summary>Points that win the running election.</summary>
public sealed class ElectionGoalStat(string statName) : GameplayStat(statName, 0);
