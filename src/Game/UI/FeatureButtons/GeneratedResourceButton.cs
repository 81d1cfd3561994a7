namespace Quillfen;

/// <summary>Shows what a resource that fills up by itself has gathered, and opens the dialog where it is collected.</summary>
public sealed class GeneratedResourceButton : BaseFeatureButton
{
    /// <summary>Its place among the resources that fill up.</summary>
    public int resourceIndex;

    string resourceType = "";

    public override void Refresh()
    {
        var resources = ResourceManager.instance;
        resourceType = resources.generatedResourceTypes.ElementAtOrDefault(resourceIndex) ?? resourceType;
        var isActive = resources.IsResourceActive(resourceType);
        Object.SetActive(isActive);
        if (!isActive)
            return;
        iconSprite = SpriteManager.instance.GetResourceIcon(resourceType);
        labelText = StringUtil.AddCommasAtThousands(resources.GetGeneratedResourceAmount(resourceType));
    }

    public override void OnClick()
    {
        if (ResourceManager.IsEventResource(resourceType))
            DialogHelper.Open<UserEventResourceDialog>(dialog => dialog.Populate());
        else if (ResourceManager.IsAscensionResource(resourceType))
            DialogHelper.Open<AscensionResourceDialog>(dialog => dialog.Populate());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResourceManager.instance.resourceCollectedCallbacks.Add(OnResourceCollected);
    }

    void OnResourceCollected(string type, int amount) => Refresh();
}
