namespace Quillfen;

/// <summary>The help pages in the order of leafing through them.</summary>
public sealed class GameHelpConfig
{
    public List<string> pages = [];
}
