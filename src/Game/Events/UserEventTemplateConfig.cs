namespace Quillfen;

/// <summary>
/// What an event is: the files that take the place of the campaign's configs while it is played. Its resources and items come on top of the campaign's;
/// a feature that may do without a file is absent from the event.
/// </summary>
public sealed class UserEventTemplateConfig
{
    public string name = "";
    /// <summary>Dresses the narrator for the event.</summary>
    public string? zararOdaSuffix;
    public string resources = "";
    public string investments = "";
    public string? investmentSpeedBoost;
    public string upgrades = "";
    public string endorsements = "";
    public string candidates = "";
    public string ads = "";
    public string shop = "";
    public string contractShop = "";
    public string iap = "";
    public string scalableBoxes = "";
    public string trophies = "";
    public string? items;
    public string? crafting;
    public string? gachaBoxes;
    public string? eventLeaderboard;
    public string? progressionLeaderboard;
    public string? gambling;
    public string? enchantment;
    public string? politicians;

    // Every event has these.
    public ResourcesConfig? GetResourcesConfig() => GetConfig<ResourcesConfig>(resources);

    public InvestmentsConfig? GetInvestmentsConfig() => GetConfig<InvestmentsConfig>(investments);

    public UpgradesConfig? GetUpgradesConfig() => GetConfig<UpgradesConfig>(upgrades);

    public EndorsementsConfig? GetEndorsementsConfig() => GetConfig<EndorsementsConfig>(endorsements);

    public CandidatesConfig? GetCandidatesConfig() => GetConfig<CandidatesConfig>(candidates);

    public AdsConfig? GetAdsConfig() => GetConfig<AdsConfig>(ads);

    public ShopConfig? GetShopConfig() => GetConfig<ShopConfig>(shop);

    public ContractShopConfig? GetContractShopConfig() => GetConfig<ContractShopConfig>(contractShop);

    public IAPConfig? GetIapConfig() => GetConfig<IAPConfig>(iap);

    public ShopScalableBoxesConfig? GetScalableBoxesConfig() => GetConfig<ShopScalableBoxesConfig>(scalableBoxes);

    public TrophiesConfig? GetTrophiesConfig() => GetConfig<TrophiesConfig>(trophies);

    // Some have these.
    public InvestmentSpeedBoostConfig? GetInvestmentSpeedBoostConfig() => GetOptional<InvestmentSpeedBoostConfig>(investmentSpeedBoost);

    public ItemsConfig? GetItemsConfig() => GetOptional<ItemsConfig>(items);

    public CraftingConfig? GetCraftingConfig() => GetOptional<CraftingConfig>(crafting);

    public CraftingConfig? GetGamblingConfig() => GetOptional<CraftingConfig>(gambling);

    public EnchantmentConfig? GetEnchantmentConfig() => GetOptional<EnchantmentConfig>(enchantment);

    public PoliticianSystemConfig? GetPoliticianConfig() => GetOptional<PoliticianSystemConfig>(politicians);

    public GachaBoxesConfig? GetGachaBoxesConfig() => GetOptional<GachaBoxesConfig>(gachaBoxes);

    public ProgressionLeaderboardConfig? GetEventLeaderboardConfig() => GetOptional<ProgressionLeaderboardConfig>(eventLeaderboard);

    public ProgressionLeaderboardConfig? GetProgressionLeaderboardConfig() => GetOptional<ProgressionLeaderboardConfig>(progressionLeaderboard);

    /// <summary>Null, with the reason logged, where there is no such file.</summary>
    public T? GetConfig<T>(string? configFilename) where T : class
    {
        if (string.IsNullOrEmpty(configFilename))
        {
            Log.Warning(name + ": filename is null or empty");
            return null;
        }
        var config = ConfigManager.instance.GetConfig<T>("config/user_events", configFilename);
        if (config == null)
            Log.Warning($"{name}: unable to load file {configFilename}");
        return config;
    }

    T? GetOptional<T>(string? configFilename) where T : class => string.IsNullOrEmpty(configFilename) ? null : GetConfig<T>(configFilename);
}
