namespace Quillfen;

/// <summary>A row of resources with what the player has of each.</summary>
public sealed class ResourcesPanel : Component
{
    public SceneObject gridLayout = null!;

    /// <summary>The cell of a resource, a <see cref="ResourceGridItem"/>.</summary>
    public Template gridItem = null!;

    readonly Dictionary<string, ResourceGridItem> m_resourceGridItemsByType = [];

    public List<string>? resourceTypes { get; private set; }

    /// <summary>Shows these in place of the last ones. The panel goes on with the list itself, not with a copy.</summary>
    public void Populate(List<string>? resourceTypes)
    {
        this.resourceTypes = resourceTypes;
        gridLayout.DestroyChildren();
        m_resourceGridItemsByType.Clear();
        foreach (var type in resourceTypes ?? [])
            AddGridItem(type);
    }

    public ResourceGridItem? AddGridItem(string resourceType)
    {
        if (string.IsNullOrEmpty(resourceType))
            return null;
        if (m_resourceGridItemsByType.ContainsKey(resourceType))
        {
            Log.Warning("Duplicate resource type " + resourceType);
            return null;
        }
        var item = gridItem.Build<ResourceGridItem>(gridLayout);
        item.Populate(resourceType);
        return m_resourceGridItemsByType[resourceType] = item;
    }

    public void AddResourceType(string resourceType)
    {
        if (AddGridItem(resourceType) != null)
            (resourceTypes ??= []).Add(resourceType);
    }

    public void RemoveResourceType(string resourceType)
    {
        if (string.IsNullOrEmpty(resourceType))
            return;
        if (m_resourceGridItemsByType.Remove(resourceType, out var item) && item != null)
            item.Object.Destroy();
        resourceTypes?.Remove(resourceType);
    }

    public void RefreshAmounts()
    {
        foreach (var item in m_resourceGridItemsByType.Values)
        {
            if (item != null)
                item.RefreshAmount();
        }
    }
}
