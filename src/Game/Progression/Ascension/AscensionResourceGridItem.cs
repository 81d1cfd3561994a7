namespace Quillfen;

/// <summary>A piece of the board or something made of them: how many there are, and what they do.</summary>
public sealed class AscensionResourceGridItem : ResourceGridItem
{
    public Text nameLabel = null!;
    public Text infoLabel = null!;

    /// <summary>Shown in place of a resource; "" for none.</summary>
    public string itemName { get; private set; } = "";

    public void PopulateResource(string resourceType)
    {
        Populate(resourceType);
        if (resourceType == "")
            return;
        nameLabel.Value = LocalizationManager.instance.GetResourceName(resourceType);
        RefreshInfo();
    }

    public void PopulateItem(string itemName)
    {
        this.itemName = itemName;
        if (itemName == "")
            return;
        nameLabel.Value = LocalizationManager.instance.GetItemName(itemName);
        iconSprite = SpriteManager.instance.GetItemIcon(itemName);
        Refresh();
    }

    public void Refresh()
    {
        RefreshAmount();
        RefreshInfo();
    }

    public override void RefreshAmount()
    {
        if (itemName == "")
        {
            base.RefreshAmount();
            return;
        }
        var limit = ItemManager.instance.GetItemLimit(itemName);
        labelText = StringUtil.AddCommasAtThousands(ItemManager.instance.GetItemCount(itemName)) + (limit > 0 ? " / " + StringUtil.AddCommasAtThousands(limit) : "");
    }

    public void RefreshInfo() => infoLabel.Value = itemName != "" ? DescribeItem() : resourceType != "" ? ResourceManager.instance.DescribeResource(resourceType) : "";

    string DescribeItem()
    {
        var texts = LocalizationManager.instance;
        var effects = ItemManager.instance.LocalizeAppliedItemEffects(itemName);
        return texts.GetItemDescription(itemName) + (effects == "" ? "" : "\n\n" + texts.GetText("gacha_box_item_effects", new() { ["effects"] = effects }));
    }
}
