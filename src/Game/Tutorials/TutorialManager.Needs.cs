namespace Quillfen;

public sealed partial class TutorialManager
{
    public bool IsTutorialFinished(string tutorialName) => true;

    /// <summary>Answers whether it began.</summary>
    public bool TryTriggerTutorial(string tutorialName) => false;

    /// <summary>Counts all of them as done.</summary>
    public void SkipAllTutorials()
    {
    }
}
