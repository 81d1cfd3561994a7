namespace Quillfen;

/// <summary>Boosts for a time. There are none to cast yet.</summary>
public sealed partial class SpellManager : ManagerSingleton<SpellManager>
{
    /// <summary>Raised after a cast, with the spell and its stacks.</summary>
    public readonly Callbacks<string, int> spellCastedCallbacks = new();

    /// <summary>Raised with the spells that have just ended.</summary>
    public readonly Callbacks<List<string>> spellExpiredCallbacks = new();

    public Dictionary<string, SpellConfig> spellConfigsByName { get; } = [];

    public override Steps PreInitialize()
    {
        foreach (var spell in ConfigManager.instance.GetConfig<List<SpellConfig>>("config", "spells", suppressError: true) ?? [])
            spellConfigsByName[spell.name] = spell;
        yield return Wait.Frame;
    }

    /// <summary>How many more of the spell can be cast now.</summary>
    public int GetAvailableStacks(string spellName) => 0;

    /// <summary>Answers whether it was cast. A start time below 1 means now.</summary>
    public bool CastSpell(string spellName, int stacks, int forceStartTime)
    {
        Log.Warning("SpellManager: Unable to cast spell, spell config is null.");
        return false;
    }

    /// <summary>Seconds that one stack lasts.</summary>
    public int GetSpellDuration(string spellName)
    {
        var stat = StatUtil.GetSpellDurationStatName(spellName);
        return GameplayStatManager.instance.HasGameplayStat(stat)
            ? BigInteger.ToInt32(GameplayStatManager.instance.GetGameplayStatValue(stat))
            : spellConfigsByName.GetValueOrDefault(spellName)?.duration ?? 0;
    }

    /// <summary>The spells that ended between two server times, with their ends; null for none.</summary>
    public Dictionary<string, int>? GetSpellsThatExpiredBetweenTimestamps(int start, int end) => null;

    /// <summary>The running spells that work on this lobby.</summary>
    public List<SpellConfig> GetSpellConfigsActivelyTargetingInvestment(InvestmentItemConfig? investment) => [];

    public void ApplySpellEffects(string spellName)
    {
    }

    public void RemoveSpellEffects(string spellName)
    {
    }

    public string GetLocalizedSpellDescription(string spellName) => "";

    public string LocalizeSpellEffects(string spellName, int stacks) => "";
}
