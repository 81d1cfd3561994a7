namespace Quillfen;

/// <summary>A place for one more dialog that is always there, beside the pages.</summary>
public sealed class DialogContainer : Component
{
    public Template? dialogToLoad;

    public Steps Populate()
    {
        UnPopulate();
        yield return Wait.Frame;
        if (dialogToLoad != null && dialogToLoad.Build(Object).GetComponent<IEnumeratorPopulate>() is { } dialog)
            yield return StartStep(dialog.Populate());
    }

    public void UnPopulate() => Object.DestroyChildren();
}
