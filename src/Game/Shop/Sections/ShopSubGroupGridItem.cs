namespace Quillfen;

/// <summary>A box with a title, for items of a kind; three stand side by side.</summary>
public class ShopSubGroupGridItem : Component
{
    public SceneObject verticalGroupContainer = null!;
    public Text textTitle = null!;

    /// <summary>A few words beside the title, where there are any.</summary>
    public Text textDescription = null!;

    public void Populate(string subGroupName)
    {
        const string why = "SubGroupShopItemDescription_";
        var texts = LocalizationManager.instance;
        textTitle.Value = texts.GetSubGrupShopGridItemTitle(subGroupName);
        textDescription.Value = texts.HasPrefixedText(subGroupName, why) ? texts.GetPrefixedText(subGroupName, why) : "";
    }

    /// <summary>What the cell of an item is put into.</summary>
    public virtual SceneObject GetPlace(ShopItemConfig item) => verticalGroupContainer;

    /// <summary>An empty box is no sight.</summary>
    public virtual void Refresh() => Object.SetActive(verticalGroupContainer.Children.Any(cell => cell.GetComponent<NewShopGridItem>()?.IsEligible() == true));
}
