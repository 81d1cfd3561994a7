namespace Quillfen;

/// <summary>
/// What is for sale in the mode being played, and whether it can be had now. Buying is in ShopManager.Purchase.cs and its neighbours.
/// </summary>
public sealed partial class ShopManager : ManagerSingleton<ShopManager>
{
    /// <summary>The shop's header of the section that sells gold.</summary>
    const string HARD_CURRENCY_HEADER = "HardCurrencyGroupPanel";

    public static class ExchangeEvents
    {
        /// <summary>Spare gear was turned into something else.</summary>
        public static readonly Callbacks OnExchangeSuccess = new();
    }

    /// <summary>The day of the server for which weekly offers were last made ready.</summary>
    int m_day;

    public ShopConfig? config { get; private set; }
    public ShopScalableBoxesConfig? boxesConfig { get; private set; }
    public ContractShopConfig? contractConfig { get; private set; }

    /// <summary>The campaign's own, also while an event is played.</summary>
    public GearShopConfig? gearConfig { get; private set; }
    public Dictionary<string, ScalableBoxConfig> scalableBoxConfigsByName { get; } = [];
    public Dictionary<string, ShopItemConfig> cachedShopItemConfigsByName { get; } = [];

    public bool ShouldDisplayAllShopGroupsOpen()
    {
        if (config == null)
            Log.Warning("Unable to check configuration. Null config instance");
        return config is { displayAllShopGroupsOpen: true };
    }

    /// <summary>Brings the player to where gold is sold.</summary>
    public void OpenHardCurrencyPanel()
    {
        var pages = DialogGrid.instance;
        if (pages != null && pages.GetSelectedDialog() is not ShopDialog)
            pages.ShowDialog<ShopDialog>(true, null);
        var header = ShopDialog.instance == null ? null : ShopDialog.instance.GetShopGroupGridItemByName(HARD_CURRENCY_HEADER);
        if (header == null)
            Log.Warning("Unable to open hard currency panel. Null grid item");
        else
            header.OpenAndFocus();
    }

    public override Steps PreInitialize()
    {
        LoadConfigs();
        if (config == null)
        {
            Log.Error("Unable to load shop config.");
            yield break;
        }
        if (boxesConfig == null)
        {
            Log.Error("Unable to load shop BoxesConfig.");
            yield break;
        }
        ResetWeeklyItems();
        yield return Wait.Frame;
    }

    protected override void SetUp() => ExchangeEvents.OnExchangeSuccess.Add(SaveExchange);

    /// <summary>Who leaves the game open overnight has the new day's offer all the same.</summary>
    protected override void Update()
    {
        if (initialized && GameManager.IsReady() && TimeHelper.GetServerDay() != m_day)
            ResetWeeklyItems();
    }

    static void SaveExchange() => SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);

    /// <summary>The catalogue and its indexes change in one frame, so nobody finds half of it.</summary>
    void LoadConfigs()
    {
        config = LoadModeConfig("shop", template => template.GetShopConfig());
        boxesConfig = LoadModeConfig("shopscalableboxes", template => template.GetScalableBoxesConfig());
        contractConfig = LoadModeConfig("contractshop", template => template.GetContractShopConfig()) ?? contractConfig;
        if (GameManager.instance.gameMode == GameMode.Default)
            gearConfig = ConfigManager.instance.GetConfig<GearShopConfig>("config", "gearshop", suppressError: true);
        cachedShopItemConfigsByName.Clear();
        foreach (var item in GetCatalogue())
        {
            if (!cachedShopItemConfigsByName.TryAdd(item.name, item))
                Log.Warning($"Two shop items are called {item.name}; the second one can't be found by its name.");
        }
        scalableBoxConfigsByName.Clear();
        foreach (var box in boxesConfig?.boxes ?? [])
            scalableBoxConfigsByName[box.boxName] = box;
    }

    /// <summary>What was last bought more than a day ago can be bought anew.</summary>
    void ResetWeeklyItems()
    {
        var (users, now) = (UserManager.instance, TimeManager.instance.serverTime);
        m_day = TimeHelper.GetServerDay();
        foreach (var item in GetCatalogue().Concat(gearConfig?.items ?? []).Where(item => item.type == ShopGridItemType.WeeklyTimedShopGridItem))
        {
            var counter = PrerequisiteHelper.GetPrerequisites(item.prereqs, PrerequisiteType.COUNTER)?[0].Text(DictParserKey.STRING);
            if (counter != null && now - users.GetTimer(item.purchaseTimeKey, 0, GameMode.Default) > TimeHelper.DAY)
                users.SetCounter(counter, 0, GameMode.Default);
        }
    }
}
