namespace Quillfen;

/// <summary>
/// A tutorial whose course is written down as one step: it waits for its moment, speaks, points, and at the end says that it is finished. Nothing of it is
/// saved, so after a restart it waits for its moment again.
/// </summary>
public abstract class ScriptedTutorial : BaseTutorial
{
    public override Steps Initialize()
    {
        if (initialized)
        {
            Log.Warning(GetType().Name + " is already initialized.");
            yield break;
        }
        yield return Wait.Until(GameManager.IsReady);
        initialized = true;
        StartStep(Play());
        yield return Wait.Frame;
    }

    protected abstract Steps Play();

    /// <summary>What the record asks for still holds.</summary>
    protected bool HasPrerequisites() => PrerequisiteHelper.CheckPrerequisites(config?.prereqs);

    /// <summary>The player is on this page. One that only stands beside it in a wide window doesn't count.</summary>
    protected static bool IsInView(BaseDialog? page) => DialogGrid.instance != null && DialogGrid.instance.IsSelectedDialog(page);

    /// <summary>Until a screen has something to tell.</summary>
    protected static Steps Until(Callbacks news)
    {
        var hasHappened = false;
        void Note() => hasHappened = true;
        news.Add(Note);
        try
        {
            yield return Wait.Until(() => hasHappened);
        }
        finally
        {
            news.Remove(Note);
        }
    }

    /// <summary>The narrator says the pages of the record, and it goes on when he has gone, whoever sent him away. Without poses he never comes.</summary>
    protected Wait Explain(string textPrefix)
    {
        var speaks = NarratePages(textPrefix, null);
        return Wait.Until(() => speaks && hasSpoken);
    }
}
