using System.Globalization;

namespace Quillfen;

/// <summary>
/// In events the player wears one thing out of the main box, and raises what he wears. A level makes the effects of a thing so many times as strong, and
/// those of the worn one count several times more.
/// </summary>
public sealed partial class EnchantmentManager : ManagerSingleton<EnchantmentManager>
{
    const string EQUIPPED_ITEM = "equippedItem";

    public static readonly Callbacks OnItemEquipped = new();

    GachaBoxConfig? m_gachaConfig;

    /// <summary>Null where nothing can be worn.</summary>
    public EnchantmentConfig? config { get; private set; }
    public GachaBoxItemConfig? equipedItem { get; private set; }

    /// <summary>What a retirement does to the item that is worn.</summary>
    public Action? OnRetire { get; private set; }

    public bool IsEnabled() => config != null;

    /// <summary>The item that the worn one stands for, or "".</summary>
    public string GetItemName() => GetItemName(equipedItem);

    public static string GetItemName(GachaBoxItemConfig? boxItemConfig) => RewardHelper.GetItemRewardNameOnIndex(boxItemConfig?.rewards ?? [], 0) ?? "";

    /// <summary>From 1 on.</summary>
    public int GetLevelForItem(string itemName) => Math.Max(UserManager.instance.GetCounter(LevelKey(itemName), GameMode.UserEvent), 1);

    public int GetLevelForEquippedItem() => equipedItem == null ? 1 : GetLevelForItem(GetItemName());

    // ---- Raising ----

    /// <summary>What the next level of the worn item costs: the recipe of its rarity says which resources pay, and how steeply it rises.</summary>
    public List<CostConfig> CalculateCost()
    {
        if (config?.recipes.FindLast(recipe => recipe.name == equipedItem?.rarity.ToString()) is not { } recipe)
            return [];
        var power = MathF.Pow(recipe.baseValue, MathF.Max(recipe.expMultiplier * GetLevelForEquippedItem(), 1));
        var amount = power < int.MaxValue ? (int)power : int.MaxValue;
        return recipe.costs.ConvertAll(cost => new CostConfig
        {
            type = cost.type,
            parameters = new(cost.parameters ?? []) { ["resourceAmount"] = amount.ToString(CultureInfo.InvariantCulture) },
        });
    }

    /// <summary>Pays, and raises the worn item by a level. Answers whether it did.</summary>
    public bool LevelUpItem(List<CostConfig> costs)
    {
        using var craft = Transaction.TryBeginPurchase(nameof(LevelUpItem));
        var isRaised = false;
        craft?.Commit(() =>
        {
            isRaised = equipedItem != null && CostHelper.DeductCosts(costs, 1);
            if (!isRaised)
                return;
            UserManager.instance.SetCounter(LevelKey(GetItemName()), GetLevelForEquippedItem() + 1, GameMode.UserEvent);
            UserManager.instance.ModifySavedStat("enchantment_item_upgrade", 1, GameMode.UserEvent);
            RefreshCurrentEffect();
        });
        return isRaised;
    }

    // ---- Wearing ----

    public void EquipItem(GachaBoxItemConfig boxItemConfig)
    {
        // Both have worked with other strengths until now.
        RemoveEffect(boxItemConfig);
        var previous = equipedItem;
        UserManager.instance.SetTag(EQUIPPED_ITEM, boxItemConfig.name, GameMode.UserEvent);
        RefreshEquippedItem();
        AddCurrentEffect();
        if (previous != null)
            RevertEquipedEffect(previous);
    }

    /// <summary>Finds the worn item again by what the profile says.</summary>
    public void RefreshEquippedItem()
    {
        var name = UserManager.instance.GetTag(EQUIPPED_ITEM, "", GameMode.UserEvent);
        if (!string.IsNullOrEmpty(name) && m_gachaConfig?.completionItem is { } last)
            equipedItem = last.name == name ? last : m_gachaConfig.GetBoxItemConfig(name);
        OnItemEquipped.Raise();
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.ItemEquipped();
    }

    public void ResetEquipedItemForRetire()
    {
        equipedItem = null;
        UserManager.instance.SetTag(EQUIPPED_ITEM, "", GameMode.UserEvent);
    }

    public void RemoveCurrentEffect() => RemoveEffect(equipedItem);

    public void AddCurrentEffect() => AddEffect(equipedItem);

    public void RefreshCurrentEffect() => RevertEquipedEffect(equipedItem);

    public void RemoveEffect(GachaBoxItemConfig? boxItemConfig)
    {
        if (GetItemName(boxItemConfig) is { Length: > 0 } item)
            ItemManager.instance.RemoveItemEffects(item);
    }

    /// <summary>Gives the effects of an item anew, with the strength that it has now.</summary>
    public void RevertEquipedEffect(GachaBoxItemConfig? boxItemConfig)
    {
        RemoveEffect(boxItemConfig);
        AddEffect(boxItemConfig);
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        config = LoadEventConfig(template => template.GetEnchantmentConfig());
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        OnRetire = ResetEquipedItemForRetire;
        equipedItem = null; // What was worn in the last event stays there.
        m_gachaConfig = GachaBoxManager.instance.GetGachaBoxConfig(0);
        RefreshEquippedItem();
    }

    static void AddEffect(GachaBoxItemConfig? boxItemConfig)
    {
        if (GetItemName(boxItemConfig) is { Length: > 0 } item)
            ItemManager.instance.ApplyItemEffects(item, false);
    }

    static string LevelKey(string itemName) => itemName + "_level";
}
