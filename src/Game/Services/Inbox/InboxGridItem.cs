using System.Globalization;

namespace Quillfen;

/// <summary>A gift with the leaf of a calendar: when it was sent, what it is, and the button that takes it.</summary>
public sealed class InboxGridItem : Component
{
    string m_timestamp = "";

    /// <summary>When it was sent, to the minute, where the leaf isn't enough.</summary>
    public Text? inboxItemName;
    public Text inboxItemDescription = null!;
    public Text monthText = null!;
    public Text dayText = null!;
    public Image icon = null!;

    public void Populate(string timestamp, InboxItemModel inboxItem)
    {
        m_timestamp = timestamp;
        var isDated = int.TryParse(timestamp, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var time);
        var date = isDated ? TimeUtil.GetLocalDateTime(time) : default;
        if (inboxItemName != null)
            inboxItemName.Value = isDated ? TimeUtil.GetLocalizedDateTime(time) : "???";
        monthText.Value = isDated ? date.ToString("MMM", CultureInfo.CurrentUICulture).ToUpper(CultureInfo.CurrentUICulture) : "";
        dayText.Value = isDated ? date.Day.ToString(CultureInfo.InvariantCulture) : "?";
        inboxItemDescription.Value = Describe(inboxItem);
        icon.Sprite = RewardHelper.GetRewardIcon(inboxItem.rewards?.FirstOrDefault()) ?? "";
    }

    public void OnClaimClick()
    {
        if (!InboxManager.instance.ClaimInboxItem(m_timestamp))
            DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetText("inbox_no_room"), null);
    }

    static string Describe(InboxItemModel item)
    {
        var key = item.type switch
        {
            InboxItemType.ADMIN_RESOURCE or InboxItemType.ADMIN_ITEM or InboxItemType.ADMIN_BANK_ACCOUNT_DEPOSIT => "InboxItemDescription_Admin",
            InboxItemType.ADMIN_RESOURCE_USER_EVENT => "InboxItemDescription_AdminUserEvent",
            _ => null,
        };
        if (key != null)
            return LocalizationManager.instance.GetText(key, new() { ["rewards"] = RewardHelper.LocalizeRewards(item.rewards) });
        Log.Error("Unsupported inbox item type");
        return JsonUtil.Serialize(item.rewards);
    }
}
