/*
 * Gives the sample cell the third item config at start, and opens the gallery's shop on a press.
 */
namespace Quillfen;

/// <summary>The page of dialogs.</summary>
public sealed class GalleryDialogs : Component
{
    GalleryShopGridItem sample = null!;

    public void OnOpenClick() => DialogSamples.Open(typeof(GalleryShopDialog));

    protected override void OnStart() => sample.Populate(ItemManager.instance.GetItemConfigs()![2], ResourceType.PREMIUM);
}
