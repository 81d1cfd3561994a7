using System.Globalization;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// Store and player compare at each start: what the store has been paid for and the profile hasn't received is given then, however it was lost. Whoever bought
/// something in an event gets it there, and when that is over, at home.
/// </summary>
public sealed partial class IAPManager
{
    /// <summary>Whose a purchase is: the beginning of the campaign and the account, and the run of the event.</summary>
    static string receiptNote => $"{playerMark}/{SessionManager.instance.account.id} {currentRun}".TrimEnd();

    static string playerMark => TimeManager.instance.GetGlobalCreatedAtTime().ToString(CultureInfo.InvariantCulture);

    static string currentRun => UserEventManager.instance.GetActivatedScheduleName() ?? "";

    /// <summary>Gives purchases that the profile lacks, as when it was restored from an older copy. Receipts of those that it has can be forgotten.</summary>
    void FindLostPurchases(IStore store)
    {
        foreach (var receipt in store.Receipts.Where(receipt => ReadNote(receipt).Mark == playerMark))
        {
            if (UserManager.instance.HasReceived(receipt.TransactionId))
                store.Forget(receipt.TransactionId);
            else
                ((IStoreListener)this).ProcessPurchase(receipt);
        }
    }

    /// <summary>
    /// What the player gets for a purchase now. Null while it has to wait in the store: until whoever has paid plays, its event is entered, or its product is known.
    /// </summary>
    IAPBundleConfig? FindPaidBundle(StorePurchase purchase)
    {
        var (mark, account, run) = ReadNote(purchase);
        // One of the two is enough: an account can begin a new campaign, and a campaign can move to a new account. Old notes lack the account, or both.
        if (mark != "" && mark != playerMark && (account == "" || account != SessionManager.instance.account.id))
            return null;
        if (run == currentRun)
        {
            var bundle = FindBundle(config, purchase.ProductId);
            if (bundle == null)
                Log.Warning("Attempted to process purchase with unknown product. Ignoring");
            return bundle;
        }
        var events = UserEventManager.instance;
        var schedule = events.scheduleConfigsByName.GetValueOrDefault(run);
        if (currentRun != "" || run == "" || events.IsEventEligible(schedule))
            return null;
        var sold = schedule == null ? null : FindBundle(events.GetTemplateConfig(schedule.templateName)?.GetIapConfig(), purchase.ProductId);
        return sold?.rewards.TrueForAll(HasHome) == true ? sold : FindGold(sold?.realMoneyValue ?? 0);
    }

    static (string Mark, string Account, string Run) ReadNote(StorePurchase purchase)
    {
        var words = purchase.Note.Split(' ', 2);
        var payer = words[0].Split('/', 2);
        return (payer[0], payer is [_, var account] ? account : "", words is [_, var run] ? run : "");
    }

    /// <summary>What is no longer sold was paid for all the same.</summary>
    static IAPBundleConfig? FindBundle(IAPConfig? from, string productId) => from?.bundles.Concat(from.retiredBundles).FirstOrDefault(bundle => bundle.productId == productId);

    /// <summary>The campaign has a use for it.</summary>
    static bool HasHome(RewardConfig reward) => reward.type switch
    {
        RewardType.Resource => ResourceManager.instance.IsDefaultGameModeResource(reward.parameters?.Text("resourceType")),
        RewardType.Item => ItemManager.instance.GetItemConfig(reward.parameters?.Text("name"))?.gameMode == GameMode.Default,
        _ => false,
    };

    /// <summary>The gold that costs about as much.</summary>
    IAPBundleConfig? FindGold(int realMoneyValue) => config?.bundles
        .Where(bundle => bundle.rewards is [{ type: RewardType.Resource, parameters: { } reward }] && reward.Text("resourceType") == ResourceType.PREMIUM)
        .MinBy(bundle => Math.Abs(bundle.realMoneyValue - realMoneyValue));
}
