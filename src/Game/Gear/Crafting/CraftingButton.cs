namespace Quillfen;

/// <summary>Leads to the workshop.</summary>
public sealed class CraftingButton : BaseFeatureButton
{
    public override void Refresh() => Object.SetActive(CraftingManager.instance.IsEnabled());

    public override void OnClick()
    {
        if (CraftingManager.instance.IsEnabled())
            DialogHelper.Open<CraftingDialog>(dialog => dialog.Populate());
    }
}
