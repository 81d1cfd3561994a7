/*
 * Keeps the names of the worn pieces in Model.equiped and, apart from that, the running effects of
 * pieces and bonuses. Putting on and taking off change the model, raise an event and save; they
 * don't touch effects themselves, which is left to ApplyItemEffect, RemoveGearItemEffect and the
 * methods for whole sets. The dictionaries keep what EffectManager returned, because the same
 * lists are needed to remove the effects later. A name that is already in its dictionary isn't
 * applied a second time.
 */
namespace Quillfen;

/// <summary>What is worn: one piece on the head, the body, the hand and the legs each. Every piece does something, and a whole set something more.</summary>
public sealed partial class GearSystemManager
{
    /// <summary>
    /// UnequipAllItems goes by this list, so a new place to wear something must be added here or it
    /// stays on.
    /// </summary>
    static readonly GearSetPiece[] s_pieces = [GearSetPiece.head, GearSetPiece.body, GearSetPiece.hand, GearSetPiece.legs];

    /// <summary>By the name of the piece.</summary>
    public Dictionary<string, List<BaseEffect>> appliedItemsEffects { get; } = [];

    /// <summary>By the name of the bonus.</summary>
    public Dictionary<string, List<BaseEffect>> appliedBonusesEffects { get; } = [];

    /// <summary>The bonus of the set that is worn, or "".</summary>
    public string currentBonusEffect { get; private set; } = "";

    /// <summary>Puts a piece on, in the place of what was there. Whether this candidate may wear it was asked before.</summary>
    public void TryToEquipGearItem(string? itemName)
    {
        if (string.IsNullOrEmpty(itemName) || Model == null)
        {
            Log.Warning(Model == null ? "Null gear model or equiped items" : "Gear item name invalid or null");
            return;
        }
        // Already worn: no event and no save, so listeners don't react twice.
        if (Model.equiped!.Contains(itemName))
            return;
        if (!Owns(itemName))
            Log.Warning(Model.items!.ContainsKey(itemName) ? $"Not enough '{itemName}' items" : $"Unable to equip gear item. The item '{itemName}' not exist in the current model");
        else if (FindItem(itemName) is not { } item)
            Log.Warning($"Unable to equip '{itemName}' item");
        else
            PutOn(item);
    }

    /// <summary>Takes off what is worn there, if anything.</summary>
    public bool TryUnequipItemByPieceType(GearSetPiece piece, out GearComponent? item)
    {
        item = null;
        if (Model?.equiped is not { } worn)
        {
            Log.Warning("Null gear model or equiped items");
            return false;
        }
        // Worn names that match no piece are passed over. The result true says that there was a
        // model to look in, not that something came off; for that, look at item.
        item = worn.Select(FindItem).FirstOrDefault(item => item?.gearPiece == piece);
        if (item != null)
        {
            // The name is gone before listeners hear of it, and the save comes after them, so it
            // includes what they change in the model.
            worn.Remove(item.name);
            Events.GearItemUnequiped(item);
            SessionManager.instance.SaveUser();
        }
        return true;
    }

    /// <summary>Whoever retires leaves the clothes behind; they stay in the wardrobe. What happens in an event undresses nobody at home.</summary>
    void LeaveStage()
    {
        // Worn gear is shared by the modes, so leaving an event must not empty it.
        if (GameManager.instance.gameMode == GameMode.Default)
            UnequipAllItems();
    }

    public void UnequipAllItems()
    {
        if (Model == null)
        {
            Log.Warning("Unable to unequip all items. Null model or equiped items");
            return;
        }
        // Goes by place and not through the worn list, which shrinks on the way. Each piece that
        // comes off raises its own event and saves.
        foreach (var piece in s_pieces)
            TryUnequipItemByPieceType(piece, out _);
    }

    // ---- Pieces ----

    public void ApplyItemEffect(GearComponent? item) => ApplyItemEffect(item, restored: false);

    public void RemoveGearItemEffect(GearComponent? item)
    {
        if (item?.effects == null)
            Log.Warning(item == null ? "Unable to remove effect. Null gear item" : $"Unable to remove effect. Null gear effect for '{item.name}' item");
        else if (!appliedItemsEffects.Remove(item.name, out var effects))
            Log.Warning($"Unable to remove effect. No effect found for '{item.name}' item");
        else
            EffectManager.instance.RemoveEffects(effects);
    }

    /// <summary>After a restart.</summary>
    public void ApplyEffectForAllEquipedItems()
    {
        if (Model?.equiped is not { } worn)
        {
            Log.Warning("Unable to apply effect for equiped items");
            return;
        }
        // The worn list is being read during the loop, so applying an effect must not put on or
        // take off anything.
        foreach (var item in worn.Select(FindItem).OfType<GearComponent>())
            ApplyItemEffect(item, restored: true);
    }

    // ---- Whole sets ----

    /// <summary>Gives the bonus of the first set that is worn whole.</summary>
    /// <param name="item">What was put on or taken off; any may have changed it.</param>
    public void LoopAndCheckForFullyEquipedSet(GearComponent? item)
    {
        if (config?.gearSets is not { } sets || Model == null)
        {
            Log.Warning(Model == null ? "Unable to set equiped item. Null model" : "Unable to check for set fully equiped");
            return;
        }
        // Cleared first, so that the model names no set if there are none to check. With the
        // second of three sets worn, complete goes from empty to empty to the second name, and the
        // loop ends there.
        SaveSetCompletionOnModel("");
        foreach (var set in sets)
        {
            var isWorn = IsSetFullyEquiped(set);
            SaveSetCompletionOnModel(isWorn ? set.name : "");
            // A worn set whose bonus can't be found doesn't end the search, and the next set
            // overwrites its name.
            if (isWorn && TryApplyBonusForFullSetEquiped(set))
                break;
        }
        Events.CheckForSetFullyEquipedComplete();
    }

    /// <summary>
    /// The count is tested because TrueForAll is true for an empty list. Other pieces may be worn
    /// besides those of the set.
    /// </summary>
    public bool IsSetFullyEquiped(GearSet set) => set.items is { Count: > 0 } items && Model?.equiped is { } worn && items.TrueForAll(worn.Contains);

    public bool TryApplyBonusForFullSetEquiped(GearSet set)
    {
        if (!TryGetGearBonusByName(set.equipReward, out var bonus))
        {
            Log.Warning($"Unable to apply bonus for set fully equiped. Item '{set.equipReward}' not found");
            Log.Warning("Fail bonus aplication for complete sets");
            return false;
        }
        ApplyBonusEffect(bonus);
        // TryRemoveBonusEffect finds the effects by this name, so an earlier bonus has to be
        // removed before another takes its place here.
        currentBonusEffect = bonus.name;
        return true;
    }

    public void ApplyBonusEffect(GearComponent? bonus)
    {
        if (bonus?.effects == null)
            Log.Warning(bonus == null ? "Unable to apply bonus effect. Null bonus component" : $"Unable to apply effect. Null gear effect for '{bonus.name}' item");
        else if (appliedBonusesEffects.ContainsKey(bonus.name))
            Log.Warning($"Unable to apply effect. Effect alrady active for '{bonus.name}' bonus");
        else
            appliedBonusesEffects[bonus.name] = EffectManager.instance.ApplyEffects(bonus.effects, GetEffectSource(bonus), 1);
    }

    /// <summary>The set isn't whole any more.</summary>
    public void TryRemoveBonusEffect(GearComponent? item)
    {
        if (currentBonusEffect == "")
            return;
        if (!appliedBonusesEffects.Remove(currentBonusEffect, out var effects))
        {
            Log.Warning($"Unable to remove effect for set fully equiped. Invalid effect id ({currentBonusEffect})");
            return;
        }
        EffectManager.instance.RemoveEffects(effects);
        currentBonusEffect = "";
    }

    public void SaveSetCompletionOnModel(string setName)
    {
        if (Model != null)
            Model.complete = setName;
    }

    public void ClearAppliedEffects()
    {
        // The effects are handed back before the dictionaries are emptied, for without the lists
        // they couldn't be removed. The model stays as it is, so ApplyEffectForAllEquipedItems can
        // bring back the effects of the worn pieces.
        foreach (var applied in new[] { appliedItemsEffects, appliedBonusesEffects, appliedBadgesEffects })
        {
            foreach (var effects in applied.Values)
                EffectManager.instance.RemoveEffects(effects);
            applied.Clear();
        }
        currentBonusEffect = "";
    }

    void PutOn(GearComponent item)
    {
        // Empties the place first, which keeps it to one piece. Listeners hear of the old piece
        // coming off before the new one goes on.
        TryUnequipItemByPieceType(item.gearPiece, out _);
        Model!.equiped!.Add(item.name);
        Events.GearItemEquiped(item);
        SessionManager.instance.SaveUser();
    }

    void ApplyItemEffect(GearComponent? item, bool restored)
    {
        if (item?.effects == null)
            Log.Warning(item == null ? "Unable to apply effect. Null gear item" : $"Unable to apply effect. Null gear effect for '{item.name}' item");
        else if (appliedItemsEffects.ContainsKey(item.name))
            Log.Warning($"Unable to apply effect. Effect alrady active for '{item.name}' item");
        else
            appliedItemsEffects[item.name] = EffectManager.instance.ApplyEffects(item.effects, GetEffectSource(item), 1, restored);
    }

    static string? GetEffectSource(GearComponent component)
    {
        // A piece called hat becomes GearItem-hat. The prefix keeps it apart from a badge of the
        // same name, since names are unique only within a type.
        var prefix = component.type switch
        {
            GearComponentType.item => "GearItem",
            GearComponentType.badge => "GearBadge",
            GearComponentType.bonus => "GearReward",
            _ => null,
        };
        if (prefix == null)
            Log.Warning("Unable to format the effect source. Invalid gear item type");
        return prefix == null ? null : $"{prefix}-{component.name}";
    }
}
