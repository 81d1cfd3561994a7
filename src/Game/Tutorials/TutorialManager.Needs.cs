namespace Quillfen;

public sealed partial class TutorialManager
{
    public bool IsTutorialFinished(string tutorialName) => true;
}
