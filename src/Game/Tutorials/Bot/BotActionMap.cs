namespace Quillfen;

/// <summary>What a profile can ask for.</summary>
public sealed class BotActionMap : IBotActionMap
{
    /// <summary>Makes actions of an entry of a profile, by what the game is like at that moment.</summary>
    public delegate List<IBotAction> CreateExecutorFunc(BotStateAction action);

    readonly Dictionary<string, CreateExecutorFunc> map = new()
    {
        ["buy_lobbies"] = _ => AsList(ConvertOptionToAction(GetBotPurchaseOptions.GetBestPurchase())),
        ["buy_max"] = _ => [.. GetBotBuyMax.GetBuyList().Select(ConvertOptionToAction).OfType<IBotAction>()],
        ["timewarp"] = action => AsList(new BotActionAdvanceTime { timeInSeconds = action.time }),
        ["do_retire"] = _ => AsList(new BotActionRetire()),
        ["select_candidate"] = _ => AsList(new BotActionSelectCandidate()),
        ["select_endorsements"] = _ => AsList(new BotActionSelectEndorsements()),
        ["watch_ad"] = _ => AsList(new BotActionWatchAd()),
        ["election_ad"] = _ => AsList(new BotActionElectionAd()),
        ["offline_ad"] = action => AsList(new BotActionWelcomeBackAd { time = action.time }),
        ["purchase_shop_item"] = action => AsList(new BotActionPurchaseShopItem { shopItemName = action.shopItemName ?? "" }),
        ["modify_resource"] = action => AsList(new BotActionModifyResource { resourceType = action.resourceType ?? "", bigIntValue = action.bigIntValue }),
        ["campaign_manager"] = _ => AsList(new BotActionAddCampaignManager()),
        ["event_badge"] = _ => AsList(new BotActionAddEventBadge()),
    };

    /// <summary>The names of all actions.</summary>
    public IReadOnlyCollection<string> names => map.Keys;

    public List<IBotAction> CreateFromProfileData(BotStateAction botStateAction)
    {
        if (map.TryGetValue(botStateAction.name, out var create))
            return create(botStateAction);
        Log.Error("NO ACTION MAPPING for " + botStateAction.name);
        return [];
    }

    /// <summary>Null for an option that is none.</summary>
    public static IBotAction? ConvertOptionToAction(BotPurchaseOption? option) => option?.type switch
    {
        _ when string.IsNullOrEmpty(option?.name) => null,
        BotPurchaseOption.LOBBY => new BotActionBuyInvestment { investmentName = option.name, amount = option.amount },
        BotPurchaseOption.UPGRADE => new BotActionBuyUpgrade { name = option.name },
        _ => null,
    };

    public static List<IBotAction> AsList(IBotAction? action) => action == null ? [] : [action];
}
