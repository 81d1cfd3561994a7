namespace Quillfen;

/// <summary>A box with a title, for items of a kind; three stand side by side.</summary>
public sealed class ShopSubGroupGridItem : Component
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

    /// <summary>An empty box is no sight.</summary>
    public void Refresh() => Object.SetActive(verticalGroupContainer.Children.Any(cell => cell.GetComponent<NewShopGridItem>()?.IsEligible() == true));
}
