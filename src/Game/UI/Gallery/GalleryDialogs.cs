namespace Quillfen;

/// <summary>The page of dialogs.</summary>
public sealed class GalleryDialogs : Component
{
    GalleryShopGridItem sample = null!;

    public void OnOpenClick()
    {
        var dialog = DialogManager.instance.StackDialog<GalleryShopDialog>()!;
        dialog.SetTitleText("Office supplies");
        dialog.Populate();
    }

    protected override void OnStart() => sample.Populate(ItemManager.instance.GetItemConfigs()![2], ResourceType.PREMIUM);
}
