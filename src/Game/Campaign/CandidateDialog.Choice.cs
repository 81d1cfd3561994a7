namespace Quillfen;

/// <summary>
/// The choice of a candidate, over the whole page. A newcomer finds the posters of four good people; once there are politicians, they and the candidates stand in
/// a list, which can also be opened during a campaign.
/// </summary>
public sealed partial class CandidateDialog
{
    public SceneObject _selectPoliticianContainer = null!;

    /// <summary>The posters.</summary>
    public SceneObject selectCandidateContainer = null!;
    public SceneObject selectCandidateGridLayoutGroup = null!;
    public Template selectCandidateGridItem = null!;
    public SceneObject selectCandidateFooter = null!;

    /// <summary>The list of politicians, with its own way out.</summary>
    public SceneObject _verticalPanel = null!;
    public Layout _selectPoliticianGrid = null!;
    public Template? _selectPoliticianGridItem;
    public Text _selectPoliticianTitle = null!;
    public Button _selectPoliticianCloseButton = null!;

    bool _selectPoliticiaPanelIsOpen;

    /// <summary>Set by tutorials: nobody chooses yet.</summary>
    public bool disableCandidateSelection { get; set; }
    public SceneObject SelectPoliticianContainerOpen => _selectPoliticianContainer;

    public bool IsPoliticianContainerActive() => _selectPoliticianContainer.ActiveSelf;

    public bool IsSelectPoliticianPanelOpen() => _selectPoliticiaPanelIsOpen;

    /// <summary>A candidate has been chosen and is about to come on stage.</summary>
    public void OnCandidateSelected(string name)
    {
        PlayPfx(PFXManager.instance.GetSelectCandidatePfx(name));
        AudioManager.instance.Play("purchase_upgrade");
        PopulateCandidateBackground();
        PopulateCandidate();
        candidateProgressPanel.Populate();
        if (DialogGrid.instance != null)
            DialogGrid.instance.RefreshMusic();
    }

    public void ActiveSelectPolicianPanel(bool value)
    {
        EnablePoliticianGridLayout(true);
        ShowChoice(value);
        _selectPoliticiaPanelIsOpen = value;
        _verticalPanel.Position = Vector2.Zero;
        if (value)
        {
            RewardHelper.OnGachaPullRewardEnd.Add(CloseSelectPoliticianPanelAfterShopPull);
            if (DialogGrid.instance != null)
                DialogGrid.instance.onIndexChangedEvent.Add(IndexChanged);
            return;
        }
        RewardHelper.OnGachaPullRewardEnd.Remove(CloseSelectPoliticianPanelAfterShopPull);
        if (DialogGrid.instance != null)
            DialogGrid.instance.onIndexChangedEvent.Remove(IndexChanged);
    }

    public void OnCloseSelectPolitician() => ActiveSelectPolicianPanel(false);

    public void EnablePoliticianGridLayout(bool value) => _selectPoliticianGrid.Enabled = value;

    /// <summary>The rows stay where they are, and one can be opened over its neighbours.</summary>
    public void DisablePoliticianPanelVerticalLayout()
    {
        if (_verticalPanel.GetComponent<Layout>() is { } layout)
            layout.Enabled = false;
    }

    public void ShowPoliticianSummary()
    {
        Log.Info(nameof(ShowPoliticianSummary));
        var dialog = DialogManager.instance.StackDialog<PoliticianSummaryDialog>();
        if (dialog != null)
            dialog.Populate();
    }

    void RefreshSelectPolitician(bool hasCandidate)
    {
        if (hasCandidate)
        {
            _selectPoliticianCloseButton.Interactable = true;
            if (!_selectPoliticiaPanelIsOpen)
                _selectPoliticianContainer.SetActive(false);
        }
        else if (disableCandidateSelection)
        {
            _selectPoliticianContainer.SetActive(false);
        }
        else if (!_selectPoliticianContainer.ActiveSelf)
        {
            ShowChoice(true);
            _selectPoliticianCloseButton.Interactable = false;
        }
    }

    void ShowChoice(bool value)
    {
        _selectPoliticianContainer.SetActive(value);
        var hasList = candidates.candidateState != CandidateState.ElectionNotStarted || PoliticianManager.instance.IsSystemActive();
        selectCandidateContainer.SetActive(!hasList);
        _verticalPanel.SetActive(hasList);
        if (value && !hasList)
            PopulateSelectCandidate();
        PoliticianEvents.OpenPoliticianSelectionPanel(value);
    }

    void PopulateSelectCandidate()
    {
        selectCandidateGridLayoutGroup.DestroyChildren();
        foreach (var candidate in candidates.config?.candidates ?? [])
            selectCandidateGridItem.Build<SelectCandidateGridItem>(selectCandidateGridLayoutGroup).Populate(candidate);
        selectCandidateFooter.SetActive(GameManager.instance.gameMode == GameMode.Default);
    }

    void PopulateSelectPolitician()
    {
        if (_selectPoliticianGridItem == null)
            return;
        EnablePoliticianGridLayout(true);
        _selectPoliticianTitle.Value = texts.GetText("politician_panel_title").ToUpperInvariant();
        _selectPoliticianGrid.Object.DestroyChildren();
        ItemType[] types = PoliticianManager.instance.IsSystemActive() ? [ItemType.Politician, ItemType.Candidate] : [ItemType.Candidate];
        if (ItemManager.instance.GetAvailableItemConfigs(types) is not { } items)
        {
            Log.Warning("Politician Items Config are null");
            return;
        }
        foreach (var item in items)
            _selectPoliticianGridItem.Build<SelectPoliticianGridItem>(_selectPoliticianGrid.Object).Populate(item);
    }

    void IndexChanged(int index)
    {
        if (candidates.candidateState != CandidateState.ElectionNotStarted)
            ActiveSelectPolicianPanel(false);
    }

    void CloseSelectPoliticianPanelAfterShopPull()
    {
        if (_selectPoliticiaPanelIsOpen)
            ActiveSelectPolicianPanel(false);
    }
}
