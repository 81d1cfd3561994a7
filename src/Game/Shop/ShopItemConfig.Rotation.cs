namespace Quillfen;

/// <summary>
/// An offer that shows one of its rewards at a time. Each has its turn by chance, and the last one closes the round. Whose turn it is, until when, and what is still
/// to come are in the profile.
/// </summary>
public partial class ShopItemConfig
{
    string rewardEndKey => $"scalable_shopItem_{name}_expire_time";

    /// <summary>The reward whose turn it is; its name stands for texts and picture. Null for an offer without any.</summary>
    string? selectedRewardName => RewardHelper.GetItemRewardNameOnIndex(rewards, GetSelectedScalableRewardPlayfabValue());

    /// <summary>How long each reward has its turn; null, with the reason logged, for an offer that can't rotate and so can't be shown.</summary>
    public ScalableBoxConfig? FindBox()
    {
        var box = ShopManager.instance.GetScalableBoxConfig(name);
        if (box == null)
            Log.Warning("Error getting scalable box config");
        else if (box.loopTime > 0 && rewards is { Count: > 0 })
            return box;
        else
            Log.Error($"{name} has no rewards, or no time for them.");
        return null;
    }

    /// <summary>
    /// Lets the next reward have its turn when that of the last one is over, and answers whether it does. To be called by whoever shows the offer. While a dialog is
    /// open nothing changes: it may be asking about this very reward.
    /// </summary>
    public bool TryRotate(ScalableBoxConfig box)
    {
        var count = rewards!.Count;
        var users = UserManager.instance;
        var rotation = users.GetScalableRotationModel(name, GameMode.None);
        if (!rotation.Holds(count))
            users.SetScalableRotationModel(name, rotation = ScalableRotationModel.Of(count), GameMode.None);
        var end = users.GetTimer(rewardEndKey, now, GameMode.None);
        if ((end >= now && GetSelectedScalableRewardPlayfabValue() < count) || DialogManager.instance.HasActiveDialog())
            return false;
        users.SetTimer(rewardEndKey, NextEnd(end, box.loopTime), GameMode.None);
        SetSelectedScalableRewardPlayfabKey(rotation.Draw());
        ResetBoughtAmount();
        return true;
    }

    public string GetLocalizedRewardName() => LocalizationManager.instance.GetShopItemName(WithoutEvent(selectedRewardName ?? ""));

    public string GetLocalizedRewardDescription()
    {
        var eventResource = LocalizeEventResource(rewards?.ElementAtOrDefault(GetSelectedScalableRewardPlayfabValue()));
        return LocalizationManager.instance.GetText(LocalizationPrefix.SHOP_ITEM_DESCRIPTION + WithoutEvent(selectedRewardName ?? ""),
            eventResource == null ? null : new() { ["eventResources"] = eventResource });
    }

    public string GetRewardSpriteName() => SpriteManager.instance.GetDefaultShopSpriteName(selectedRewardName ?? "");

    /// <summary>Who has just missed the change finds the same rhythm as before. After a longer absence only the rest of it counts.</summary>
    static int NextEnd(int end, int loopTime)
    {
        var away = Math.Abs(end - now);
        return away <= loopTime ? end + loopTime : now + (away % loopTime);
    }
}
