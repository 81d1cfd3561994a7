using System.Globalization;

namespace Quillfen;

/// <summary>
/// The collection, over the candidate's page: who runs is on the stage above it. Before there is a candidate it can't be closed, as one
/// has to be chosen here.
/// </summary>
public sealed class SelectPoliticianPanel : Component
{
    public Rays stage = null!;
    public SceneObject portraitHolder = null!;
    public SceneObject rarityPill = null!;
    public Text rarityText = null!;
    public Text nameText = null!;
    public Text lineText = null!;
    public SceneObject bonusPill = null!;
    public Text bonusText = null!;
    public Text titleText = null!;
    public Text countText = null!;

    /// <summary>In place of the count while a candidate has to be chosen.</summary>
    public SceneObject chooseNote = null!;
    public Button closeButton = null!;
    public CellList politicians = null!;
    public Grid grid = null!;

    /// <summary>How much larger the cards are while there are only the candidates, and how many stand side by side then.</summary>
    public float fewScale = 1.4f;
    public int fewColumns = 2;

    (Vector2 Size, int Columns) m_cells;

    public bool isOpen => Object.ActiveSelf;

    static PoliticianManager manager => PoliticianManager.instance;

    static bool hasCandidate => CandidateManager.instance.candidateState != CandidateState.ElectionNotStarted;

    /// <summary>Lists everybody there is; until politicians come only the candidates.</summary>
    public void Populate()
    {
        var isActive = manager.IsSystemActive();
        ItemType[] types = isActive ? [ItemType.Politician, ItemType.Candidate] : [ItemType.Candidate];
        var items = ItemManager.instance.GetAvailableItemConfigs(types) ?? [];
        var scale = isActive ? 1 : fewScale;
        (grid.Enabled, grid.CellSize, grid.Columns) = (true, m_cells.Size * scale, isActive ? m_cells.Columns : fewColumns);
        titleText.Value = LocalizationManager.instance.GetText("politician_panel_title").ToUpperInvariant();
        politicians.Fill(items.OrderBy(Place), (SelectPoliticianGridItem cell, ItemConfig item) =>
        {
            cell.card.Scale = new(scale);
            cell.Populate(item);
        });
        var met = items.Count(item => manager.GetPoliticianByConfig(item)?.CheckIfShouldBeEnable() == true);
        closeButton.Interactable = hasCandidate;
        chooseNote.SetActive(!hasCandidate);
        countText.Object.SetActive(isActive && hasCandidate);
        countText.Value = LocalizationManager.instance.GetText(met < items.Count ? "politician_count" : "politician_count_all", new()
        {
            ["met"] = met.ToString(CultureInfo.InvariantCulture),
            ["all"] = items.Count.ToString(CultureInfo.InvariantCulture),
        });
        ShowChosen();
    }

    /// <summary>With it closed the page below can be used again.</summary>
    public void SetOpen(bool open)
    {
        Object.SetActive(open);
        if (open)
            Populate();
        PoliticianEvents.OpenPoliticianSelectionPanel(open);
    }

    public void OnCloseClick() => SetOpen(false);

    public void OnInfoClick() => CandidateDialog.instance.ShowPoliticianSummary();

    protected override void OnCreate()
    {
        m_cells = (grid.CellSize, grid.Columns);
        PoliticianEvents.OnUsingNewPolitician.Add(ShowChosen);
        PoliticianEvents.OnPoliticianUpgrade.Add(OnUpgrade);
        GachaBoxManager.instance.gachaBoxPulledCallbacks.Add(OnPulled);
    }

    /// <summary>First whoever runs, then who can be promoted, then who was met and may run in this campaign, and last those who are still to come.</summary>
    static int Place(ItemConfig item) => manager.GetPoliticianByConfig(item) is not { } politician ? 5
        : politician == manager.GetSelectedPolitician() ? 0
        : !politician.CheckIfShouldBeEnable() ? 5
        : item.type == ItemType.Candidate ? 4
        : politician.CheckIfCanEnableUpgrade() ? 1
        : !hasCandidate || politician.CheckAlignment(CandidateManager.instance.GetAlignment()) ? 2 : 3;

    void OnUpgrade(Politician politician) => ShowChosen();

    void OnPulled()
    {
        if (isOpen)
            Populate();
    }

    void ShowChosen()
    {
        var chosen = manager.GetSelectedPolitician();
        var (texts, rarity) = (LocalizationManager.instance, chosen?.ItemConfig.rarity?.ToLowerInvariant() ?? "rare");
        stage.Color = Theme.Color(rarity);
        stage.RayColor = Theme.Color(rarity + "-top").WithAlpha(150);
        portraitHolder.DestroyChildren();
        var portrait = chosen != null ? manager.GetPoliticianAnimationTemplate(chosen)
            : hasCandidate ? TemplateManager.instance.GetTemplateObject("poster_" + CandidateManager.instance.GetCandidateName()) : null;
        portrait?.Build(portraitHolder);
        rarityPill.SetActive(chosen != null);
        bonusPill.SetActive(chosen != null);
        rarityText.Value = chosen == null ? "" : texts.GetText("rarity_" + rarity);
        nameText.Value = (chosen?.LocalizedName ?? CandidateManager.instance.GetLocalizedCandidateName()).ToUpperInvariant();
        lineText.Value = chosen != null ? texts.GetItemDescription(chosen.ItemConfig.name) : texts.GetText(hasCandidate ? "politician_alone" : "politician_nobody_line");
        bonusText.Value = chosen == null ? "" : chosen.DescribeBonus();
    }
}
