namespace Quillfen;

/// <summary>Shows what came out of a box, from common to legendary.</summary>
public sealed class GachaBoxRevealDialog : RevealDialog
{
    GachaBoxConfig? _boxConfig;
    Dictionary<string, int> pulledItems = [];
    bool boxCompleted;

    /// <summary>Opens one. Several wait for each other.</summary>
    public static void Show(GachaBoxConfig? boxConfig, Dictionary<string, int> pulledItems, bool boxCompleted) =>
        DialogHelper.Open<GachaBoxRevealDialog>(dialog => dialog.Populate(boxConfig, pulledItems, boxCompleted));

    /// <param name="boxConfig">Where it came from.</param>
    /// <param name="pulledItems">How many came, by the item's name in the box.</param>
    /// <param name="boxCompleted">The box also gave what it keeps for the end.</param>
    public void Populate(GachaBoxConfig? boxConfig, Dictionary<string, int>? pulledItems, bool boxCompleted) =>
        (_boxConfig, this.pulledItems, this.boxCompleted) = (boxConfig, pulledItems ?? [], boxCompleted);

    protected override void AddCells()
    {
        if (_boxConfig == null)
            return;
        var items = pulledItems.Keys.Select(_boxConfig.GetBoxItemConfig).OfType<GachaBoxItemConfig>().Order().ToList();
        if (boxCompleted && _boxConfig.completionItem is { } last)
            items.Add(last);
        foreach (var item in items)
            AddCell<GachaBoxRevealGridItem>(item == items[^1], cell => cell.Populate(_boxConfig.name, item, pulledItems.GetValueOrDefault(item.name, item.count)));
    }
}
