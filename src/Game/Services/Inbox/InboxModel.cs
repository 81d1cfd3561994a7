using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quillfen;

/// <summary>
/// What operators have sent to one player, as it is saved: <c>{ "items": { "1803902400": { "type": "AdminResource", "rewards": [ … ] } } }</c>.
/// The key of each gift is the moment it was sent, in seconds since 1970.
/// </summary>
public sealed class InboxModel
{
    public Dictionary<string, InboxItemModel?>? items;

    /// <summary>Null for a text that isn't one, with the reason in the log. A gift that can't be read hides no other.</summary>
    public static InboxModel? Deserialize(string? serializedInbox)
    {
        if (string.IsNullOrEmpty(serializedInbox))
            return null;
        try
        {
            return JsonUtil.Deserialize<InboxModel>(serializedInbox);
        }
        catch (Exception e) when (IsMistake(e))
        {
            Log.Exception(e, "Inbox");
            var readable = InboxMerge.GetGifts(serializedInbox).Where(gift => CanRead(gift.Value)).ToDictionary(gift => gift.Key, gift => Read(gift.Value));
            return readable.Count > 0 ? new() { items = readable } : null;
        }
    }

    /// <summary>The operators' tools know the kinds of rewards by their numbers.</summary>
    public static string Serialize(InboxModel inboxModel) => JsonUtil.Serialize(new Parameters
    {
        ["items"] = inboxModel.items?.ToDictionary(entry => entry.Key, entry => (object?)Write(entry.Value)),
    });

    /// <summary>A gift as it would be written here, so that two can be compared. One that can't be read stays as it is.</summary>
    public static JsonNode? Rewrite(JsonNode? gift) => gift != null && CanRead(gift) ? JsonNode.Parse(JsonUtil.Serialize(Write(Read(gift))!)) : gift;

    public InboxModel? Clone() => Deserialize(Serialize(this));

    static Parameters? Write(InboxItemModel? gift) => gift == null ? null : new()
    {
        ["type"] = gift.type,
        ["rewards"] = gift.rewards?.ConvertAll(reward => new Parameters { ["type"] = (int)reward.type, ["parameters"] = reward.parameters }),
    };

    static InboxItemModel? Read(JsonNode? gift) => gift == null ? null : JsonUtil.Deserialize<InboxItemModel>(gift.ToJsonString());

    static bool CanRead(JsonNode? gift)
    {
        try
        {
            Read(gift);
            return true;
        }
        catch (Exception e) when (IsMistake(e))
        {
            return false;
        }
    }

    static bool IsMistake(Exception e) => e is JsonException or InvalidOperationException or FormatException;
}

public sealed class InboxItemModel
{
    /// <summary>One of <see cref="InboxItemType"/>.</summary>
    public string? type;
    public List<RewardConfig>? rewards;
}

public static class InboxItemType
{
    public const string ADMIN_RESOURCE = "AdminResource";
    public const string ADMIN_ITEM = "AdminItem";
    public const string ADMIN_BANK_ACCOUNT_DEPOSIT = "AdminBankAccountDeposit";
    public const string ADMIN_RESOURCE_USER_EVENT = "AdminResourceUserEvent";
}
