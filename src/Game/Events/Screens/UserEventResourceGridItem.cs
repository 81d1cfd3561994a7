namespace Quillfen;

/// <summary>A resource of an event: how much of it there is, where it comes from and what it does.</summary>
public sealed class UserEventResourceGridItem : ResourceGridItem
{
    public Text nameLabel = null!;
    public Text infoLabel = null!;

    public void PopulateResource(string resourceType)
    {
        Populate(resourceType);
        if (resourceType == "")
            return;
        nameLabel.Value = LocalizationManager.instance.GetResourceName(resourceType, true);
        RefreshInfo();
    }

    public void Refresh()
    {
        RefreshAmount();
        RefreshInfo();
    }

    public void RefreshInfo() => infoLabel.Value = ResourceManager.instance.DescribeResource(resourceType);
}
