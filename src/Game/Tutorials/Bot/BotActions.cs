namespace Quillfen;

// Each calls the manager that a player's tap would call.

public sealed class BotActionAdvanceTime : IBotAction
{
    public int timeInSeconds = 1;

    public void Execute()
    {
        BotTimeTracker.time += timeInSeconds;
        IdleManager.instance.ProcessTimeWarp(timeInSeconds, false);
        var resources = ResourceManager.instance;
        foreach (var type in resources.generatedResourceTypes.FindAll(resources.IsResourceActive))
            resources.CollectGeneratedResource(type);
    }
}

public sealed class BotActionBuyInvestment : IBotAction
{
    public string investmentName = "";
    public int amount = 1;

    public void Execute() => InvestmentManager.instance.PurchaseInvestment(investmentName, amount);
}

public sealed class BotActionBuyUpgrade : IBotAction
{
    public string name = "";

    public void Execute() => UpgradeManager.instance.PurchaseUpgrade(name);
}

public sealed class BotActionPurchaseShopItem : IBotAction
{
    public string shopItemName = "";

    public void Execute()
    {
        if (ShopManager.instance.GetShopItemConfigByName(shopItemName) is { } item)
            ShopManager.instance.PurchaseNoConfirmation(item, "BotAction");
        else
            Log.Error("Missing shop config: " + shopItemName);
    }
}

public sealed class BotActionModifyResource : IBotAction
{
    public string resourceType = "";
    public BigInteger bigIntValue;

    public void Execute() => ResourceManager.instance.ModifyResource(resourceType, bigIntValue);
}

public sealed class BotActionRetire : IBotAction
{
    public void Execute()
    {
        RetirementManager.instance.ComputeBankedPrestige();
        RetirementManager.instance.Retire();
    }
}

/// <summary>Buys the followers in the bank without retiring, if there is enough gold.</summary>
public sealed class BotActionClaimFollowers : IBotAction
{
    public void Execute()
    {
        using var purchase = Transaction.TryBegin(nameof(BotActionClaimFollowers));
        if (purchase == null || ShopManager.instance.GetShopItemConfigByName("BankedPrestige") is not { } item)
            return;
        var (type, cost) = (item.resourceType ?? "", item.GetCurrentResourceCost(null));
        if (!ResourceManager.instance.HasResourceAmount(type, cost))
            return;
        purchase.Commit(() =>
        {
            ResourceManager.instance.ModifyResource(type, -cost);
            RetirementManager.instance.ApplyBankedPrestige();
        });
    }
}

public sealed class BotActionCollectElection : IBotAction
{
    public void Execute()
    {
        var candidates = CandidateManager.instance;
        if (candidates.candidateState == CandidateState.Active && candidates.electionProgressPercent >= 100)
            candidates.DoElectCandidate();
    }
}

public sealed class BotActionSelectCandidate : IBotAction
{
    public void Execute()
    {
        if (CandidateManager.instance.candidateState == CandidateState.ElectionNotStarted && CandidateManager.instance.config?.candidates is { Count: > 0 } candidates
            && Choose(candidates) is { } candidate)
            CandidateManager.instance.SelectCandidate(candidate);
    }

    static CandidateItemConfig? Choose(List<CandidateItemConfig> candidates) => MrBotController.instance.GetSettings()?.candidateAlignment switch
    {
        MrBotSettings.CandidateAlignment.Conservative => candidates.Find(candidate => candidate.alignment == AlignmentUtil.CONSERVATIVE_ALIGNMENT),
        MrBotSettings.CandidateAlignment.Liberal => candidates.Find(candidate => candidate.alignment == AlignmentUtil.LIBERAL_ALIGNMENT),
        // The last one stays at home.
        _ => candidates[Math.Min((int)(Chance.Roll() * (candidates.Count - 1)), Math.Max(0, candidates.Count - 2))],
    };
}

public sealed class BotActionSelectEndorsements : IBotAction
{
    public void Execute()
    {
        while (GetBotEndorsements.GetBestPurchaseable() is { } skill && EndorsementManager.instance.SkillUpEndorsementSkill(skill))
        {
        }
    }
}

public sealed class BotActionWatchAd : IBotAction
{
    public void Execute() => AdManager.instance.ProcessAdReward(AdType.Stackable);
}

/// <summary>The film that pays a part of an election which nobody has won before.</summary>
public sealed class BotActionElectionAd : IBotAction
{
    public void Execute()
    {
        var level = CandidateManager.instance.GetCandidateLevel();
        if (level < CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.None) || !AdManager.instance.CanDisplayElectionAd(level)
            || AdManager.instance.config is not { electionAdDivisor: > 0 } ads)
            return;
        var goal = GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_ELECTION_GOAL);
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, goal / ads.electionAdDivisor);
    }
}

/// <summary>An absence of so many seconds, and the film after it.</summary>
public sealed class BotActionWelcomeBackAd : IBotAction
{
    public int time;

    public void Execute()
    {
        var gain = IdleManager.ProcessOfflineChunk(Math.Min(time, IdleManager.MAX_OFFLINE_BONUS_DURATION));
        if (GameManager.GetConfig() is not { } config || time < config.offlineDialogCooldown || gain.IsZero || !AdManager.instance.CanDisplayWelcomeBackAd(time))
            return;
        var bonus = gain * AdManager.instance.GetWelcomeBackAddBonusPercent() / 100;
        if (bonus > 0)
            ResourceManager.instance.ModifyResource(ResourceType.POINTS, bonus);
    }
}

/// <summary>From now on elections that were won before win themselves.</summary>
public sealed class BotActionAddCampaignManager : IBotAction
{
    public void Execute()
    {
        if (!EffectManager.instance.HasEffectByType(nameof(CandidateAutoElectEffect)))
            Grant("PermanentCandidateAutoElect");
    }

    internal static void Grant(string item) =>
        RewardHelper.ApplyReward(new() { type = RewardType.Item, parameters = new() { ["name"] = item, ["count"] = 1 } }, 1, 0, true, null);
}

public sealed class BotActionAddEventBadge : IBotAction
{
    public void Execute() => BotActionAddCampaignManager.Grant("SummerEventBadge");
}

// The next two are for tools: no profile asks for them.

/// <summary>Leaves the campaign for a live event, if that is open.</summary>
public sealed class BotActionGoToEvent : IBotAction
{
    public string eventName = "";

    public void Execute() => GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent(eventName));
}

/// <summary>Counts the followers that the run leaves in the bank.</summary>
public sealed class BotActionStopBot : IBotAction
{
    public void Execute() => RetirementManager.instance.ComputeBankedPrestige();
}
