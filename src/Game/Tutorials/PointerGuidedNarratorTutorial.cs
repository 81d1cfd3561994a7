namespace Quillfen;

/// <summary>The narrator says something, and hands lie on the tab and the button that he means until the player has used them.</summary>
public class PointerGuidedNarratorTutorial : NarratorTutorial
{
    SceneObject? m_navPointer;
    SceneObject? m_buttonPointer;

    public override Steps Initialize()
    {
        if (CheckIsFinished())
        {
            OnFinished(false);
            yield break;
        }
        yield return StartStep(Poll(CheckCanInitalize));
        yield return StartStep(base.Initialize());
    }

    protected virtual bool CheckCanInitalize() => false;

    protected virtual bool CheckIsFinished() => false;

    /// <summary>The tab that leads to the tutorial's page.</summary>
    protected virtual SceneObject? GetNavPointerTarget() => null;

    protected virtual SceneObject? GetButtonPointerTarget() => null;

    protected virtual float GetButtonPointerScale() => 1;

    /// <summary>What he says isn't all.</summary>
    protected override void OnNarratorDialogClose()
    {
    }

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        if (CheckIsFinished())
        {
            OnFinished(true);
            return;
        }
        var isElsewhere = DialogGrid.instance != null && config?.selectedDialogName is { Length: > 0 } page && !DialogGrid.instance.IsSelectedDialog(page);
        TutorialPointer.Keep(ref m_navPointer, isElsewhere && GetNavPointerTarget() is { } tab ? new(tab, null, fromAbove: true) : null);
        TutorialPointer.Keep(ref m_buttonPointer, GetButtonPointerTarget() is { } button ? new(button, null, scale: GetButtonPointerScale()) : null);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TutorialPointer.Remove(ref m_navPointer);
        TutorialPointer.Remove(ref m_buttonPointer);
    }
}
