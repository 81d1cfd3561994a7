namespace Quillfen;

/// <summary>
/// The choice of a candidate, over the whole page. A newcomer finds the posters of four good people; once there are politicians, they and the candidates stand in
/// a collection, which can also be opened during a campaign.
/// </summary>
public sealed partial class CandidateDialog
{
    /// <summary>The posters.</summary>
    public SceneObject selectCandidateContainer = null!;
    public SceneObject selectCandidateGridLayoutGroup = null!;
    public Template selectCandidateGridItem = null!;
    public SceneObject selectCandidateFooter = null!;

    /// <summary>The collection, with its own way out.</summary>
    public SelectPoliticianPanel selectPolitician = null!;

    /// <summary>Set by tutorials: nobody chooses yet.</summary>
    public bool disableCandidateSelection { get; set; }

    /// <summary>The posters or the collection lie over the page.</summary>
    public bool SelectPoliticianContainerOpen => selectCandidateContainer.ActiveSelf || selectPolitician.isOpen;

    public bool IsPoliticianContainerActive() => SelectPoliticianContainerOpen;

    public bool IsSelectPoliticianPanelOpen() => selectPolitician.isOpen;

    /// <summary>Whoever has no candidate yet has to choose one first.</summary>
    public void CloseSelectPoliticianPanel()
    {
        if (candidates.candidateState != CandidateState.ElectionNotStarted)
            ActiveSelectPolicianPanel(false);
    }

    /// <summary>A candidate has been chosen and is about to come on stage.</summary>
    public void OnCandidateSelected(string name)
    {
        PlayPfx(FindChoicePfx(name));
        AudioManager.instance.Play("purchase_upgrade");
        ShowOffice();
        if (DialogGrid.instance != null)
            DialogGrid.instance.RefreshMusic();
    }

    public void ActiveSelectPolicianPanel(bool value)
    {
        if (selectPolitician.isOpen != value)
            selectPolitician.SetOpen(value);
    }

    /// <summary>Switched off, the cards of the collection stay where they are, also when their order changes. It is on again when the collection opens.</summary>
    public void EnablePoliticianGridLayout(bool value) => selectPolitician.grid.Enabled = value;

    /// <summary>The same: the cards have no other layout.</summary>
    public void DisablePoliticianPanelVerticalLayout() => EnablePoliticianGridLayout(false);

    public void ShowPoliticianSummary()
    {
        Log.Info(nameof(ShowPoliticianSummary));
        DialogHelper.Open<PoliticianSummaryDialog>(dialog => dialog.Populate());
    }

    public void PopulateSelectCandidate()
    {
        selectCandidateGridLayoutGroup.DestroyChildren();
        foreach (var candidate in candidates.config?.candidates ?? [])
            selectCandidateGridItem.Build<SelectCandidateGridItem>(selectCandidateGridLayoutGroup).Populate(candidate);
        selectCandidateFooter.SetActive(GameManager.instance.gameMode == GameMode.Default);
    }

    /// <summary>Out of an event, for whom neither side will do.</summary>
    public void OnGoHomeClick()
    {
        AnalyticsHelper.TrackNavActionEvent(nameof(CandidateDialog), "Back To Main Game",
            UserEventManager.instance.GetActivatedScheduleName(), AnalyticsHelper.NAV_ACTION_CLICKED, null);
        GameManager.instance.StartStep(GameManager.instance.SwitchModeToDefault());
    }

    public void PopulateSelectPolitician()
    {
        if (selectPolitician.isOpen)
            selectPolitician.Populate();
    }

    void RefreshSelectPolitician(bool hasCandidate)
    {
        if (hasCandidate || disableCandidateSelection)
            selectCandidateContainer.SetActive(false);
        else if (!IsPoliticianContainerActive())
            ShowChoice();
    }

    void ShowChoice()
    {
        if (PoliticianManager.instance.IsSystemActive())
        {
            selectPolitician.SetOpen(true);
            return;
        }
        selectCandidateContainer.SetActive(true);
        PopulateSelectCandidate();
    }

    /// <summary>Whoever runs in an event comes on stage like the candidate of the same side at home, unless the config says otherwise.</summary>
    string? FindChoicePfx(string name) => PFXManager.instance.GetSelectCandidatePfx(name)
        ?? (candidates.config?.candidates.Find(candidate => candidate.name == name) is { } chosen
            ? PFXManager.instance.GetSelectCandidatePfx($"{chosen.alignment}_{chosen.gender}")
            : null);
}
