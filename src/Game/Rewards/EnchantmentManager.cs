namespace Quillfen;

/// <summary>The event item that the player wears and raises. Nothing can be worn yet.</summary>
public sealed partial class EnchantmentManager : ManagerSingleton<EnchantmentManager>
{
    public GachaBoxItemConfig? equipedItem { get; private set; }

    public bool IsEnabled() => false;

    /// <summary>The item that the worn one stands for.</summary>
    public string GetItemName() => RewardHelper.GetItemRewardNameOnIndex(equipedItem?.rewards ?? [], 0) ?? "";

    public int GetLevelForItem(string itemName) => Math.Max(UserManager.instance.GetCounter(itemName + "_level", GameMode.UserEvent), 1);
}
