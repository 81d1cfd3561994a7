namespace Quillfen;

/// <summary>What a poster says about one kind of news.</summary>
public abstract class PopuleablePanel : Component
{
    /// <summary>Answers whether there is anything to show for the announcement of this name.</summary>
    public abstract bool TryPopulate(string name);

    public virtual void EnablePanel(bool value) => Object.SetActive(value);

    /// <summary>The way to what it tells of leads through the closed poster.</summary>
    protected void CloseDialog()
    {
        var dialog = Object.GetComponentInParent<ImportantAnnouncementDialog>();
        if (dialog != null)
            dialog.Close();
    }
}
