namespace Quillfen;

/// <summary>What clothes are called, and what they do. The texts take their numbers from the effects.</summary>
public sealed partial class LocalizationManager
{
    public string GetGearSetName(string setName) => GetText(LocalizationPrefix.GEAR_SET_NAME + setName);

    public string GetGearComponentName(string componentName) => GetText(LocalizationPrefix.GEAR_COMPONENT_NAME + componentName);

    public string GetGearComponentDescription(string badgeName) =>
        GetText(LocalizationPrefix.GEAR_COMPONENT_DESCRIPTION + badgeName, GearSystemManager.instance.GetBonusNumbers(badgeName));

    public string GetGearSetDescription(string setName)
    {
        var piece = GearSystemManager.instance.TryGetGearSetByName(out var set, setName) ? set.items.FirstOrDefault() : null;
        return GetText("gear_both_bonuses", new() { ["piece"] = GetGearItemBonus(piece ?? setName), ["set"] = GetGearSetBonus(setName) });
    }

    public string GetGearSetBonusDescription(string setName) => GetText("gear_set_bonus", new() { ["bonus"] = GetGearSetBonus(setName) });

    public string GetGearItemBonusDescription(string itemName) => GetText("gear_piece_bonus", new() { ["bonus"] = GetGearItemBonus(itemName) });

    /// <summary>What wearing the whole set brings, in few words: "All income +10%".</summary>
    public string GetGearSetBonus(string setName) => GetText(LocalizationPrefix.GEAR_SET_EQUIPED_BONUS + setName,
        GearSystemManager.instance.TryGetGearSetByName(out var set, setName) ? GearSystemManager.instance.GetBonusNumbers(set.equipReward) : null);

    /// <summary>What wearing the piece brings. The pieces of a set mostly do the same, so those without a text of their own have that of their set.</summary>
    public string GetGearItemBonus(string itemName)
    {
        var key = LocalizationPrefix.GEAR_SET_PIECE_BONUS + itemName;
        if (!HasText(key) && GearSystemManager.instance.TryGetGearSetForItem(itemName, out var set))
            key = LocalizationPrefix.GEAR_SET_PIECE_BONUS + set.name;
        return GetText(key, GearSystemManager.instance.GetBonusNumbers(itemName));
    }
}
