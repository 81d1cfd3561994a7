namespace Quillfen;

/// <summary>Opens the sponsors' wall of offers, unless a promotion has a button of its own for that.</summary>
public sealed class OfferWallButton : BaseFeatureButton
{
    public override void Refresh() => Object.SetActive(!AdManager.instance.IsOfferWallPromoActive());

    public override void OnClick() => AdManager.instance.DisplayOfferWall(null);
}
