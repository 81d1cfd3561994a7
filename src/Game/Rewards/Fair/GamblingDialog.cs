using System.Globalization;

namespace Quillfen;

/// <summary>The raffle stall of a fair: what can be won, how likely, and for how much.</summary>
public sealed class GamblingDialog : BaseDialog
{
    const float UPDATE_INTERVAL = 1;

    public Image infoBackground = null!;
    public Image infoCharacter = null!;
    public ResourcesPanel resourcesPanel = null!;
    public Text craftAmountLabel = null!;
    public CellList craftingGridItemLayout = null!;

    readonly Interval m_refresh = new(UPDATE_INTERVAL);

    public void Populate()
    {
        var template = UserEventManager.instance.GetActivatedTemplateName();
        Show(infoBackground, template == null ? "" : SpriteManager.instance.GetEventGridBackground(template));
        Show(infoCharacter, template == null ? "" : SpriteManager.instance.GetEventCharacter(template));
        var isEvent = GameManager.instance.gameMode == GameMode.UserEvent;
        resourcesPanel.Populate([.. isEvent ? ResourceManager.instance.eventResourceTypes : ResourceManager.instance.ascensionResourceTypes]);
        craftingGridItemLayout.Fill(GamblingManager.instance.craftingRecipeConfigsByName.Values, (GamblingGridItem cell, CraftingRecipeConfig recipe) => cell.Populate(recipe));
        RefreshAmount();
    }

    public void Refresh()
    {
        resourcesPanel.RefreshAmounts();
        RefreshAmount();
        foreach (var cell in craftingGridItemLayout.Cells<GamblingGridItem>())
            cell.Refresh();
    }

    public void RefreshOnNextUpdate() => m_refresh.End();

    public void OnChangeCraftAmountClick() => GamblingManager.instance.IncrementCraftAmount();

    protected override void OnStart()
    {
        base.OnStart();
        GamblingManager.instance.craftAmountUpdatedCallbacks.Add(RefreshOnNextUpdate);
        GamblingManager.instance.recipeCraftedCallbacks.Add(RefreshOnNextUpdate);
    }

    protected override void Update()
    {
        if (GameManager.IsReady() && m_refresh.IsOver())
            Refresh();
    }

    void RefreshAmount()
    {
        var (texts, amount) = (LocalizationManager.instance, GamblingManager.instance.craftAmount);
        craftAmountLabel.Value = amount == GamblingManager.CRAFT_MAX
            ? texts.GetText("CraftMaxLabel")
            : texts.GetText("CraftAmountLabel", new() { ["amount"] = amount.ToString(CultureInfo.InvariantCulture) });
    }

    static void Show(Image image, string sprite)
    {
        image.Sprite = sprite;
        image.Object.SetActive(sprite != "");
    }
}
