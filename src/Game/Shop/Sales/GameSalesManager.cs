namespace Quillfen;

/// <summary>
/// Sales that the game brings to the player. Of the chains the first one with something to offer is on; when it has nothing to show, those that surface take turns.
/// </summary>
public sealed partial class GameSalesManager : ManagerSingleton<GameSalesManager>
{
    /// <summary>Seconds.</summary>
    public const float UPDATE_INTERVAL = 1;

    const string SHOP_SEEN_TIMER = "ShopInterstitialSeen";
    const string SURFACING_SEEN_TIMER = "SurfacingInterstitialSeen";

    readonly Interval m_updates = new(UPDATE_INTERVAL, atOnce: false);

    public GameSalesConfig? config { get; private set; }

    /// <summary>Those of all chains.</summary>
    public Dictionary<string, GameSaleConfig> gameSaleConfigsByName { get; } = [];
    public GameSaleChainConfig? activeSaleChain { get; private set; }

    // ---- Questions ----

    public bool IsEnabled() => config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public bool IsSaleActive(string saleName) => activeSaleChain?.activeSale?.name == saleName;

    public GameSaleConfig? GetGameSaleConfig(string saleName) => gameSaleConfigsByName.GetValueOrDefault(saleName);

    /// <summary>What the row offers now, or null.</summary>
    public IAPBundleConfig? GetActiveIAPBundle(GameSaleItemConfig? saleItem) => FindBundle(saleItem, IAPManager.instance.IsBundleActive);

    public IAPBundleConfig? GetPurchasedIAPBundle(GameSaleItemConfig? saleItem) => FindBundle(saleItem, IAPManager.instance.HasPurchasedBundle);

    public RewardConfig? GetRewardToDisplay(GameSaleItemConfig? saleItem) => saleItem?.claimableRewards?.FirstOrDefault();

    public bool CanClaimRewards(GameSaleItemConfig saleItem) => GetRewardToDisplay(saleItem) != null
        && saleItem.GetClaimRewardCounterKey() is { } key && UserManager.instance.GetCounter(key, GameMode.Default) < 1;

    public bool HasClaimableRewards() => activeSaleChain?.activeSale?.saleItems.Exists(CanClaimRewards) == true;

    public bool CanShowGameSalesDialog() => activeSaleChain?.activeSale != null;

    public bool CanShowSurfacingSales() => config?.surfacingSales is { sales.Count: > 0 };

    public int GetInterstitialSeenTimer() => UserManager.instance.GetTimer(SHOP_SEEN_TIMER, 0, GameMode.Default);

    public void SetInterstitialSeenTimer(int value) => UserManager.instance.SetTimer(SHOP_SEEN_TIMER, value, GameMode.Default);

    public int GetSurfacingInterstitialSeenTimer() => UserManager.instance.GetTimer(SURFACING_SEEN_TIMER, 0, GameMode.Default);

    public void SetSurfacingInterstitialSeenTimer(int value) => UserManager.instance.SetTimer(SURFACING_SEEN_TIMER, value, GameMode.Default);

    public void UpdateActiveSaleChain() => activeSaleChain = config?.saleChains.Find(chain =>
    {
        chain.UpdateActiveSale();
        return chain.activeSale != null;
    });

    // ---- Gifts ----

    /// <summary>Gives what the row has for nothing, once.</summary>
    public bool ClaimRewards(GameSaleItemConfig? saleItem)
    {
        if (WhyNotClaim(saleItem) is { } trouble)
        {
            Log.Warning($"GameSalesManager: Unable to claim reward, {trouble}.");
            return false;
        }
        var report = new EconomyAnalyticsEvent
        {
            type = "GameSales",
            summary = RewardHelper.SummarizeRewards(saleItem!.claimableRewards),
            context = saleItem.GetTrackingContext(),
        };
        if (!RewardHelper.ApplyRewards(saleItem.claimableRewards, 1, 0, true, null))
            return false; // There was no room for it; another day there may be.
        UserManager.instance.SetCounter(saleItem.GetClaimRewardCounterKey()!, 1, GameMode.Default);
        SessionManager.instance.SaveUser();
        AnalyticsHelper.TrackEvent(report);
        return true;
    }

    // ---- Coming unasked ----

    /// <summary>Shows a sale to a player who has just come back, if one is due, and answers with its dialog.</summary>
    public GameSalesDialog? TryShowGameSalesDialogAsInterstitial(string trackingOrigin)
    {
        if (config == null || !TutorialManager.instance.IsFTUEFinished())
            return null;
        UpdateActiveSaleChain();
        if (activeSaleChain is { activeSale: { } sale } chain && IsWorthShowing(sale) && IsDue(GetInterstitialSeenTimer(), sale))
            return Show(dialog => dialog.Populate(chain, trackingOrigin));
        return TryShowSurfacingSale(trackingOrigin);
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        gameSaleConfigsByName.Clear();
        activeSaleChain = null;
        config = ConfigManager.instance.GetConfig<GameSalesConfig>("config", "game_sales");
        foreach (var chain in config?.saleChains ?? [])
        {
            foreach (var sale in chain.sales)
            {
                for (var i = 0; i < sale.saleItems.Count; i++)
                    sale.saleItems[i].Initialize(chain, sale, i);
                if (!gameSaleConfigsByName.TryAdd(sale.name, sale))
                    Log.Warning($"Two sales are called {sale.name}; the second one can't be found by its name.");
            }
        }
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        UpdateActiveSaleChain();
        config?.surfacingSales?.UpdateActiveSales();
        m_updates.Restart();
    }

    protected override void Update()
    {
        if (GameManager.IsReady() && IsEnabled() && m_updates.IsOver())
            UpdateActiveSaleChain();
    }

    static IAPBundleConfig? FindBundle(GameSaleItemConfig? saleItem, Func<IAPBundleConfig, bool> suits)
    {
        foreach (var name in saleItem?.iapBundles ?? [])
        {
            if (IAPManager.instance.GetBundleConfig(name) is not { } bundle)
                Log.Warning("GameSalesManager: Unable to find iap bundle " + name);
            else if (suits(bundle))
                return bundle;
        }
        return null;
    }

    static string? WhyNotClaim(GameSaleItemConfig? saleItem)
    {
        if (saleItem == null)
            return "sale item config is null";
        if (saleItem.claimableRewards is not { Count: > 0 })
            return "reward is empty";
        if (saleItem.GetClaimRewardCounterKey() is not { } key)
            return "claim counter key is null";
        return UserManager.instance.GetCounter(key, GameMode.Default) > 0 ? "reward already claimed" : null;
    }

    /// <summary>At least one of its rows has something for the player.</summary>
    bool IsWorthShowing(GameSaleConfig sale) => sale.saleItems.Exists(row => row.type switch
    {
        GameSaleItemType.IAP => GetActiveIAPBundle(row) != null,
        GameSaleItemType.Claim => CanClaimRewards(row),
        GameSaleItemType.Shop => true,
        _ => ShowAnyway(row.type),
    });

    static bool ShowAnyway(GameSaleItemType type)
    {
        Log.Warning($"Unsupported GameSaleItemType {type}, showing interstitial anyway.");
        return true;
    }

    bool IsDue(int lastSeen, GameSaleConfig sale) =>
        TimeHelper.GetTimeRemainingUntilEvent(lastSeen + (sale.overrideCooldown ? sale.interstitialCooldownOverride : config!.interstitialCooldown)) <= 0;

    GameSalesDialog? TryShowSurfacingSale(string trackingOrigin)
    {
        if (!CanShowSurfacingSales())
            return null;
        var pool = config!.surfacingSales!;
        pool.UpdateActiveSales();
        if (pool.GetTotalActiveSaleCount() == 0)
            return null;
        if (pool.GetCurrentIndex() >= pool.GetTotalActiveSaleCount())
            pool.SetCurrentIndex(0);
        var index = pool.GetCurrentIndex();
        var sale = pool.activeSales[index];
        if (!IsWorthShowing(sale) || !IsDue(GetSurfacingInterstitialSeenTimer(), sale))
            return null;
        var dialog = Show(dialog => dialog.Populate(pool, trackingOrigin));
        if (dialog == null)
            return null;
        pool.SetCurrentIndex(index + 1);
        SetSurfacingInterstitialSeenTimer(TimeManager.instance.serverTime);
        return dialog;
    }

    /// <summary>A dialog that can't open costs the sale nothing of its turn.</summary>
    GameSalesDialog? Show(Action<GameSalesDialog> populate)
    {
        var dialog = DialogHelper.Open(populate);
        if (dialog != null)
            SetInterstitialSeenTimer(TimeManager.instance.serverTime);
        return dialog;
    }
}
