namespace Quillfen;

/// <summary>What items do for the player who has them.</summary>
public sealed partial class ItemManager
{
    /// <summary>What else the change of a count can set going, by the name that content gives it.</summary>
    static readonly Dictionary<string, Action> s_actions = new()
    {
        ["AdManager.RefreshStackableBonuses"] = () =>
        {
            AdManager.instance.RefreshStackableBonuses();
            if (PointsPanel.instance != null)
                PointsPanel.instance.ReinitializeAdButton();
        },
    };

    /// <summary>By item.</summary>
    public Dictionary<string, List<BaseEffect>> appliedEffects { get; } = [];

    /// <summary>Items whose effects a feature has asked for: they last through restarts and changes of the count, until the feature takes them back.</summary>
    readonly HashSet<string> m_forced = [];

    public void ApplyItemEffects(string itemName, bool forceApply) => ApplyItemEffects(GetItemConfig(itemName), forceApply);

    /// <summary>Gives the effects of an item, as many times as the player has it. Those that wait for a feature need its force.</summary>
    public void ApplyItemEffects(ItemConfig? itemConfig, bool forceApply)
    {
        if (itemConfig == null)
            return;
        if (forceApply)
            m_forced.Add(itemConfig.name);
        // What is given while the game changes takes effect with all the others, when the stats stand that it works on.
        if (!initialized || !MayApply(itemConfig) || CountStacks(itemConfig) is not (> 0 and var stacks))
            return;
        // Asked first: a second set would carry the same ids, and taking it back would take the first one with it.
        if (appliedEffects.ContainsKey(itemConfig.name))
            Log.Warning($"Exception adding {itemConfig.name} item effect: it has been applied already.");
        else
            appliedEffects[itemConfig.name] = EffectManager.instance.ApplyEffects(itemConfig.effects!, "Item-" + itemConfig.name, stacks);
    }

    public void RemoveItemEffects(string itemName)
    {
        m_forced.Remove(itemName);
        TakeBack(itemName);
    }

    public void RemoveAllItemEffects()
    {
        foreach (var itemName in appliedEffects.Keys.ToList())
            TakeBack(itemName);
    }

    /// <summary>The politicians keep these effects themselves. Null when the card has none.</summary>
    public List<BaseEffect>? ApplyPoliticianItemEffects(Politician politician, int lvl)
    {
        var card = politician.ItemConfig;
        return card != null && EffectManager.instance.ApplyEffects(card.effects, "Item-" + card.name, lvl) is { Count: > 0 } effects ? effects : null;
    }

    public string LocalizeAppliedItemEffects(string itemName) => EffectTexts.Describe(appliedEffects.GetValueOrDefault(itemName));

    public void ExecuteItemAction(string actionName)
    {
        if (s_actions.TryGetValue(actionName, out var action))
            action();
        else
            Log.Warning("Unhandled item action " + actionName);
    }

    bool MayApply(ItemConfig item)
    {
        if (item.effects is not { Count: > 0 } || item.type is ItemType.Politician or ItemType.Candidate)
            return false;
        // Badges rest during events, and after an ascension the item that stands for them all does their work.
        if (item.type == ItemType.EventBadge && (GameManager.instance.gameMode == GameMode.UserEvent || AscensionManager.instance.IsPostAscension()))
            return false;
        return !item.forceApplyOnly || m_forced.Contains(item.name);
    }

    int CountStacks(ItemConfig item)
    {
        var limit = GetItemApplicationLimit(item);
        long stacks = limit < 1 ? GetItemCount(item) : Math.Min(GetItemCount(item), limit);
        var enchantment = EnchantmentManager.instance;
        stacks *= enchantment.GetLevelForItem(item.name);
        if (enchantment.IsEnabled() && enchantment.equipedItem != null && enchantment.GetItemName() == item.name)
            stacks *= GachaBoxManager.instance.GetGachaBoxConfig(0)?.enchantmentItemMultiplier ?? 1;
        return (int)Math.Clamp(stacks, int.MinValue, int.MaxValue);
    }

    void TakeBack(string itemName)
    {
        if (appliedEffects.Remove(itemName, out var effects))
            EffectManager.instance.RemoveEffects(effects);
    }
}
