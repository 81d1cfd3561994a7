namespace Quillfen;

/// <summary>
/// Gifts that operators have sent to the player. They lie in a record beside the profile. What was claimed is noted in the profile too, in the same save as
/// what it brought: however often the record comes back from somewhere, nothing is paid twice, and nothing is taken out that wasn't paid.
/// </summary>
public sealed class InboxManager : ManagerSingleton<InboxManager>
{
    public const string INBOX_KEY = SessionManager.INBOX;

    /// <summary>A flag of the player for each reward that was given.</summary>
    const string CLAIMED_FLAG = "inbox_{0}_{1}";

    static readonly Dictionary<GameMode, string[]> s_types = new()
    {
        [GameMode.Default] = [InboxItemType.ADMIN_RESOURCE, InboxItemType.ADMIN_ITEM, InboxItemType.ADMIN_BANK_ACCOUNT_DEPOSIT],
        [GameMode.UserEvent] = [InboxItemType.ADMIN_RESOURCE_USER_EVENT],
    };

    public readonly Callbacks inboxItemClaimedCallBacks = new();

    string? m_text;
    InboxModel? m_inbox;

    /// <summary>Always that of who plays now. Null without one.</summary>
    InboxModel? inbox
    {
        get
        {
            var text = SessionManager.instance.GetRecord(INBOX_KEY);
            if (!ReferenceEquals(text, m_text))
                (m_text, m_inbox) = (text, InboxModel.Deserialize(text));
            return m_inbox;
        }
    }

    public string? SerializeInbox() => inbox == null ? null : InboxModel.Serialize(inbox);

    /// <summary>
    /// What waits to be claimed in a mode, by its key, in the order in which it was sent; null without any. A gift with nothing but slips in it waits to be mended.
    /// </summary>
    public Dictionary<string, InboxItemModel>? GetInboxItems(GameMode gameMode)
    {
        if (inbox?.items is not { } items || !s_types.TryGetValue(gameMode, out var types))
            return null;
        var waiting = new Dictionary<string, InboxItemModel>();
        foreach (var (key, item) in items)
        {
            if (key != "" && item != null && types.Contains(item.type) && HasRest(key, item))
                waiting[key] = item;
        }
        return waiting.Count > 0 ? waiting : null;
    }

    public bool HasUnclaimedInboxItems(GameMode gameMode) => GetInboxItems(gameMode) != null;

    /// <summary>Gives what is in it, and answers whether all of it was given. What there is no room for stays in the inbox.</summary>
    public bool ClaimInboxItem(string timestamp)
    {
        if (inbox?.items is not { } items)
            return false;
        if (timestamp == "")
        {
            Log.Error("invalid inbox timestamp!");
            return false;
        }
        if (!items.TryGetValue(timestamp, out var item))
        {
            Log.Error(timestamp + " is not a valid inbox item!");
            return false;
        }
        using var claim = Transaction.TryBegin("Claim");
        if (claim == null)
            return false;
        var isEmpty = false;
        claim.Commit(() => isEmpty = Give(timestamp, item) && Remove(timestamp), SessionManager.instance.HurryToAccount);
        inboxItemClaimedCallBacks.Raise();
        return isEmpty;
    }

    static string FlagOf(string key, int reward) => string.Format(CLAIMED_FLAG, key, reward);

    static bool IsGiven(string key, int reward) => UserManager.instance.GetFlag(FlagOf(key, reward), GameMode.Default);

    /// <summary>Something in it can still be given, now or when there is room.</summary>
    static bool HasRest(string key, InboxItemModel item) =>
        item.rewards?.Where((reward, i) => !IsGiven(key, i) && reward != null && RewardKind.Of(reward).MakesSense(reward)).Any() == true;

    static bool IsClaimed(string key, InboxItemModel item) => item.rewards is { Count: > 0 } rewards && Enumerable.Range(0, rewards.Count).All(i => IsGiven(key, i));

    static bool Give(string key, InboxItemModel? item)
    {
        if (item == null)
        {
            Log.Warning(key + " is a null, inbox item, purging.");
            return true;
        }
        for (var i = 0; i < item.rewards?.Count; i++)
        {
            if (!IsGiven(key, i) && RewardHelper.ApplyReward(item.rewards[i], 1, 0, true, null))
                UserManager.instance.SetFlag(FlagOf(key, i), true, GameMode.Default);
        }
        if (!IsClaimed(key, item) && item.rewards is { Count: > 0 })
            return false;
        PlayFabManager.instance.WritePlayerEvent("player_claimed_inbox_item",
            new() { ["InboxItemType"] = item.type, ["InboxItemRewards"] = item.rewards }, default);
        return true;
    }

    /// <summary>Out of the record as it is now: it may hold more than was shown, and some that can't be read until it is mended.</summary>
    bool Remove(string timestamp)
    {
        inbox!.items!.Remove(timestamp);
        var unread = SessionManager.instance.GetRecord(INBOX_KEY);
        SessionManager.instance.SetRecord(INBOX_KEY, InboxMerge.AddGifts(InboxModel.Serialize(inbox), unread, [timestamp])!);
        return true;
    }
}
