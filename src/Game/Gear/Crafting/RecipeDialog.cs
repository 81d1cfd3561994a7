/*
 * Lists recipe cards beside the player's resources and a button that steps through the craft
 * amounts. A subclass names the recipe book; Populate builds the cards from it, and Refresh later
 * updates them in place. A changed amount or a finished craft doesn't redraw at once: its callback
 * ends the m_refresh interval, and Update calls Refresh when the game is ready and the interval is
 * over.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Recipes below each other, what the player has to pay with, and a button that says how many at once. In an event it wears the event's colours.</summary>
public abstract class RecipeDialog : BaseDialog
{
    const float UPDATE_INTERVAL = 1;

    public Image infoBackground = null!;
    public Image infoCharacter = null!;
    public ResourcesPanel resourcesPanel = null!;
    public Text craftAmountLabel = null!;

    /// <summary>Holds a card for each recipe, open or not.</summary>
    public CellList craftingGridItemLayout = null!;

    readonly Interval m_refresh = new(UPDATE_INTERVAL);

    protected static bool isEvent => GameManager.instance.gameMode == GameMode.UserEvent;

    protected abstract IRecipeBook recipes { get; }

    /// <summary>What the recipes are about.</summary>
    protected virtual IEnumerable<string> resourceTypes => isEvent ? ResourceManager.instance.eventResourceTypes : ResourceManager.instance.ascensionResourceTypes;

    public virtual void Populate()
    {
        var template = UserEventManager.instance.GetActivatedTemplateName();
        // Without an activated event the template is null, and the empty sprite name makes Show
        // hide the picture.
        Show(infoBackground, template == null ? "" : SpriteManager.instance.GetEventGridBackground(template));
        Show(infoCharacter, template == null ? "" : SpriteManager.instance.GetEventCharacter(template));
        resourcesPanel.Populate([.. resourceTypes]);
        craftingGridItemLayout.Fill(recipes.craftingRecipeConfigsByName.Values, (RecipeGridItem cell, CraftingRecipeConfig recipe) => cell.Populate(recipe));
        RefreshAmount();
    }

    public virtual void Refresh()
    {
        resourcesPanel.RefreshAmounts();
        RefreshAmount();
        // Only existing cards are refreshed; a different set of recipes needs Populate again.
        foreach (var cell in craftingGridItemLayout.Cells<RecipeGridItem>())
            cell.Refresh();
    }

    /// <summary>
    /// Just ends the interval, so several callbacks before the next Update cost one Refresh.
    /// </summary>
    public void RefreshOnNextUpdate() => m_refresh.End();

    /// <summary>The next amount.</summary>
    public void OnChangeCraftAmountClick() => recipes.IncrementCraftAmount();

    protected override void OnStart()
    {
        base.OnStart();
        recipes.craftAmountUpdatedCallbacks.Add(RefreshOnNextUpdate);
        recipes.recipeCraftedCallbacks.Add(RefreshOnNextUpdate);
    }

    protected override void Update()
    {
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh();
    }

    void RefreshAmount()
    {
        var texts = LocalizationManager.instance;
        // CRAFT_MAX is -1 and must be caught here, or the button would read "-1".
        craftAmountLabel.Value = recipes.craftAmount == CraftingManager.CRAFT_MAX
            ? texts.GetText("CraftMaxLabel")
            : texts.GetText("CraftAmountLabel", new() { ["amount"] = recipes.craftAmount.ToString(CultureInfo.InvariantCulture) });
    }

    static void Show(Image image, string sprite)
    {
        image.Sprite = sprite;
        image.Object.SetActive(sprite != "");
    }
}
