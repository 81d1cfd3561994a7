/*
 * Finds gear by name, type or rarity in the config and content lists, and works out from the
 * counts in Model.items how much of a set the player owns. The lookups scan a list for the first
 * match and hand back the object itself, not a copy. Questions about sets pass CanCount first and
 * then count the owned entries; badges and the daily offer build on IsGearSetComplete. Nothing
 * here writes to the model.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Quillfen;

/// <summary>What there is to wear, and how much of it the player owns.</summary>
public sealed partial class GearSystemManager
{
    /// <summary>
    /// GearRarity.none has no entry, so GetRarityColor answers it with a warning and a transparent
    /// colour. A new rarity needs a line here.
    /// </summary>
    static readonly Dictionary<GearRarity, SKColor> s_rarityColors = new()
    {
        [GearRarity.common] = new(0xC1, 0xC1, 0xC1),
        [GearRarity.uncommon] = new(0x0E, 0xC2, 0x24),
        [GearRarity.rare] = new(0x10, 0x76, 0xEF),
        [GearRarity.epic] = new(0xC3, 0x3E, 0x82),
        [GearRarity.legendary] = new(0xFB, 0xB1, 0x3C),
    };

    public GearSystemConfig? GetGearConfig() => ConfigManager.instance.GetConfig<GearSystemConfig>("config", "gearsystem");

    public GearSystemContent? GetGearContent() => ConfigManager.instance.GetConfig<GearSystemContent>("config", "gearcontent");

    public GearButtonConfig? GetGearButtonConfig() => ConfigManager.instance.GetConfig<GearButtonConfig>("config", "gearbutton");

    /// <summary>Nothing to be seen for a rarity that there isn't.</summary>
    public SKColor GetRarityColor(GearRarity rarity)
    {
        if (s_rarityColors.TryGetValue(rarity, out var color))
            return color;
        Log.Warning("Unable to set rarity color");
        return SKColors.Transparent;
    }

    // ---- Pieces, badges and bonuses ----

    public List<GearComponent>? GetGearContentByType(GearComponentType type)
    {
        // FindAll makes a new list, so a caller may sort or trim it without touching the content.
        // Empty means that no component has the type; null means that the content or its list is
        // missing.
        if (gearContent?.gearComponents is { } components)
            return components.FindAll(component => component.type == type);
        Log.Warning(gearContent == null ? "(GearSystem) gearContent == null" : "(GearSystem) gearContent.gearItems == null");
        return null;
    }

    public bool TryGetGearItemByName(string? name, [NotNullWhen(true)] out GearComponent? item)
    {
        // A missing Items list ends like an unknown name, with null and false; the warning tells
        // the causes apart.
        item = Items?.FirstOrDefault(component => component.name == name);
        if (item == null)
            Log.Warning(string.IsNullOrEmpty(name) ? "Invalid or null gear item name" : Items == null ? "Null gear cached gear items" : $"Invalid gear item name '{name}'.");
        return item != null;
    }

    public bool TryGetGearBadgeByName(string? name, [NotNullWhen(true)] out GearComponent? badge)
    {
        // Unlike a piece, a badge with an unknown name isn't reported here; ApplyBadgesEffects
        // just leaves it out.
        badge = Badges?.FirstOrDefault(component => component.name == name);
        if (string.IsNullOrEmpty(name))
            Log.Warning("Invalid or null gear badge name");
        else if (Badges == null)
            Log.Warning("Null gear cached gear badges");
        return badge != null;
    }

    public bool TryGetGearBonusByName(string? name, [NotNullWhen(true)] out GearComponent? bonus)
    {
        bonus = Bonuses?.FirstOrDefault(component => component.name == name);
        if (string.IsNullOrEmpty(name))
            Log.Warning("Invalid or null gear item name");
        return bonus != null;
    }

    public bool TryGetGearComponentRarity(string? name, out GearRarity rarity)
    {
        // Searches pieces, badges and bonuses together, so if two types share a name, the first in
        // the content decides. A component that was found may have the rarity none too: go by the
        // return value.
        var component = gearContent?.gearComponents?.Find(component => component.name == name);
        rarity = component?.rarity ?? GearRarity.none;
        return component != null;
    }

    /// <summary>Also those that the player doesn't own.</summary>
    public List<GearComponent>? GetGearItemsByRarity(GearRarity rarity) =>
        Model == null ? null : [.. (Items ?? []).Where(item => item.rarity == rarity)];

    /// <summary>The numbers of its effects by the names of their options, for texts.</summary>
    public Dictionary<string, string> GetBonusNumbers(string componentName)
    {
        // The options of all the effects go into one table, and TryAdd keeps the first value where
        // two share a name: 5 and then 8 gives 5. The invariant culture keeps the decimal point
        // the same in every language.
        var numbers = new Dictionary<string, string>();
        var effects = gearContent?.gearComponents?.Find(component => component.name == componentName)?.effects;
        foreach (var (name, value) in (effects ?? []).SelectMany(effect => effect.effectOptions ?? []))
            numbers.TryAdd(name, Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
        return numbers;
    }

    // ---- Sets ----

    public bool TryGetGearSets([NotNullWhen(true)] out GearSet[]? sets)
    {
        sets = config?.gearSets?.ToArray();
        return sets != null;
    }

    public bool TryGetGearSetByName([NotNullWhen(true)] out GearSet? set, string? name)
    {
        set = config?.gearSets?.Find(set => set.name == name);
        if (string.IsNullOrEmpty(name))
            Log.Warning("Unable to serach for get set by name. Null or empty set name");
        else if (set == null)
            Log.Warning($"Unable to find gear set under the name '{name}'");
        return set != null;
    }

    /// <summary>The first set that the piece belongs to.</summary>
    public bool TryGetGearSetForItem(string? itemName, [NotNullWhen(true)] out GearSet? set)
    {
        set = config?.gearSets?.Find(set => set.items.Contains(itemName ?? ""));
        return set != null;
    }

    /// <summary>All of it is owned. A set of nothing is never complete.</summary>
    public bool IsGearSetComplete(GearSet? set, out int ownedAmount)
    {
        // Stays 0 when CanCount refuses, and the test for more than 0 then ends the expression
        // before set is touched. With 3 of 4 pieces owned the result is false and ownedAmount is
        // 3, from which TryCheckIsSetEligibleForTargetedBox sees that the set was begun.
        ownedAmount = 0;
        if (CanCount(set))
            ownedAmount = CountOwned(set);
        return ownedAmount > 0 && ownedAmount == set!.items.Count;
    }

    public bool TryGetItemsLeftToSetCompletion(GearSet? set, [NotNullWhen(true)] out List<string>? itemNames)
    {
        // An empty list with true means that the set is complete; null with false means that it
        // couldn't be counted.
        itemNames = CanCount(set) ? set.items.FindAll(item => !Owns(item)) : null;
        return itemNames != null;
    }

    public bool TryGetAmountOfItemAlreadyObtainForThisSet(GearSet? set, out int amount)
    {
        amount = 0;
        if (!CanCount(set))
            return false;
        amount = CountOwned(set);
        return true;
    }

    /// <summary>How many complete sets award the badge, and whether there is one.</summary>
    public bool IsBadgeActive(string? badgeName, out int count)
    {
        count = 0;
        foreach (var set in config?.gearSets ?? [])
        {
            // Two complete sets with one badge give 2, the number that
            // LoopGearSetsAndCheckForCompletion gets by grouping.
            if (set.completionBadge == badgeName && IsGearSetComplete(set, out _))
                count++;
        }
        return count > 0;
    }

    // ---- What the player owns ----

    public int GetGearItemAmount(string? itemName) => Model?.items!.GetValueOrDefault(itemName ?? "") ?? 0;

    public int GetGearItemAmount(GearComponent? item)
    {
        var amount = GetGearItemAmount(item?.name);
        if (amount == 0)
            Log.Warning($"Unable to get gear item amount. Item '{item?.name}' NOT found. Returning cero amount");
        return amount;
    }

    public bool TryGetGearItemsFromModel([NotNullWhen(true)] out List<GearComponent>? items)
    {
        // One entry for a piece, however many copies there are. Names without a match in Items
        // drop out through OfType.
        items = Model == null ? null : [.. Model.items!.Keys.Select(FindItem).OfType<GearComponent>()];
        return items != null;
    }

    /// <summary>The copies of a rarity that nobody needs to wear.</summary>
    public int GetExtraItemsAmountByRarity(GearRarity rarity) =>
        (Items ?? []).Where(item => item.rarity == rarity).Sum(item => Math.Max(GetGearItemAmount(item.name) - 1, 0));

    /// <summary>
    /// Silent when the name is unknown, unlike TryGetGearItemByName.
    /// </summary>
    GearComponent? FindItem(string name) => Items?.FirstOrDefault(item => item.name == name);

    bool Owns(string itemName) => GetGearItemAmount(itemName) > 0;

    /// <summary>
    /// Counts entries of the set, not copies: 5 copies of one piece and none of the others make 1.
    /// </summary>
    int CountOwned(GearSet set) => set.items.Count(Owns);

    bool CanCount([NotNullWhen(true)] GearSet? set)
    {
        // The order matters, for each test relies on the one before: the set, then its list, then
        // the length. An empty set is refused, so that TryGetItemsLeftToSetCompletion doesn't
        // answer with an empty list, which would mean complete.
        var trouble = set == null ? "Unable to check set completion. Null gear set. Returning false"
            : set.items == null ? "Unable to check set completion. Null items set. Returning false"
            : set.items.Count == 0 ? "Unable to check set completion. Empty item list"
            : Model == null ? "Unable to check for set complete. Null cached model or items. Returning false"
            : null;
        if (trouble != null)
            Log.Warning(trouble);
        return trouble == null;
    }
}
