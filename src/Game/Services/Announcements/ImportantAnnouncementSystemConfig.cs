namespace Quillfen;

/// <summary>What the player must not miss.</summary>
public sealed class ImportantAnnouncementSystemConfig
{
    public List<Parameters>? prereqs;
    public List<ImportantAnnouncementConfig> announcements = [];
}

public sealed class ImportantAnnouncementConfig
{
    public string name = "";
    /// <summary>The class of the panel that shows it.</summary>
    public string type = "";
    /// <summary>The smallest number goes first.</summary>
    public int priority;
    public List<Parameters>? prereqs;
}
