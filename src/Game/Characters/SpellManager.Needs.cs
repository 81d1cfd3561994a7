/*
 * Finds spell configs, by name or by group, in the dictionary that PreInitialize fills, while
 * questions about running spells and about types get fixed answers.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

public sealed partial class SpellManager
{
    /// <summary>
    /// A null name is looked up as "", since the dictionary throws on a null key.
    /// </summary>
    public SpellConfig? GetSpellConfig(string? spellName) => spellConfigsByName.GetValueOrDefault(spellName ?? "");

    public bool CastSpell(SpellConfig? spellConfig, int stacks, int forceStartTime) => CastSpell(spellConfig?.name ?? "", stacks, forceStartTime);

    /// <summary>Seconds until the spell ends; 0 when it doesn't run.</summary>
    public int GetSpellTimeRemaining(string spellName) => 0;

    public bool IsSpellActive(string spellName) => false;

    /// <summary>Those that are sold together and that the player may cast.</summary>
    public bool TryGetUnlockedSpellConfigsByGroup(string? spellGroup, [NotNullWhen(true)] out List<SpellConfig>? spells)
    {
        // A null or empty group matches nothing, and the list is set even then: on false it is
        // empty, not null.
        spells = [.. spellConfigsByName.Values.Where(spell => !string.IsNullOrEmpty(spellGroup) && spell.group == spellGroup && PrerequisiteHelper.CheckPrerequisites(spell.prereqs))];
        return spells.Count > 0;
    }

    public bool initialized => true;

    public List<SpellConfig> GetUnlockedSpellConfigsByType(SpellType spellType) => [];
}
