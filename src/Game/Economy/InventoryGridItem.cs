/*
 * Fills one cell of the inventory with either an item or a gear badge. Both Populate methods
 * collect icon, texts and count and hand them to Show, which sets the look; the one for items then
 * adds the limit and the red dot. Each remembers what it was given, and OnInfoClick reads that to
 * choose its alert, asking for the item first. The info key is built the same way on filling and
 * on clicking, since Show uses it to decide whether there is a button at all.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>A thing or a badge that the player has: what it is, what it does, how many there are.</summary>
public sealed class InventoryGridItem : Component
{
    const string GENERIC_EVENT_BADGE = "GenericEventBadge";
    const string ITEM_INFO = "ItemInfo_";

    /// <summary>With the name of a badge, the text that says what it was awarded for.</summary>
    public const string BADGE_INFO = "GearBadgeComponentInfo_";

    /// <summary>How faint the picture of something is that the player has yet to get. It is grey as well.</summary>
    const byte MISSING = 180;

    public Image iconImage = null!;
    public Text nameText = null!;
    public Text descriptionText = null!;
    public Text countText = null!;

    /// <summary>Only for what has more to say.</summary>
    public Button infoButton = null!;

    public ItemConfig? itemConfig { get; private set; }
    public GearComponent? gearComponent { get; private set; }

    static LocalizationManager texts => LocalizationManager.instance;

    public void Populate(ItemConfig? itemConfig, bool allowRedDot, bool displayEventBadgeAsGeneric)
    {
        // Null is remembered as well, so a click no longer finds an earlier item, though the
        // picture and texts stay as they were.
        this.itemConfig = itemConfig;
        if (itemConfig == null)
            return;
        var items = ItemManager.instance;
        // Changes the description alone: icon, name and info key stay those of the badge itself.
        var isGeneric = displayEventBadgeAsGeneric && itemConfig.type == ItemType.EventBadge && UserManager.instance.HasMadeAscension();
        var limit = items.GetItemLimit(itemConfig);
        Show(SpriteManager.instance.GetItemIcon(itemConfig.name), texts.GetItemName(itemConfig.name),
            texts.GetItemDescription(isGeneric ? GENERIC_EVENT_BADGE : itemConfig.name), ITEM_INFO + itemConfig.name, items.GetItemCount(itemConfig));
        // Has to come after Show, which writes the count afresh. With 3 items and a limit of 10 it
        // reads "3 / 10"; a limit of 0 means any number and adds nothing.
        if (limit > 0)
            countText.Value += " / " + Write(limit);
        if (!allowRedDot || !items.IsItemMarkedNew(itemConfig))
            return;
        UIUtil.SetNotificationDotVisibility(Object, true);
        // Stores the present count as seen, so the dot returns only when the count rises above it:
        // with 2 seen and 3 owned there is a dot, and then 3 are seen.
        items.MarkItemAsOld(itemConfig);
    }

    public void Populate(GearComponent? gearComponent)
    {
        if (gearComponent == null)
        {
            Log.Warning("Unable to populate gear badge inventory item. Null gear component");
            return;
        }
        this.gearComponent = gearComponent;
        // Called for the count alone; the answer itself is not used.
        GearSystemManager.instance.IsBadgeActive(gearComponent.name, out var count);
        Show(SpriteManager.instance.GetGearItemIconUi(gearComponent.name), texts.GetGearComponentName(gearComponent.name),
            texts.GetGearComponentDescription(gearComponent.name), BADGE_INFO + gearComponent.name, count);
    }

    public void OnInfoClick()
    {
        if (itemConfig != null)
            DialogHelper.DisplayAlert(texts.GetItemName(itemConfig.name), texts.GetText(ITEM_INFO + itemConfig.name), null);
        else if (gearComponent != null)
            DialogHelper.DisplayAlert(texts.GetGearComponentName(gearComponent.name), texts.GetText(BADGE_INFO + gearComponent.name), null);
    }

    void Show(string icon, string name, string description, string infoKey, int count)
    {
        iconImage.Sprite = icon;
        nameText.Value = name;
        descriptionText.Value = description;
        countText.Value = Write(count);
        iconImage.Greyed = count == 0;
        // Written for both cases, so a cell that is filled again gets its full opacity back.
        iconImage.Color = SKColors.White.WithAlpha(iconImage.Greyed ? MISSING : byte.MaxValue);
        infoButton.Object.SetActive(texts.HasText(infoKey));
    }

    static string Write(int count) => count.ToString(CultureInfo.InvariantCulture);
}
