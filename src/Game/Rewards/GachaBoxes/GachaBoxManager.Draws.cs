using System.Globalization;

namespace Quillfen;

/// <summary>Drawing. Whatever was drawn has been given before anything shows it.</summary>
public sealed partial class GachaBoxManager
{
    /// <summary>Draws that the player has asked for.</summary>
    public void BuyPulls(GachaBoxConfig? box, int count)
    {
        using var purchase = Transaction.TryBeginPurchase(nameof(BuyPulls));
        purchase?.Commit(() => PullGachaBox(box, count, isFree: false, nonCommonPull: false));
    }

    /// <summary>
    /// Pays for so many draws and makes them, or as many as the box still has; a free one costs nothing, and a promised one gives something better than
    /// common as long as there is that. Answers whether the player got anything.
    /// </summary>
    public bool PullGachaBox(GachaBoxConfig? boxConfig, int requestedPulls, bool isFree, bool nonCommonPull)
    {
        if (WhyNotPull(boxConfig, requestedPulls, isFree) is { } trouble)
        {
            Warn(trouble);
            return false;
        }
        var (box, record) = (boxConfig!, GetGachaBox(boxConfig!.name)!);
        var pool = new GachaBoxPool(box, record, requestedPulls);
        var pulls = requestedPulls;
        if (pool.total < requestedPulls)
        {
            Warn(Invariant($"requested {requestedPulls} pulls, but only {pool.total} pulls left. Capping."));
            pulls = (int)pool.total;
        }
        var pulled = Draw(pool, box, record, pulls, nonCommonPull);
        var report = CreateReport(box, pulls, pool.total);
        if (!isFree)
            CostHelper.DeductCosts(box.costs, pulls);
        foreach (var (name, amount) in pulled)
            Award(box, record, box.GetBoxItemConfig(name)!, amount);
        CountPulls(pulls);
        ContractsManager.CountDeed(ContractsManager.STAT_BOXES_OPENED, pulls);
        ComputePullsLeft(box, record);
        CreditTarget(box, pulled);
        var completed = IsEmpty(box) && Complete(box, record);
        if (record.completed)
            CompletionItemPulled();
        SessionManager.instance.SaveUser();
        if (report != null)
            AnalyticsHelper.TrackEvent(report);
        gachaBoxPulledCallbacks.Raise();
        GachaBoxRevealDialog.Show(box, pulled, completed);
        return pulled.Count > 0 || completed;
    }

    /// <summary>
    /// Draws up to so many items of a rarity, for nothing, and gives them. What the box didn't have comes back as the amount not pulled; completed says
    /// whether the box is empty now.
    /// </summary>
    public bool TryPullItemByRarity(string gachaBoxName, int amount, GachaBoxItemRarity rarity, ref int amountOfItemsNotPulled,
        ref Dictionary<string, int> itemsPulledReference, out bool completed)
    {
        (amountOfItemsNotPulled, completed) = (amount, false);
        itemsPulledReference ??= [];
        if (amount <= 0 || rarity == GachaBoxItemRarity.None)
            return false;
        if (string.IsNullOrEmpty(gachaBoxName))
            Log.Warning("Unable to pull item by rarity. Null or empty gacha box name");
        if (GetGachaBoxConfig(gachaBoxName) is not { } box || GetGachaBox(gachaBoxName) is not { } record)
            return false;
        var tickets = box.boxItems.Where(item => item.rarity == rarity).SelectMany(item => Enumerable.Repeat(item, GetPullsLeft(item, record))).ToList();
        if (tickets.Count == 0)
            return false;
        while (amountOfItemsNotPulled > 0 && tickets.Count > 0 && !record.completed)
        {
            var ticket = (int)Chance.Next(0, tickets.Count);
            var item = tickets[ticket];
            tickets.RemoveAt(ticket);
            amountOfItemsNotPulled--;
            Count(itemsPulledReference, item.name, 1);
            Count(record.pulledItems ??= [], item.name, 1);
            RewardHelper.ApplyRewards(item.rewards, 1, 0, true, null);
        }
        ComputePullsLeft(box, record);
        completed = IsEmpty(box);
        if (completed && box.completionItem != null && Complete(box, record))
            CompletionItemPulled();
        CountPulls(amount - amountOfItemsNotPulled);
        SessionManager.instance.SaveUser();
        return true;
    }

    /// <summary>Gives what an empty box still owes, and shows it.</summary>
    public bool TryProcessCompletionReward(GachaBoxConfig boxConfig)
    {
        if (GetGachaBox(boxConfig.name) is not { } record || !Complete(boxConfig, record))
            return false;
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        GachaBoxRevealDialog.Show(boxConfig, [], true);
        CompletionItemPulled();
        return true;
    }

    string? WhyNotPull(GachaBoxConfig? box, int requestedPulls, bool isFree)
    {
        if (box == null)
            return "Unable to pull gacha box, box config is null.";
        if (box.boxItems is not { Count: > 0 })
            return "Unable to pull gacha box, no box items are defined.";
        if (requestedPulls < 1)
            return "Unable to pull gacha box, requested pulls is <= 0.";
        if (GetGachaBox(box.name) == null)
            return "Unable to pull gacha box, box model is null.";
        return isFree || CostHelper.CanCoverCosts(box.costs, requestedPulls) ? null : "Unable to cover pull costs.";
    }

    /// <summary>The names of what came out, in the order in which each came first, with how many of it did.</summary>
    static Dictionary<string, int> Draw(GachaBoxPool pool, GachaBoxConfig box, GachaBoxModel record, int pulls, bool isPromised)
    {
        var pulled = new Dictionary<string, int>();
        for (; pulls > 0; pulls--)
        {
            if (pool.Draw(isPromised || IsPromised(box, record)) is not { } item)
            {
                Warn("Something went wrong, unable to pull anything.");
                continue;
            }
            record.consecutiveCommonPulls = item.rarity == GachaBoxItemRarity.Common ? record.consecutiveCommonPulls + 1 : 0;
            Count(pulled, item.name, 1);
        }
        return pulled;
    }

    /// <summary>So many common ones came in a row that the next is a better one.</summary>
    static bool IsPromised(GachaBoxConfig box, GachaBoxModel record) =>
        box.forceNonCommonPull > 0 && record.consecutiveCommonPulls >= box.forceNonCommonPull;

    void Award(GachaBoxConfig box, GachaBoxModel record, GachaBoxItemConfig item, int amount)
    {
        RewardHelper.ApplyRewards(item.rewards, amount, 0, true, null);
        GachaBoxItemAwarded.Raise(box.name, item.rewards, amount);
        Count(record.pulledItems ??= [], item.name, amount);
        var kind = item.rewards.FirstOrDefault()?.type;
        if (kind == RewardType.Item)
            record.pulledItemsRewardCount += amount;
        else if (kind == RewardType.Resource)
            record.pulledResourcesRewardCount += amount;
    }

    /// <summary>Another box may count what is drawn from this one as drawn from itself.</summary>
    void CreditTarget(GachaBoxConfig box, Dictionary<string, int> pulled)
    {
        if (string.IsNullOrEmpty(box.targetBox))
            return;
        if (GetGachaBoxConfig(box.targetBox) is not { } target || GetGachaBox(target.name) is not { } record)
        {
            foreach (var _ in pulled)
                Warn("Unable to get targeted box.");
            return;
        }
        foreach (var (name, amount) in pulled.Where(entry => target.ContainsItemByName(entry.Key)))
            Count(record.pulledItems ??= [], name, amount);
        ComputePullsLeft(target, record);
    }

    /// <summary>Gives what the empty box has for whoever emptied it. Answers whether it was given now.</summary>
    bool Complete(GachaBoxConfig box, GachaBoxModel record)
    {
        if (box.completionItem == null || record.completed)
        {
            var reason = box.completionItem == null ? "completion item is null" : "box is already completed";
            Warn($"Unable to reward completion item for {box.name}, {reason}.");
            return false;
        }
        record.completed = true;
        RewardHelper.ApplyRewards(box.completionItem.rewards, 1, 0, true, null);
        return true;
    }

    /// <summary>For analytics, which follow the boxes of events. To be made before anything is paid.</summary>
    EconomyAnalyticsEvent? CreateReport(GachaBoxConfig box, int pulls, long left)
    {
        var (isEvent, events) = (GameManager.instance.gameMode == GameMode.UserEvent, UserEventManager.instance);
        return isEvent && events.HasActivatedEvent() ? new()
        {
            type = "EventLootBox",
            context = events.GetActivatedScheduleName() ?? "",
            summary = Invariant($"{box.name};{pulls};{GetTotalPulls(box.name) - left};{GetTotalPulls(box.name)}"),
        } : null;
    }

    static void CountPulls(int pulls)
    {
        if (pulls > 0)
            UserManager.instance.ModifySavedStat(StatConstants.STAT_GACHA_PULLS, pulls, GameMode.UserEvent);
    }

    static void Count(Dictionary<string, int> amounts, string name, int more) => amounts[name] = amounts.GetValueOrDefault(name) + more;

    static void Warn(string trouble) => Log.Warning($"{nameof(GachaBoxManager)}: {trouble}");

    static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
