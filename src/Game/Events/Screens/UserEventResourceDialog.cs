namespace Quillfen;

/// <summary>The money of an event that buys boxes: what each kind does, and the ones that wait to be collected.</summary>
public sealed class UserEventResourceDialog : GeneratedResourceDialog
{
    protected override string generatedResource => ResourceType.EVENT;

    public override void PopulateScrollPanel() =>
        gridItemLayout.Fill(ResourceManager.instance.eventResourceTypes, (UserEventResourceGridItem cell, string type) => cell.PopulateResource(type));

    public override void RefreshScrollPanel()
    {
        foreach (var cell in gridItemLayout.Cells<UserEventResourceGridItem>())
            cell.Refresh();
    }
}
