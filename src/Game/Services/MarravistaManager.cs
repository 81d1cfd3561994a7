namespace Quillfen;

/// <summary>The publisher's account. The player has none yet, and so no gift for signing in.</summary>
public sealed partial class MarravistaManager : ManagerSingleton<MarravistaManager>
{
    public bool TryGrantLoginBonusItem() => false;

    /// <summary>The player has left the window; the account counts no time until <see cref="Resume"/>.</summary>
    public void Pause()
    {
    }

    public void Resume()
    {
    }

    /// <summary>Marks the player in the publisher's analytics.</summary>
    public void AddFilterType(string filterType)
    {
    }

    /// <summary>Tells the publisher's analytics of an event.</summary>
    public void AddAnalyticsEvent(string name, Parameters properties)
    {
    }
}
