using System.Globalization;

namespace Quillfen;

/// <summary>Explains everything that a box holds, and how likely each is to come next.</summary>
public sealed class GachaBoxInfoDialog : BoxContentsDialog
{
    /// <summary>When something better than common is certain.</summary>
    public Text promiseLabel = null!;

    /// <summary>Opens the list at an item; in an event whose things can be worn, that is the wardrobe.</summary>
    public static void Open(string gachaBoxName, string? itemToHighlight)
    {
        if (EnchantmentManager.instance.IsEnabled())
            DialogHelper.Open<EnchantmentInfoDialog>(dialog => dialog.Populate(gachaBoxName, itemToHighlight));
        else
            DialogHelper.Open<GachaBoxInfoDialog>(dialog => dialog.Populate(gachaBoxName, itemToHighlight));
    }

    public override void Populate(string gachaBoxName, string? itemToHighlight)
    {
        base.Populate(gachaBoxName, itemToHighlight);
        var pulls = GachaBoxManager.instance.GetPullsUntilPromise(gachaBoxName);
        promiseLabel.Object.SetActive(pulls > 0);
        promiseLabel.Value = LocalizationManager.instance.GetText(
            pulls == 1 ? "gacha_box_promise_next" : "gacha_box_promise", new() { ["count"] = pulls.ToString(CultureInfo.InvariantCulture) });
    }
}
