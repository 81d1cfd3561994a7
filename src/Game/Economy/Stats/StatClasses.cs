namespace Quillfen;

// The stats whose class tells what they belong to. Those of investments, staffers and elections stand with the campaign.

/// <summary>Points for a tap on the candidate.</summary>
public sealed class ClickBonusStat(string statName, BigInteger statBase) : GameplayStat(statName, statBase);

/// <summary>The amount that a resource generator adds in each cycle.</summary>
public sealed class ResourceGeneratorBonusStat(string resourceType, string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    public string resourceType { get; } = resourceType;
}

/// <summary>The seconds of a cycle of a resource generator.</summary>
public sealed class ResourceGeneratorIntervalStat(string resourceType, string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    public string resourceType { get; } = resourceType;
}

/// <summary>The seconds that one stack of a spell lasts.</summary>
public sealed class SpellDurationStat(string spellName, string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    public string spellName { get; } = spellName;
}

/// <summary>The seconds that a spell rests before it can be cast again.</summary>
public sealed class SpellCooldownStat(string spellName, string statName, BigInteger statBase) : GameplayStat(statName, statBase)
{
    public string spellName { get; } = spellName;
}
