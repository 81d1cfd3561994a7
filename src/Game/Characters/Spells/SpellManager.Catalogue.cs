/*
 * Looks up spell configs and puts their effects into words. The lists by type, by group and by
 * target all come from Find, which filters spellConfigsByName anew at each call. Nothing is
 * cached, so a spell turns up as soon as its prerequisites are met. The texts build on
 * GetSpellConfig and GetSpellDuration, and they only describe effects without applying them.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>What there is to cast, and the words for it.</summary>
public sealed partial class SpellManager
{
    /// <summary>In the order of the config.</summary>
    public Dictionary<string, SpellConfig> spellConfigsByName { get; } = [];

    /// <summary>
    /// An unknown name gives null, and so callers have to check.
    /// </summary>
    public SpellConfig? GetSpellConfig(string? spellName) => spellConfigsByName.GetValueOrDefault(spellName ?? "");

    /// <summary>
    /// For an unknown spell the type is null, which equals no SpellType, not even None.
    /// </summary>
    public bool IsSpellOfType(string spellName, SpellType spellType) => GetSpellConfig(spellName)?.type == spellType;

    public List<SpellConfig> GetUnlockedSpellConfigsByType(SpellType spellType) => Find(spell => spell.type == spellType && IsUnlocked(spell));

    /// <summary>
    /// Unlike the Try methods this gives an empty list without a warning, which suits the purchase
    /// dialog: it passes "" for an item without a group at each refresh.
    /// </summary>
    public List<SpellConfig> GetUnlockedSpellConfigsByGroup(string spellGroup) =>
        string.IsNullOrEmpty(spellGroup) ? [] : Find(spell => spell.group == spellGroup && IsUnlocked(spell));

    /// <summary>Answers whether the player may buy any spell of the group.</summary>
    public bool TryGetUnlockedSpellConfigsByGroup(string? spellGroup, [NotNullWhen(true)] out List<SpellConfig>? spellConfigs) =>
        TryFindGroup(spellGroup, IsUnlocked, out spellConfigs);

    /// <summary>The same with spells that are still locked.</summary>
    public bool TryGetSpellConfigsByGroup(string? spellGroup, [NotNullWhen(true)] out List<SpellConfig>? spellConfigs) =>
        TryFindGroup(spellGroup, _ => true, out spellConfigs);

    /// <summary>The running spells that work on this lobby.</summary>
    public List<SpellConfig> GetSpellConfigsActivelyTargetingInvestment(InvestmentItemConfig? investment) =>
        investment == null
            ? []
            : Find(spell => appliedEffects.GetValueOrDefault(spell.name)?.Exists(effect => effect.TargetsInvestment(investment.name, investment.alignment)) == true);

    // ---- Texts ----

    /// <summary>Each effect in a line of its own, and with stacks also how long they last. Null for a spell without effects.</summary>
    public string? LocalizeSpellEffects(SpellConfig? spellConfig, int stacks)
    {
        // Only a missing list gives null; an empty one goes on and yields "" when stacks is below
        // 1.
        if (spellConfig?.effects == null)
            return null;
        var text = "";
        foreach (var config in spellConfig.effects)
        {
            // The effect is made just to be asked for its description; a config that yields none
            // is left out of the text.
            if (BaseEffect.CreateEffect(config.effectType, config.effectOptions, "", 0) is { } effect)
                text = StringUtil.AppendWithNewLines(text, effect.GetLocalizedDescription(), 1);
        }
        // The purchase rows ask with 0 stacks, as they show the time on the button instead.
        if (stacks < 1)
            return text;
        var duration = LocalizeSpellDuration(spellConfig.name, stacks) ?? "";
        // Behind several lines the duration gets its own, while after a single effect it continues
        // that line. The count is of configs, including those that yielded no effect.
        return spellConfig.effects.Count > 1 ? StringUtil.AppendWithNewLines(text, duration, 1) : StringUtil.AppendWithSpaces(text, duration, 1);
    }

    public string? LocalizeSpellEffects(string spellName, int stacks) => LocalizeSpellEffects(GetSpellConfig(spellName), stacks);

    /// <summary>
    /// Two stacks of 3600 seconds are worded as 7200. GetSpellDuration prefers a gameplay stat to
    /// the config's duration, so a boosted duration shows here.
    /// </summary>
    public string? LocalizeSpellDuration(string spellName, int stacks) =>
        stacks < 1 || string.IsNullOrEmpty(spellName)
            ? null
            : LocalizationManager.instance.GetText("SpellEffectDuration", new() { ["duration"] = TimeUtil.FormatTime(stacks * GetSpellDuration(spellName), 0, true) });

    public string GetLocalizedSpellDescription(string spellName)
    {
        // An unknown name quietly gives ""; only a null or empty one is logged.
        if (!string.IsNullOrEmpty(spellName))
            return GetSpellConfig(spellName)?.GetLocalizedSpellDescription() ?? "";
        Log.Warning("Unable to get localized spell description. Null or empty spell name");
        return "";
    }

    static bool IsUnlocked(SpellConfig spell) => PrerequisiteHelper.CheckPrerequisites(spell.prereqs);

    /// <summary>
    /// Each call makes a new list, so a caller may change it without touching the dictionary.
    /// </summary>
    List<SpellConfig> Find(Func<SpellConfig, bool> fits) => [.. spellConfigsByName.Values.Where(fits)];

    bool TryFindGroup(string? spellGroup, Func<SpellConfig, bool> fits, [NotNullWhen(true)] out List<SpellConfig>? spellConfigs)
    {
        spellConfigs = null;
        if (string.IsNullOrEmpty(spellGroup))
        {
            Log.Warning("Unable to get spell configs by group. Null or empty spell group name");
            return false;
        }
        // An empty result leaves the list null, so that it is non-null exactly when the answer is
        // true, as NotNullWhen promises callers.
        if (Find(spell => spell.group == spellGroup && fits(spell)) is { Count: > 0 } found)
            spellConfigs = found;
        return spellConfigs != null;
    }
}
