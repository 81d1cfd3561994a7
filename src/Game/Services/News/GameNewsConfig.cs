namespace Quillfen;

/// <summary>The news of the game, the latest last.</summary>
public sealed class GameNewsConfig
{
    public string? forumLink;
    public List<string> articles = [];
}
