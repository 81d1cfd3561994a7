namespace Quillfen;

public enum ShopItemPurchaseType
{
    None = 0,
    IAP = 1,
    Resource = 2,
    OfferWall = 3,
    SpellGroup = 4,
    ContractGroup = 5,
    GearGroup = 6,
    GearExchange = 7,
    FeaturedGroup = 8,
    NewGearGroup = 9,
    ConsumableGroup = 10,
    PermanentGroup = 11,
    HardCurrencyGroup = 12,
    Free = 13,
    UserEventSalesGroup = 14,
    PoliticianGroup = 15,
}

/// <summary>The kind of cell that shows an item.</summary>
public enum ShopGridItemType
{
    None = 0,
    ShopGridItem = 1,
    ShopTimedGridItem = 2,
    ShopScalableGridItem = 3,
    ShopFixedDateGridItem = 4,
    ShopStackeableAndTimedGridItem = 5,
    ShopSpellGridItem = 6,
    WeeklyTimedShopGridItem = 7,
    CooleableShopGridItem = 8,
    NewGearVerticalShopGridItem_Exchange = 9,
}

/// <summary>Something for sale, as the content writes it. Times are seconds. What follows from that is in ShopItemConfig.Rules.cs.</summary>
public partial class ShopItemConfig
{
    public enum DaysOfTheWeek
    {
        None = 0,
        Sunday = 1,
        Monday = 2,
        Tuesday = 3,
        Wednesday = 4,
        Thursday = 5,
        Friday = 6,
        Saturday = 7,
    }

    /// <summary>Its texts, pictures and marks in the profile are named after it; see also markName.</summary>
    public string name = "";
    public ShopGridItemType type;
    public string? group;
    /// <summary>The box within its section.</summary>
    public string? subGroupPointer;
    public ShopItemPurchaseType purchaseType;
    public string? gachaBoxReference;
    public List<Parameters>? prereqs;
    /// <summary>The rarity of the spare gear that pays for it.</summary>
    public GearRarity rarityExchange;
    public string? resourceType;
    public BigInteger resourceCost;
    public string? iapBundleName;
    public string? spellGroupName;
    public List<RewardConfig>? rewards;
    public bool isNew;
    public bool alwaysVisible;
    public ShopSaleConfig? saleOverride;
    public bool showPopup;
    public int interstitialCooldown;
    public int CountdownTimeForTimedItem;
    /// <summary>How often one can have it each year, if its dates come every year; 0 for no limit.</summary>
    public int yearlyLimit;
    /// <summary>The day of the event, counted from 1, on which it is offered.</summary>
    public int fixDayForEventItem;
    public bool hideInStore;
    /// <summary>Multiplies the price of each unit; 0 for no discount.</summary>
    public float discount;
    public bool isTutorialItem;
    public bool refreshOnAlignmentChange;
    public bool needsRefreshInShop;
    public DaysOfTheWeek activeOnDayOfTheWeek;
    /// <summary>How long it is offered, from the beginning of its day.</summary>
    public int duration;
    public int cooldownDuration;
}

public sealed class ShopSaleConfig
{
    /// <summary>The sale is on while they pass.</summary>
    public List<Parameters>? prereqs;
    public BigInteger saleCost;
}
