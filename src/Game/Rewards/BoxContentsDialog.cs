/*
 * Fills a list with the contents of a gacha box and, once the dialog is open, scrolls to one item
 * and flashes it. Populate has to come before OnOpened, because it stores the name that OnOpened
 * hands to Highlight.
 */
namespace Quillfen;

/// <summary>A list of all that a box holds. It glides to the one that was asked for.</summary>
public abstract class BoxContentsDialog : BaseDialog
{
    const float HIGHLIGHT_SECONDS = 0.9f;

    public CellList gridItemLayout = null!;

    string? m_itemToHighlight;

    public virtual void Populate(string gachaBoxName, string? itemToHighlight)
    {
        SetTitleText(LocalizationManager.instance.GetGachaBoxName(gachaBoxName));
        // An unknown box gets its title, but no list and no highlight.
        if (GachaBoxManager.instance.GetGachaBoxConfig(gachaBoxName) is not { } box)
            return;
        m_itemToHighlight = itemToHighlight;
        var items = box.completionItem == null ? box.boxItems : box.boxItems.Prepend(box.completionItem);
        // The item's name is the key by which Highlight finds the cell again.
        gridItemLayout.Fill(items, (GachaBoxItemIconAndLabel cell, GachaBoxItemConfig item) => cell.Populate(gachaBoxName, item), item => item.name);
    }

    public override void OnOpened()
    {
        base.OnOpened();
        if (!string.IsNullOrEmpty(m_itemToHighlight))
            StartStep(Highlight(m_itemToHighlight));
        // Highlight has its own copy of the name; clearing it here keeps a later opening from
        // repeating the flash.
        m_itemToHighlight = null;
    }

    Steps Highlight(string item)
    {
        yield return Wait.Frame;
        if (gridItemLayout.CellOf<GachaBoxItemIconAndLabel>(item) is not { } cell)
            yield break;
        gridItemLayout.GetComponent<ScrollView>()!.Show(cell.Object);
        cell.background.Flash(SKColors.White, HIGHLIGHT_SECONDS);
    }
}
