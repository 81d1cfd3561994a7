namespace Quillfen;

/// <summary>
/// What the player buys once and keeps until the next retirement: the catalogue of the mode being played, what of it is on offer, the purchases, and the
/// effects that they have.
/// </summary>
public sealed partial class UpgradeManager : ManagerSingleton<UpgradeManager>
{
    /// <summary>Raised with each upgrade that was bought.</summary>
    public readonly Callbacks<UpgradeItemConfig> upgradePurchasedCallbacks = new();

    readonly Dictionary<string, UpgradeItemConfig> upgradeItemConfigsByName = [];
    readonly HashSet<string> appliedUpgrades = [];
    readonly Dictionary<string, BaseEffect> appliedEffects = [];

    public UpgradesConfig? config { get; private set; }

    /// <summary>In the order of the files and of the entries in them; null before they are loaded.</summary>
    public List<UpgradeItemConfig>? upgradeItemConfigs { get; private set; }

    // ---- What there is, and what the player has ----

    public UpgradeItemConfig? GetUpgradeItemConfig(string upgradeName)
    {
        if (upgradeItemConfigsByName.TryGetValue(upgradeName, out var upgrade))
            return upgrade;
        Log.Warning("config map does not contain " + upgradeName + ".");
        return null;
    }

    /// <summary>When each upgrade was bought, as the profile keeps it; null without one.</summary>
    public Dictionary<string, int>? GetUpgrades() => UserManager.instance.GetUser(GameMode.None) is { } user ? user.upgrades ??= [] : null;

    public int GetUpgradeCreatedAt(string upgradeName) => UserManager.instance.GetUser(GameMode.None)?.upgrades?.GetValueOrDefault(upgradeName) ?? 0;

    public void SetUpgradeCreatedAt(string upgradeName, int createdAt)
    {
        if (GetUpgrades() is { } upgrades)
            upgrades[upgradeName] = createdAt;
    }

    public bool HasCompletedUpgrade(string upgradeName) => GetUpgradeCreatedAt(upgradeName) > 0;

    public int GetCurrentUpgradesCount() => GetUpgrades()?.Count ?? 0;

    /// <summary>It outlives a retirement.</summary>
    public bool IsPermanent(string upgradeName) => GetUpgradeItemConfig(upgradeName)?.permanent == true;

    public bool AllowBuyAllUpgrades() =>
        config != null && CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.None) >= config.buyAllUnlockLevel;

    /// <summary>What is on offer now, in the order of the catalogue.</summary>
    public List<UpgradeItemConfig>? GetPurchasableUpgradeItemConfigs()
    {
        if (upgradeItemConfigs != null)
            return upgradeItemConfigs.FindAll(IsPurchasable);
        Log.Error("UpgradeManager GetPurchasableUpgradeItemConfigs config is null.");
        return null;
    }

    public bool HasUnpurchasedUpgradeWithCostType(string resourceType) =>
        upgradeItemConfigs?.Exists(upgrade => IsPurchasable(upgrade) && upgrade.adjustedCost!.ContainsKey(resourceType)) == true;

    public bool BoughtAllUpgrades() => upgradeItemConfigs?.Exists(IsPurchasable) != true;

    /// <summary>It is on offer: whether the player can pay for it is another question.</summary>
    public bool IsPurchasable(UpgradeItemConfig upgrade) => !string.IsNullOrEmpty(upgrade.effectType) && upgrade.adjustedCost != null
        && !HasCompletedUpgrade(upgrade.name) && PrerequisiteHelper.CheckPrerequisites(upgrade.prereqs);

    // ---- Buying ----

    public bool PurchaseUpgrade(string upgradeName)
    {
        if (FindReasonAgainst(upgradeName) is { } reason)
        {
            Log.Error(reason);
            return false;
        }
        var upgrade = upgradeItemConfigsByName[upgradeName];
        // Made first, as it compares the amounts before and after.
        var payment = CreatePaymentEvent(upgrade);
        ApplyUpgrade(upgrade);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_UPGRADES_PURCHASED, 1, GameMode.None);
        ResourceManager.instance.ModifyResources(upgrade.adjustedCost, null, subtract: true, GameMode.None);
        SetUpgradeCreatedAt(upgradeName, Math.Max(1, TimeManager.instance.serverTime));
        upgradePurchasedCallbacks.Raise(upgrade);
        SessionManager.instance.SaveUser();
        if (payment != null)
            AnalyticsHelper.TrackEvent(payment);
        AchievementManager.instance.NotifyUpgradePurchased(GetCurrentUpgradesCount());
        return true;
    }

    public bool ApplyUpgrade(string upgradeName)
    {
        if (GetUpgradeItemConfig(upgradeName) is { } upgrade)
            return ApplyUpgrade(upgrade);
        Log.Error("upgrade config for " + upgradeName + " is null.");
        return false;
    }

    public bool ApplyUpgrade(UpgradeItemConfig? upgrade)
    {
        if (upgrade == null)
        {
            Log.Error("upgrade config is null.");
            return false;
        }
        appliedUpgrades.Add(upgrade.name);
        if (EffectManager.instance.ApplyEffect(upgrade.effectType, upgrade.effectOptions, $"Upgrade-{upgrade.name}-{upgrade.effectType}", 0) is { } effect)
            appliedEffects[upgrade.name] = effect;
        return true;
    }

    /// <summary>What an upgrade that the player has does for the game; null for others.</summary>
    public BaseEffect? GetAppliedEffect(string upgradeName) => appliedEffects.GetValueOrDefault(upgradeName);

    public void ResetAppliedUpgrades()
    {
        appliedUpgrades.Clear();
        EffectManager.instance.RemoveEffects(appliedEffects.Values);
        appliedEffects.Clear();
        if (UpgradeNotificationProcess.instance != null)
            UpgradeNotificationProcess.instance.Reset();
    }

    /// <summary>To be called after an ascension, which changes all prices.</summary>
    public void ResetAllUpgraesAdjustedCost() => upgradeItemConfigs?.ForEach(upgrade => upgrade.ResetAdjustedCost());

    // ---- Life ----

    public override Steps PreInitialize()
    {
        upgradeItemConfigs = null;
        upgradeItemConfigsByName.Clear();
        config = LoadModeConfig("upgrades", template => template.GetUpgradesConfig());
        if (config == null)
        {
            Log.Error("Unable to load upgrade config.");
            yield break;
        }
        LoadCatalogue(config);
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        TakeGifts();
        foreach (var (upgrade, _) in GetUpgrades()?.Where(bought => bought.Value > 0).ToArray() ?? [])
            ApplyUpgrade(upgrade);
    }

    protected override void TearDown()
    {
        ResetAppliedUpgrades();
        ResetAllUpgraesAdjustedCost();
    }

    /// <summary>What an ascension brings for nothing is simply there, with no row to tap.</summary>
    void TakeGifts()
    {
        foreach (var gift in upgradeItemConfigs?.Where(upgrade => upgrade.permanent && upgrade.cost == null && IsPurchasable(upgrade)) ?? [])
            SetUpgradeCreatedAt(gift.name, Math.Max(1, TimeManager.instance.serverTime));
    }

    void LoadCatalogue(UpgradesConfig from)
    {
        upgradeItemConfigs = [];
        foreach (var file in from.upgrades ?? [])
        {
            if (ConfigManager.instance.GetConfig<List<UpgradeItemConfig>>("config/upgrades", file) is not { } upgrades)
            {
                Log.Error("unable to load upgrade config file " + file + ".");
                continue;
            }
            foreach (var upgrade in upgrades)
            {
                if (upgradeItemConfigsByName.TryAdd(upgrade.name, upgrade))
                    upgradeItemConfigs.Add(upgrade);
                else
                    Log.Warning("Duplicate upgrade " + upgrade.name);
            }
        }
    }

    /// <summary>Null for what can be bought now.</summary>
    string? FindReasonAgainst(string upgradeName)
    {
        if (GetUpgrades() == null)
            return "user model is null.";
        if (appliedUpgrades.Contains(upgradeName))
            return "upgrade " + upgradeName + " already purchased.";
        if (GetUpgradeItemConfig(upgradeName) is not { } upgrade)
            return "upgrade config for " + upgradeName + " is null.";
        return ResourceManager.instance.HasResourceAmounts(upgrade.adjustedCost) ? null : "not enough resources for " + upgradeName + ".";
    }

    /// <summary>Only what is paid with the resources of a live event is told of.</summary>
    static EconomyAnalyticsEvent? CreatePaymentEvent(UpgradeItemConfig upgrade) =>
        GameManager.instance.gameMode == GameMode.UserEvent && UserEventManager.instance.HasActivatedEvent() && upgrade.HasEventResourceCost()
            ? new() { type = "EventUpgrade", summary = "vorn_" + upgrade.name, context = UserEventManager.instance.GetActivatedScheduleName() ?? "" }
            : null;
}
