/*
 * Draws one politician as a card and lets the player open, choose or promote them. Populate binds
 * the card to a politician; the refresh methods then read level, copies and choice afresh. A tap
 * takes a detour: OnClick raises an event that all cards hear in OnItemSelected, so the tapped
 * card opens or closes while the others close. While politicians aren't active, the tapped card
 * chooses its politician at once instead. Both ways end in Use, which before an election also
 * makes the politician the candidate.
 */
namespace Quillfen;

/// <summary>
/// Somebody in the collection. Tapped, the card turns its buttons out: to call the politician to the candidate's side, and to read or promote. While politicians
/// are still to come only the candidates are here, and a tap chooses one.
/// </summary>
public sealed class SelectPoliticianGridItem : Component
{
    /// <summary>Whoever stands for somebody unknown.</summary>
    static readonly SKColor s_shadow = Theme.Color("ink/90");
    /// <summary>
    /// ActiveButtons takes the first when the politician can't be used now, the second when they
    /// can.
    /// </summary>
    static readonly string[] s_useFaces = ["button-disabled", "button-green"];

    /// <summary>All that is seen of it.</summary>
    public SceneObject card = null!;
    public Image rarityImgBackground = null!;
    public Figure politicianIcon = null!;
    public Text candidateName = null!;
    public Image alignmentIcon = null!;
    public SceneObject levelObj = null!;
    public SceneObject rarityStars = null!;
    public Text textLevel = null!;
    public ProgressBar progressBar = null!;
    public Image progressFill = null!;
    public Text textProgress = null!;

    /// <summary>In front of the plate while the card is open.</summary>
    public SceneObject buttonsBackground = null!;
    public Button buttonUse = null!;
    public Text useLabel = null!;
    public Image buttonUpgradeInfo = null!;
    public Image upgradeInfoIcon = null!;
    public Text upgradeInfoLabel = null!;
    public SceneObject imgForSelection = null!;
    public SceneObject upgradeMark = null!;

    /// <summary>
    /// Null until Populate finds the politician; until then taps and refreshes do nothing.
    /// </summary>
    Politician? m_politician;

    /// <summary>The player has met this one.</summary>
    bool m_enable;

    /// <summary>The card is open.</summary>
    bool m_isSelected;

    static PoliticianManager manager => PoliticianManager.instance;

    /// <summary>
    /// Any state other than ElectionNotStarted counts as started.
    /// </summary>
    static bool hasElectionStarted => CandidateManager.instance.candidateState != CandidateState.ElectionNotStarted;

    /// <summary>
    /// Compares references, which works because both come from the manager's list.
    /// </summary>
    bool isChosen => m_politician != null && manager.GetSelectedPolitician() == m_politician;

    public void Populate(ItemConfig itemConfig)
    {
        m_politician = manager.GetPoliticianByConfig(itemConfig);
        if (m_politician == null)
        {
            Log.Warning("Error on Populate PoliticianGridItem");
            return;
        }
        // Closed first, so that the refresh doesn't draw the frame of a card that was open.
        ActiveButtons(false);
        RefreshGridItemUI();
    }

    public void RefreshGridItemUI()
    {
        if (m_politician is not { ItemConfig: var item } politician)
            return;
        // Remembered for OnClickUse and ActiveButtons, so newly won copies count there only after
        // the next refresh.
        m_enable = politician.CheckIfShouldBeEnable();
        candidateName.Value = politician.LocalizedName;
        politicianIcon.Skin = item.name;
        politicianIcon.Idle = item.type == ItemType.Candidate ? "thumbs" : "close";
        politicianIcon.Wash = m_enable ? SKColors.Transparent : s_shadow;
        // Without an alignment the drawing ends here: name and figure are set, but plate, stars,
        // level and progress stay as they were.
        if (string.IsNullOrEmpty(item.alignment))
        {
            Log.Error($"Error: Politician ({item.name}) config dont have Alignment");
            return;
        }
        alignmentIcon.Sprite = SpriteManager.instance.GetPoliticianAlignmentIcon(item.alignment);
        politicianIcon.Mirrored = item.alignment == AlignmentUtil.CONSERVATIVE_ALIGNMENT;
        var isActive = manager.IsSystemActive();
        // While politicians aren't active the plate shows the side instead of the rarity; every
        // alignment but the conservative one gets the blue poster.
        rarityImgBackground.Sprite = isActive
            ? SpriteManager.instance.GetRarityCard(item.rarity)
            : item.alignment == AlignmentUtil.CONSERVATIVE_ALIGNMENT ? "poster-red" : "poster-blue";
        alignmentIcon.Object.SetActive(isActive && alignmentIcon.Sprite != "");
        var rarity = isActive ? RarityStars.Count(item.rarity) : 0;
        rarityStars.SetActive(rarity > 0);
        // With a count of 3 the children 0, 1 and 2 are shown and the rest hidden.
        foreach (var (i, star) in rarityStars.Children.Index())
            star.SetActive(i < rarity);
        levelObj.SetActive(isActive);
        progressBar.Object.SetActive(isActive);
        imgForSelection.SetActive(isChosen || m_isSelected);
        UpdateProgressBar(politician);
    }

    public void OnClick()
    {
        // The card doesn't act here; it hears its own event in OnItemSelected, as do the others.
        if (m_politician != null)
            PoliticianEvents.PoliticianGridItemSelected(this);
    }

    public void OnClickUse()
    {
        if (!m_enable || m_politician is not { } politician)
            return;
        // The very first choice must be confirmed, and it skips the question of whether the
        // politician suits the candidate.
        if (AlignmentUtil.IsFirstChoice())
        {
            Log.Info("OnClickUse first time user");
            AlignmentUtil.ConfirmChoice(politician.ItemConfig.alignment ?? "", () =>
            {
                Log.Info("selected politician after dialog confirm");
                // Acts like another tap: with politicians active it closes this open card, and
                // SelectThisItem makes sure of that before the politician is put to use.
                PoliticianEvents.PoliticianGridItemSelected(this);
                SelectThisItem(politician);
            });
        }
        else if (CanBeUsed(politician))
            SelectThisItem(politician);
        else
            DialogHelper.DisplayAlert(LocalizationManager.instance.GetText("Cant_Use_Politician_Title"),
                LocalizationManager.instance.GetText("Cant_Use_Politician_Description") + CandidateManager.instance.GetAlignment(), null);
    }

    public void OnClickUpgradeInfoButton()
    {
        if (m_politician is not { } politician)
            return;
        // CanUpgrade is up to date here, since ActiveButtons worked it out when the card opened.
        DialogHelper.Open<PoliticianDialog>(dialog => dialog.Populate(politician, politician.CanUpgrade ? PoliticianDialogType.UPGRADE : PoliticianDialogType.INFO));
        ActiveButtons(false);
    }

    protected override void OnCreate()
    {
        PoliticianEvents.OnPoliticianGridItemSelected.Add(OnItemSelected);
        PoliticianEvents.OnOpenPoliticianSelectionPanel.Add(OnPanelOpened);
        // Each card hears of each promotion; UpdateBar lets through only its own politician.
        PoliticianEvents.OnPoliticianUpgrade.Add(UpdateBar);
        PoliticianEvents.OnRetirementClaim.Add(RefreshGridItemUI);
    }

    /// <summary>
    /// Before an election anybody will do. Once it has started, the alignment must match the
    /// candidate's, regardless of upper and lower case: a liberal candidate can't call a
    /// conservative.
    /// </summary>
    static bool CanBeUsed(Politician politician) => !hasElectionStarted || politician.CheckAlignment(CandidateManager.instance.GetAlignment());

    /// <summary>Who begins an election with a politician runs as that politician.</summary>
    static void Use(Politician politician)
    {
        manager.UsePolitician(politician);
        // During an election only the place beside the candidate changes; who runs stays the same.
        if (hasElectionStarted)
            return;
        var item = politician.ItemConfig;
        CandidateManager.instance.SelectCandidate(new CandidateItemConfig { name = item.name, alignment = item.alignment ?? "", gender = item.gender ?? "" });
    }

    void OnPanelOpened(bool isOpen)
    {
        // Closing the panel doesn't turn the buttons in, but the card is redrawn both ways,
        // because the choice and the copies may have changed meanwhile.
        if (isOpen)
            ActiveButtons(false);
        RefreshGridItemUI();
    }

    void OnItemSelected(SelectPoliticianGridItem row)
    {
        // Opens the tapped card if it was closed. A second tap makes the condition false and
        // closes it, as it is for all other cards.
        if (manager.IsSystemActive())
            ActiveButtons(row == this && !m_isSelected);
        else if (row == this && m_politician is { } politician)
            SelectDirectly(politician);
    }

    /// <summary>
    /// Used while politicians aren't active; the first choice still asks for confirmation before
    /// anything is set.
    /// </summary>
    void SelectDirectly(Politician politician)
    {
        if (AlignmentUtil.IsFirstChoice())
            AlignmentUtil.ConfirmChoice(politician.ItemConfig.alignment ?? "", () => Choose(politician));
        else
            Choose(politician);
    }

    static void Choose(Politician politician)
    {
        // The candidate's alignment is set to the politician's, so this way needs no CanBeUsed.
        CandidateManager.instance.SetAlignment(politician.ItemConfig.alignment ?? "");
        Use(politician);
    }

    void SelectThisItem(Politician politician)
    {
        ActiveButtons(false);
        Use(politician);
    }

    void ActiveButtons(bool active)
    {
        m_isSelected = active;
        buttonsBackground.SetActive(active);
        // The chosen politician keeps the frame when the card closes.
        imgForSelection.SetActive(active || isChosen);
        if (!active || m_politician is not { } politician)
            return;
        // Somebody not yet met can't be called, but their information stays within reach.
        buttonUse.Object.SetActive(m_enable);
        // Only the look changes: the button still takes a tap, and OnClickUse then explains why
        // the politician can't be used.
        var face = s_useFaces[CanBeUsed(politician) ? 1 : 0];
        buttonUse.Target!.Sprite = useLabel.Style = face;
        // Worked out anew, as copies may have come since. It looks at copies alone, so the card
        // can turn golden while the resource is short; PoliticianDialog tells the player then.
        var upgrades = politician.CheckIfCanEnableUpgrade();
        buttonUpgradeInfo.Sprite = upgradeInfoLabel.Style = upgrades ? "button-gold" : "button-blue";
        upgradeInfoIcon.Sprite = upgrades ? "white-up" : "white-help";
        upgradeInfoLabel.Value = LocalizationManager.instance.GetText(upgrades ? "politician_upgrade" : "politician_info");
    }

    void UpdateBar(Politician politician)
    {
        if (politician == m_politician)
            UpdateProgressBar(politician);
    }

    void UpdateProgressBar(Politician politician)
    {
        textLevel.Value = politician.DescribeLevel();
        // With 3 copies of 5 the bar is blue and reads "3/5"; from 5 on it is golden.
        PoliticianBar.Show(politician, progressBar, progressFill, textProgress);
        upgradeMark.SetActive(politician.CheckIfCanEnableUpgrade());
    }
}
