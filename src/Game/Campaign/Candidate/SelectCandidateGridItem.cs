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
        if (AlignmentUtil.IsFirstChoice())
        {
            AlignmentUtil.ConfirmChoice(config.alignment, () => CandidateManager.instance.SelectCandidate(config));
            return;
        }
        CandidateManager.instance.SelectCandidate(config);
        if (GameManager.instance.gameMode == GameMode.UserEvent)
            TutorialManager.instance.TryTriggerTutorial(TutorialName.USER_EVENT_INTRO);
    }
}
