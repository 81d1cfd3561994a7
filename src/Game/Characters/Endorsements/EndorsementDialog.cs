/*
 * Shows one row for each available endorsement, between a header with the points and a footer with
 * the expand and reclaim buttons. OnCreate subscribes to the manager's callbacks and calls
 * Populate, which builds the rows. After that, a chosen tab, an updated skill or reclaimed points
 * lead to Refresh, which updates the existing rows without building new ones. The chosen mode is
 * static and so shared by all instances, while the expand state belongs to one page.
 */
namespace Quillfen;

/// <summary>The famous friends with all that they teach. Below them the page is turned from spending points to taking them back.</summary>
public sealed class EndorsementDialog : BaseDialog
{
    public enum EndorsementDialogMode
    {
        SkillUp = 0,
        /// <summary>One level at a time.</summary>
        SkillResetByPoint = 1,
        /// <summary>Whole skills.</summary>
        SkillReset = 2,
    }

    public Text availablePoints = null!;
    public Text pointsNote = null!;
    public Tabs modes = null!;
    public SceneObject endorsementsContainer = null!;
    public Template endorsementGridItem = null!;
    public SceneObject emptyNote = null!;
    public Image expandCollapseIcon = null!;
    public string expandSprite = "";
    public string collapseSprite = "";
    public Button reclaimButton = null!;

    /// <summary>What the next tap on the button does to all friends.</summary>
    bool m_expandSkills;

    /// <summary>Stays as it is when the page is closed.</summary>
    public static EndorsementDialogMode mode { get; private set; }

    public void Populate()
    {
        modes.Chosen = mode.ToString();
        RefreshHeaderPanel();
        PopulateScrollPanel();
        RefreshFooterPanel();
    }

    /// <summary>
    /// Pass true when the skills in the rows must be populated again, as after a change of mode or
    /// a reclaim; a single updated skill passes false.
    /// </summary>
    public void Refresh(bool repopulateSkills)
    {
        RefreshHeaderPanel();
        RefreshScrollPanel(repopulateSkills);
        RefreshFooterPanel();
    }

    public void RefreshHeaderPanel()
    {
        var manager = EndorsementManager.instance;
        availablePoints.Value = StringUtil.AddCommasAtThousands(manager.GetAvailablePoints());
        pointsNote.Value = LocalizationManager.instance.GetText(manager.HasLearnedAll() ? "endorsements_all_learned" : "endorsements_available_and_total", new()
        {
            ["available"] = StringUtil.AddCommasAtThousands(manager.GetAvailablePoints()),
            ["total"] = StringUtil.AddCommasAtThousands(manager.totalPoints),
        });
    }

    public void PopulateScrollPanel()
    {
        // Old rows go first, or a second call would list each endorsement twice. A null list
        // counts as empty and brings up the note.
        endorsementsContainer.DestroyChildren();
        var endorsements = EndorsementManager.instance.GetAvailableEndorsementConfigs() ?? [];
        foreach (var endorsement in endorsements)
            endorsementGridItem.Build<EndorsementGridItem>(endorsementsContainer).Populate(endorsement);
        emptyNote.SetActive(endorsements.Count == 0);
    }

    public void RefreshScrollPanel(bool repopulateSkills)
    {
        foreach (var row in Rows())
            row.Refresh(repopulateSkills);
    }

    public void RefreshFooterPanel()
    {
        expandCollapseIcon.Sprite = m_expandSkills ? expandSprite : collapseSprite;
        reclaimButton.Interactable = EndorsementManager.instance.appliedSkills.Count > 0;
    }

    public void OnModeChosen(string chosen)
    {
        // Tab values must match the enum's member names, such as "SkillReset", because Enum.Parse
        // throws on an unknown name.
        mode = Enum.Parse<EndorsementDialogMode>(chosen);
        Refresh(true);
    }

    public void OnExpandCollapseClick()
    {
        foreach (var row in Rows())
            row.ToggleSkillsContainer(m_expandSkills);
        // Flipped only after the loop, so that all rows get the same value. It starts false: the
        // first tap passes false and switches the icon to expandSprite, and the second passes
        // true.
        m_expandSkills = !m_expandSkills;
        RefreshFooterPanel();
    }

    /// <summary>
    /// Points are reclaimed only if the player accepts. The page isn't refreshed here, but in
    /// OnPointsReclaimed once that callback is raised.
    /// </summary>
    public void OnReclaimClick() => DialogHelper.DisplayFancyConfirm(new()
    {
        messageText = LocalizationManager.instance.GetText("ConfirmMessage_ReclaimEndorsementPoints"),
        acceptButtonCallback = EndorsementManager.instance.ReclaimAllEndorsementSkills,
    }, ZararOdaState.Neutral_Idle);

    public void OnSkillUpdated(EndorsementSkillConfig skill) => Refresh(false);

    public void OnPointsReclaimed() => Refresh(true);

    protected override void OnCreate()
    {
        EndorsementManager.instance.skillUpdatedCallbacks.Add(OnSkillUpdated);
        EndorsementManager.instance.pointsReclaimedCallbacks.Add(OnPointsReclaimed);
        Populate();
    }

    /// <summary>
    /// Children without the row component are left out by OfType, which drops nulls.
    /// </summary>
    EndorsementGridItem[] Rows() => [.. endorsementsContainer.Children.Select(row => row.GetComponent<EndorsementGridItem>()).OfType<EndorsementGridItem>()];
}
