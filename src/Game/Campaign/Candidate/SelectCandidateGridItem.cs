namespace Quillfen;

/// <summary>Somebody to vote for: a poster that is a button.</summary>
public sealed class SelectCandidateGridItem : Component
{
    [Names(NameKind.Sprite)]
    public string conservativeBackground = "";
    [Names(NameKind.Sprite)]
    public string liberalBackground = "";
    public Image buttonImage = null!;
    public Text candidateName = null!;
    public Text candidateSlogan = null!;
    public SceneObject candidateHolder = null!;

    public CandidateItemConfig config { get; private set; } = new();

    public void Populate(CandidateItemConfig candidate)
    {
        config = candidate;
        var isConservative = candidate.alignment == AlignmentUtil.CONSERVATIVE_ALIGNMENT;
        candidateName.Value = LocalizationManager.instance.GetText("candidate_name_" + candidate.name).ToUpperInvariant();
        candidateSlogan.Value = LocalizationManager.instance.GetText("candidate_slogan_" + candidate.name);
        candidateSlogan.Style = isConservative ? "slogan-red" : "slogan-blue";
        buttonImage.Sprite = isConservative ? conservativeBackground : liberalBackground;
        TemplateManager.instance.GetTemplateObject("poster_" + candidate.name)?.Build(candidateHolder);
    }

    public void OnClick()
    {
        if (GameManager.instance.gameMode == GameMode.UserEvent)
        {
            CandidateManager.instance.SelectCandidate(config);
            TutorialManager.instance.TryTriggerTutorial("ftue_user_event_intro");
        }
        else if (UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_ALIGNMENT_SELECT_ANY, GameMode.None) > 0)
        {
            CandidateManager.instance.SelectCandidate(config);
        }
        else
        {
            Confirm();
        }
    }

    /// <summary>The first choice of a life.</summary>
    void Confirm()
    {
        var texts = LocalizationManager.instance;
        DialogHelper.DisplayFancyConfirm(new()
        {
            titleText = texts.GetText("ConfirmAlignment_Title"),
            messageText = texts.GetText("ConfirmAlignment_Body", new() { ["name"] = texts.GetText("alignment_name_" + config.alignment) }),
            acceptButtonCallback = () => CandidateManager.instance.SelectCandidate(config),
        }, ZararOdaState.Neutral_Idle);
    }
}
