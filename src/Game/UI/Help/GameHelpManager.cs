namespace Quillfen;

/// <summary>The help pages: their order, in which one leafs through them round and round, and their words.</summary>
public sealed class GameHelpManager : ManagerSingleton<GameHelpManager>
{
    GameHelpConfig? m_config;

    List<string> pages => m_config?.pages ?? [];

    protected override void SetUp()
    {
        m_config = ConfigManager.instance.GetConfig<GameHelpConfig>("config", "game_help");
        if (m_config == null)
            Log.Error("unable to load config.");
    }

    public int GetMaxPages() => pages.Count;

    /// <summary>0 for a page that isn't listed.</summary>
    public int GetPageIndex(string pageName, bool isOneBased)
    {
        var index = pages.IndexOf(pageName);
        return index < 0 ? 0 : isOneBased ? index + 1 : index;
    }

    public string GetFirstPage() => pages.FirstOrDefault("");

    public string GetPrevPage(string pageName) => GetPageIndex(pageName, false) is > 0 and var index ? pages[index - 1] : pages.LastOrDefault("");

    public string GetNextPage(string pageName) => pages.ElementAtOrDefault(GetPageIndex(pageName, false) + 1) ?? GetFirstPage();

    public string GetHelpTitle(string pageName) => LocalizationManager.instance.GetText("GameHelpTitle_" + pageName);

    /// <summary>It may name the office that the next ascension takes.</summary>
    public string GetHelpHint(string pageName)
    {
        var ascension = AscensionManager.instance;
        return LocalizationManager.instance.GetText("GameHelpHint_" + pageName,
            ascension.config == null ? null : new() { ["level"] = StringUtil.AddCommasAtThousands(ascension.GetRequiredMaxProgressionLevelToAscend()) });
    }

    public string GetHelpDesc(string pageName) => LocalizationManager.instance.GetText("GameHelpDesc_" + pageName);
}
