using System.Globalization;

namespace Quillfen;

/// <summary>
/// Somebody whom the player can collect. Copies of the card lie among the items; so many of them and some of a resource raise the politician by a level.
/// </summary>
public sealed class Politician
{
    readonly GameMode m_gameMode;
    readonly PoliticianSystemConfig? m_config;

    /// <summary>Who is met for the first time gets the first level at once; a candidate also the first copy.</summary>
    public Politician(ItemConfig config, PoliticianSystemConfig? politicianConfig)
    {
        (ItemConfig, m_gameMode, m_config) = (config, config.gameMode, politicianConfig);
        if (GetLevel() <= 0)
            LevelUp();
        if (GetAmount() < 1 && config.type == ItemType.Candidate)
            IncAmount();
        LocalizedName = LocalizationManager.instance.GetText(("politician_name_" + config.name).ToLowerInvariant());
        CheckIfCanEnableUpgrade();
    }

    /// <summary>The card.</summary>
    public ItemConfig ItemConfig { get; }
    public string LocalizedName { get; }

    /// <summary>There were enough copies for the next level when that was last looked at.</summary>
    public bool CanUpgrade { get; private set; }

    string levelKey => $"politician_{ItemConfig.name.ToLowerInvariant()}_level";

    public int GetLevel() => UserManager.instance.GetCounter(levelKey, m_gameMode);

    public int GetAmount() => ItemManager.instance.GetItemCount(ItemConfig);

    public int GetMaxLevel()
    {
        if (m_config == null)
            return 0;
        return ItemConfig.type == ItemType.Candidate && m_config.lockDefaultCandidateLevel ? 1 : FindRecipe()?.maxLevel ?? 0;
    }

    public bool IsMaxLevel() => GetLevel() >= GetMaxLevel();

    /// <summary>What the next level costs; null at the top.</summary>
    public List<CostConfig>? GetCurrentUpgradeCost() => IsMaxLevel() ? null : FindRecipe()?.costs.ElementAtOrDefault(Math.Max(0, GetLevel()));

    public CostConfig? GetResourcesToUpgrade() => GetCurrentUpgradeCost()?.Find(cost => cost.type == CostType.Resource);

    /// <summary>Copies for the next level.</summary>
    public int GetCurrentAmountCost()
    {
        var copies = GetCurrentUpgradeCost()?.Find(cost => cost.type == CostType.Item && cost.parameters.Text("itemType") == nameof(ItemType.Politician));
        if (copies == null)
            Log.Info("There is no a valid item type to get the amount");
        return copies?.parameters.Whole("count") ?? 0;
    }

    public bool CheckIfCanEnableUpgrade() => CanUpgrade = !IsMaxLevel() && GetAmount() >= GetCurrentAmountCost();

    /// <summary>Copies and resource are both there.</summary>
    public bool CheckIfCanBuyUpgrade()
    {
        var (copies, canPay) = (GetAmount(), false);
        foreach (var cost in GetCurrentUpgradeCost() ?? [])
        {
            if (cost.type is CostType.Resource or CostType.Item)
                canPay = CostHelper.CanCoverPoliticianCost(cost, cost.type == CostType.Resource ? 1 : copies);
            if (!canPay)
                return false;
        }
        return canPay;
    }

    /// <summary>The player has met this politician.</summary>
    public bool CheckIfShouldBeEnable() => GetAmount() >= 1 || GetLevel() > 1;

    public bool CheckAlignment(string currentCandidateAlignment) =>
        string.Equals(ItemConfig.alignment ?? "", currentCandidateAlignment, StringComparison.OrdinalIgnoreCase);

    public bool EqualConfig(ItemConfig? config) => ReferenceEquals(ItemConfig, config);

    public bool EqualName(string? name) => ItemConfig.name == name;

    public void IncAmount() => ItemManager.instance.SetItemCount(ItemConfig, GetAmount() + 1, false);

    /// <summary>Sells the next level. False if it can't be paid, or while something else is under way.</summary>
    public bool Promote()
    {
        using var promotion = Transaction.TryBeginPurchase(nameof(Promote));
        if (promotion == null || !CheckIfCanBuyUpgrade())
            return false;
        promotion.Commit(() =>
        {
            LevelUp();
            UserManager.instance.ModifySavedStat(StatConstants.STAT_POLITICIAN_UPGRADE, 1, GameMode.UserEvent);
        });
        PoliticianEvents.PoliticianUpgrade(this);
        PoliticianManager.instance.RefreshPoliticiansEffects();
        return true;
    }

    /// <summary>Takes the price of the next level and gives the level. Whoever calls it has asked whether it can be paid.</summary>
    public void LevelUp()
    {
        var level = GetLevel();
        if (level >= GetMaxLevel())
            return;
        Pay(level);
        if (level >= 1)
        {
            PoliticianAnalyticsEvent.Track("Upgrade", "+1 level to " + ItemConfig.name, "Politician Upgrade Panel");
            PlayFabManager.instance.WritePlayerEvent("Upgrade Politician", new() { ["PoliticianName"] = ItemConfig.name, ["Level"] = level + 1 }, GameTime.UtcNow);
        }
        UserManager.instance.SetCounter(levelKey, level + 1, m_gameMode);
        CheckIfCanEnableUpgrade();
        // The first level comes while the game starts, for all at once.
        if (level < 1)
            SessionManager.instance.SaveUser();
        else
            SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
    }

    /// <summary>What the politician's effect comes to, without regard to its direction: "20 %".</summary>
    public string GetPoliticianEffectValueAtLevel(int level)
    {
        var result = "";
        foreach (var effect in ItemConfig.effects ?? [])
        {
            string Value(string option, float divisor = 1) =>
                Math.Abs((effect.effectOptions.Number(option) ?? 0) * level / divisor).ToString("0.####", CultureInfo.InvariantCulture);
            foreach (var option in effect.effectOptions?.Keys.ToArray() ?? [])
            {
                result = option switch
                {
                    "percent" => Value(option) + " %",
                    "amount" => Value(option),
                    "multiplier" => "x" + Value(option),
                    // The followers' bonus counts in hundredths of a percent.
                    "bonus" => Value(option, effect.effectType == nameof(AddPrestigeBonus) ? 100 : 1) + " %",
                    _ => result,
                };
            }
        }
        return result;
    }

    /// <summary>The same as the player reads it: "20%".</summary>
    public string DescribeValueAtLevel(int level) => GetPoliticianEffectValueAtLevel(level).Replace(" %", "%", StringComparison.Ordinal);

    /// <summary>"LV 3".</summary>
    public string DescribeLevel() =>
        LocalizationManager.instance.GetText("politician_level", new() { ["level"] = GetLevel().ToString(CultureInfo.InvariantCulture) });

    /// <summary>"More staffers: 6", as it counts for whoever stands beside the candidate.</summary>
    public string DescribeBonus() => LocalizationManager.instance.GetText("politician_bonus", new()
    {
        ["bonus"] = StringUtil.FirstLetterToUpper(ItemManager.instance.LocalizePoliticianItemEffectDescription(ItemConfig)),
        ["value"] = DescribeValueAtLevel(GetLevel() * PoliticianManager.SELECTED_STACKS),
    });

    PoliticianRecipeConfig? FindRecipe() => m_config?.Recipes.Find(recipe => recipe.name == ItemConfig.rarity);

    void Pay(int level)
    {
        var payment = new EconomyAnalyticsEvent { type = "Politician Upgrade", summary = $"Politician {ItemConfig.name}, Level {level + 1}", context = "UpgradePanel" };
        if (GetResourcesToUpgrade()?.parameters is { } price && price.Amount("resourceAmount") is { IsZero: false } amount)
            ResourceManager.instance.ModifyResource(price.Written("resourceType") ?? "", -amount);
        AnalyticsHelper.TrackEvent(payment);
        ItemManager.instance.SetItemCount(ItemConfig, GetAmount() - GetCurrentAmountCost(), false);
    }
}
