namespace Quillfen;

/// <summary>The workshop. In an event it begins with what the candidate wears, and how that gets better.</summary>
public sealed class CraftingDialog : RecipeDialog
{
    /// <summary>Its place among the resources that fill up by themselves: those that the dialog behind the button is about.</summary>
    public int resourceIndex;

    public Text resourceButtonText = null!;
    public Button resourceButton = null!;

    /// <summary>Stands where an event has somebody of its own.</summary>
    public SceneObject campaignHost = null!;

    /// <summary>Holds the card for what is worn, above the recipes.</summary>
    public SceneObject enchantmentHolder = null!;

    /// <summary>An <see cref="EnchantmentCraftingGridItem"/>.</summary>
    public Template enchantmentGridItem = null!;

    /// <summary>In front of the recipes, for the stars that a good trade throws.</summary>
    public SceneObject pfxLayer = null!;

    EnchantmentCraftingGridItem? m_enchantment;

    protected override IRecipeBook recipes => CraftingManager.instance;

    /// <summary>Until the player has met those of the campaign, there is only what the first recipes ask for.</summary>
    protected override IEnumerable<string> resourceTypes => base.resourceTypes.Any(ResourceManager.instance.IsResourceActive) ? base.resourceTypes
        : recipes.craftingRecipeConfigsByName.Values.Where(recipe => recipe.IsActive()).SelectMany(recipe => recipe.costs ?? [])
            .Where(cost => cost.type == CostType.Resource).Select(cost => cost.parameters.Written("resourceType") ?? "").Distinct();

    /// <summary>"" where nothing that is traded here fills up by itself.</summary>
    string resourceType => ResourceManager.instance.generatedResourceTypes
        .Where(type => resourcesPanel.resourceTypes?.Contains(type) == true).ElementAtOrDefault(resourceIndex) ?? "";

    public override void Populate()
    {
        base.Populate();
        campaignHost.SetActive(infoCharacter.Sprite == "");
        resourceButtonText.Value = LocalizationManager.instance.GetText(isEvent ? "EventResourceCraftingButtonText" : "DefaultResourceCraftingButtonText");
        resourceButton.Object.SetActive(ResourceManager.instance.IsResourceActive(resourceType));
        PopulateEnchantment();
    }

    public override void Refresh()
    {
        base.Refresh();
        if (m_enchantment != null)
            m_enchantment.Refresh(); // What was traded may pay for its next level, or no longer.
    }

    /// <summary>Leads to where there is more of what is traded.</summary>
    public void OnKickbacksButtonSelected()
    {
        var type = resourceType;
        Close();
        if (!ResourceManager.instance.IsResourceActive(type))
            Log.Warning("Unable to open panel. Inactive resource");
        else if (ResourceManager.IsEventResource(type))
            DialogHelper.Open<UserEventResourceDialog>(dialog => dialog.Populate());
        else if (ResourceManager.IsAscensionResource(type))
            DialogHelper.Open<AscensionResourceDialog>(dialog => dialog.Populate());
        else
            Log.Warning("Unable to open panel. Invalid resource type");
    }

    void PopulateEnchantment()
    {
        enchantmentHolder.DestroyChildren();
        var isEnabled = EnchantmentManager.instance.IsEnabled();
        enchantmentHolder.SetActive(isEnabled);
        if (!isEnabled)
            return;
        m_enchantment = enchantmentGridItem.Build<EnchantmentCraftingGridItem>(enchantmentHolder);
        m_enchantment.Populate();
    }
}
