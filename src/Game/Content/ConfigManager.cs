namespace Quillfen;

/// <summary>
/// Loads the config records of the game. Each is read once and then shared by everybody who asks for it:
/// who wants to change one takes a copy.
/// </summary>
public sealed partial class ConfigManager : ManagerSingleton<ConfigManager>
{
    /// <summary>Gives the text of a config by directory and key, or null when there is none. Tests put content of their own before the game's.</summary>
    public static Func<string, string, string?> findText = FindText;

    readonly Dictionary<(string Directory, string Key), object> m_cache = [];

    /// <summary>A config that a feature needs was missing or damaged.</summary>
    public bool hasFailed { get; private set; }

    /// <summary>The record, or null with the reason logged. A record that could not be had is looked for again next time.</summary>
    public T? GetConfig<T>(string directory, string key, bool suppressError = false) where T : class
    {
        if (m_cache.TryGetValue((directory, key), out var known))
            return (T)known;
        var text = findText(directory, key);
        if (text == null)
        {
            if (!suppressError)
                Fail("Failed to load config " + key);
            return null;
        }
        var config = Read<T>(key, text);
        if (config != null)
            m_cache[(directory, key)] = config;
        return config;
    }

    T? Read<T>(string key, string text) where T : class
    {
        try
        {
            return JsonUtil.DeserializeContent<T>(text, trouble => Fail($"Left out of config {key}: {trouble}"));
        }
        catch (Exception failure)
        {
            Fail($"Failed to deserialize config {key}: {failure.Message}");
            return null;
        }
    }

    void Fail(string message)
    {
        hasFailed = true;
        Log.Error(message);
    }

    // Downloaded content goes first, and it knows files by their bare name.
    static string? FindText(string directory, string key) =>
        AssetBundleManager.LoadConfig(key)
        ?? AssetBundleManager.Load($"data/{directory}/{key}", AssetKind.Text)?.Text
        ?? AssetBundleManager.Load($"{directory}/{key}", AssetKind.Text)?.Text;
}
