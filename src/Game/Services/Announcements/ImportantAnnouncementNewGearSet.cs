/*
 * Shows a new costume by the announcement's name and leads to the shop. TryPopulate looks up the
 * description and the picture by that name, and OnClickShop closes the poster before it starts the
 * purchase of the first shop item of type NewGearGroup.
 */
namespace Quillfen;

/// <summary>The boutique has a new costume.</summary>
public sealed class ImportantAnnouncementNewGearSet : PopuleablePanel
{
    public Text description = null!;
    public Image background = null!;

    public override bool TryPopulate(string name)
    {
        if (name == "")
        {
            Log.Warning("Unable to populate new gear set announcement description. Null or empty announcement name");
            return false;
        }
        description.Value = LocalizationManager.instance.GetAnnouncementDescription(name);
        var sprites = SpriteManager.instance;
        background.Sprite = sprites.GetSprite(sprites.GetSpriteName($"AnnouncementNewGearSet_{name}_background"), SpriteManager.DEFAULT_ICON);
        // Both text and picture are needed; with either one empty the dialog keeps the panel
        // switched off and takes the poster down.
        return description.Value != "" && background.Sprite != "";
    }

    public void OnClickShop()
    {
        CloseDialog();
        if (ShopManager.instance.GetShopItemConfigsByPurchaseType(ShopItemPurchaseType.NewGearGroup).FirstOrDefault() is { } boutique)
            ShopManager.instance.PurchaseShopItem(boutique, "", null);
        else
            Log.Warning("Unable to open shop gear panel. Null shop item reference");
    }
}
