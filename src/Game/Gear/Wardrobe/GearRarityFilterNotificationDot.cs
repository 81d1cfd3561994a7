namespace Quillfen;

/// <summary>On a tab of the wardrobe, which is called like its rarity: there is something new behind it.</summary>
public sealed class GearRarityFilterNotificationDot : Component
{
    protected override void OnCreate()
    {
        NewGearGroupPurchaseDialog.Events.OnPurchaseCallbackComplete.Add(Refresh);
        NewGearGroupPurchaseDialogPopup.Events.OnPurchaseCallbackComplete.Add(Refresh);
        Refresh();
    }

    void Refresh()
    {
        var gear = GearSystemManager.instance;
        if (gear.Model is { } model && Enum.TryParse<GearRarity>(Object.Name, out var rarity)
            && gear.GetGearItemsByRarity(rarity)?.Exists(item => gear.GetGearItemAmount(item.name) > 0 && !model.seenItems!.Contains(item.name)) == true)
            UIUtil.SetNotificationDotVisibility(Object, true);
    }
}
