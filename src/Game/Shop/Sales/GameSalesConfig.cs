namespace Quillfen;

public enum GameSaleItemType
{
    None = 0,
    IAP = 1,
    Shop = 2,
    Claim = 3,
}

public enum GameSaleItemAction
{
    None = 0,
    GoToShop = 1,
    GoToEvent = 2,
}

/// <summary>Offers that come to the player, one after another.</summary>
public sealed class GameSalesConfig
{
    public List<Parameters>? prereqs;
    /// <summary>The fewest seconds between two of them that come unasked.</summary>
    public int interstitialCooldown;
    /// <summary>The first one with something to offer wins.</summary>
    public List<GameSaleChainConfig> saleChains = [];
    public SurfacingSaleConfig? surfacingSales;
}

/// <summary>A series of sales. The last one whose conditions hold is on.</summary>
public sealed class GameSaleChainConfig
{
    public string name = "";
    /// <summary>While one of the type "regular" is on, the chief of staff's strip may sell its first bundle.</summary>
    public string? type;
    public List<GameSaleConfig> sales = [];

    public GameSaleConfig? activeSale { get; private set; }
    public int activeSaleIndex { get; private set; }

    public void UpdateActiveSale()
    {
        activeSale = sales.FindLast(sale => PrerequisiteHelper.CheckPrerequisites(sale.prereqs));
        activeSaleIndex = activeSale == null ? 0 : sales.IndexOf(activeSale);
    }

    public int GetTotalSaleCount() => sales.Count;

    /// <summary>Until the last of its sales is over.</summary>
    public int GetTimeLeftToEnd() => sales.LastOrDefault()?.GetTimeLeftToEnd() ?? 0;
}

/// <summary>Sales that take turns when no chain has anything to offer.</summary>
public sealed class SurfacingSaleConfig
{
    public string name = "";
    public List<GameSaleConfig> sales = [];

    /// <summary>Those whose turn may come, once for every bundle that the player has room for.</summary>
    public List<GameSaleConfig> activeSales { get; private set; } = [];

    public void UpdateActiveSales() => activeSales =
    [
        .. from sale in sales
           where PrerequisiteHelper.CheckPrerequisites(sale.prereqs)
           from bundle in sale.saleItems.SelectMany(row => row.iapBundles ?? [])
           where IAPManager.instance.GetBundleConfig(bundle) is { } config && config.rewards.TrueForAll(HasRoomFor)
           select sale,
    ];

    public int GetCurrentIndex() => UserManager.instance.GetCounter("SurfacingSaleIndex", GameMode.Default);

    public void SetCurrentIndex(int value) => UserManager.instance.SetCounter("SurfacingSaleIndex", value, GameMode.Default);

    public int GetTotalActiveSaleCount() => activeSales.Count;

    public int GetTotalSaleCount() => sales.Count;

    static bool HasRoomFor(RewardConfig reward) => reward.type switch
    {
        RewardType.Item => RewardHelper.WithinItemRewardLimits(reward, 1),
        RewardType.Spell => RewardHelper.WithinSpellRewardLimits(reward),
        _ => true,
    };
}

public sealed class GameSaleConfig
{
    /// <summary>Unique among those of all chains.</summary>
    public string name = "";
    public List<Parameters>? prereqs;
    public List<GameSaleItemConfig> saleItems = [];
    public bool overrideCooldown;
    public int interstitialCooldownOverride;
    public string? zararOda_sprite;
    public string? backgound_sprite;

    int m_startTimestamp = -1;
    int m_endTimestamp = -1;

    /// <summary>Server time; 0 without a date, also of the end.</summary>
    public int GetStartTimestamp() => m_startTimestamp < 0 ? m_startTimestamp = OfferDates.GetStart(prereqs) : m_startTimestamp;

    public int GetEndTimestamp() => m_endTimestamp < 0 ? m_endTimestamp = OfferDates.GetEnd(prereqs) : m_endTimestamp;

    /// <summary>Below zero once it is over.</summary>
    public int GetTimeLeftToStart() => TimeHelper.GetTimeRemainingUntilEvent(GetStartTimestamp());

    public int GetTimeLeftToEnd() => TimeHelper.GetTimeRemainingUntilEvent(GetEndTimestamp());
}

/// <summary>A row of a sale: bundles to buy, hints at what the shop has, or a gift.</summary>
public sealed class GameSaleItemConfig
{
    public GameSaleItemType type;
    public GameSaleItemAction action;
    /// <summary>The first one that can be bought is offered.</summary>
    public List<string>? iapBundles;
    public List<string>? shopHighlights;
    public List<RewardConfig>? claimableRewards;

    GameSaleChainConfig? m_grandparent;
    GameSaleConfig? m_parent;
    int m_index;

    /// <summary>Tells the row where it stands, and the log what it lacks.</summary>
    public void Initialize(GameSaleChainConfig grandparentConfig, GameSaleConfig parentConfig, int indexInParent)
    {
        (m_grandparent, m_parent, m_index) = (grandparentConfig, parentConfig, indexInParent);
        switch (type)
        {
            case GameSaleItemType.Claim when claimableRewards is not { Count: > 0 }:
                Warn("No claimable rewards found.");
                break;
            case GameSaleItemType.Shop:
                if (action == GameSaleItemAction.None)
                    Warn("No shop action specified.");
                if (shopHighlights is not { Count: > 0 })
                    Warn("No shop highlights found.");
                break;
            case GameSaleItemType.IAP when iapBundles is not { Count: > 0 }:
                Warn("No IAP Bundles found.");
                break;
            case GameSaleItemType.None:
                Warn("Unsupported sale item type " + type);
                break;
        }
    }

    /// <summary>Null for a row of no chain: such a gift can't be given.</summary>
    public string? GetClaimRewardCounterKey() => m_parent == null ? null : $"claim_{m_parent.name}_{m_index}";

    public string GetTrackingContext() => m_parent == null ? "" : $"{m_grandparent!.name};{m_parent.name}";

    public void Warn(string message) => Log.Warning($"{m_parent?.name} ({m_index}): {message}");
}
