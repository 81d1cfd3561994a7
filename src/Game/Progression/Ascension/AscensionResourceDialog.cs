namespace Quillfen;

/// <summary>What there is since the first ascension: the pieces on the board, what each does, and those that wait to be collected.</summary>
public sealed class AscensionResourceDialog : GeneratedResourceDialog
{
    protected override string generatedResource => ResourceType.ASCENSION_TIER_1;

    public override void PopulateScrollPanel()
    {
        var resources = ResourceManager.instance.ascensionResourceTypes.Select(type => (name: type, isItem: false));
        var items = ItemManager.instance.GetAvailableItemConfigs([ItemType.AscensionCrafted])?.Select(item => (item.name, isItem: true)) ?? [];
        gridItemLayout.Fill(resources.Concat(items), (AscensionResourceGridItem cell, (string name, bool isItem) thing) =>
        {
            if (thing.isItem)
                cell.PopulateItem(thing.name);
            else
                cell.PopulateResource(thing.name);
        });
    }

    public override void RefreshScrollPanel()
    {
        foreach (var cell in gridItemLayout.Cells<AscensionResourceGridItem>())
            cell.Refresh();
    }
}
