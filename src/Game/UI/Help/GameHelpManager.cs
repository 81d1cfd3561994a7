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

    public string GetHelpTitle(string pageName) => GetText("GameHelpTitle_" + pageName);

    public string GetHelpHint(string pageName) => GetText("GameHelpHint_" + pageName, pageName == "ascension" ? AscensionManager.instance.config : null);

    public string GetHelpDesc(string pageName) => GetText("GameHelpDesc_" + pageName);

    static string GetText(string key, AscensionConfig? ascension = null) => LocalizationManager.instance.GetText(key,
        ascension == null ? null : new() { ["level"] = ascension.minUnlockLevel.ToString(System.Globalization.CultureInfo.InvariantCulture) });
}
