using System.Text;

namespace Quillfen;

/// <summary>The table of all texts: a row for each key, a column for each language.</summary>
public static class Localization
{
    static readonly Dictionary<string, string[]> s_entries = [];
    static string[]? s_languages;
    static string s_language = "";
    static int s_index = -1;

    /// <summary>Replaces the table. False, and nothing changes, for one without a language.</summary>
    public static bool LoadCSV(string table)
    {
        var reader = new ByteReader(Encoding.UTF8.GetBytes(table));
        if (reader.ReadCSV() is not { Count: > 1 } header)
            return false;
        s_entries.Clear();
        s_languages = [.. header.Skip(1)];
        if (s_language == "")
            s_language = LocalStorage.Get("Language", "") is { Length: > 0 } chosen ? chosen : s_languages[0];
        // Found anew for each table, as the columns may stand in another order.
        s_index = Array.IndexOf(s_languages, s_language);
        while (reader.ReadCSV() is { } row)
        {
            if (row.Count < 2 || row[0] == "")
                continue;
            var texts = row.Skip(1).Take(s_languages.Length).ToArray();
            if (!s_entries.TryAdd(row[0], texts))
            {
                Log.Warning("Localization key '" + row[0] + "' is already present");
                s_entries[row[0]] = texts;
            }
        }
        return true;
    }

    /// <summary>The text in the player's language, in the first one where it has none, or the key itself.</summary>
    public static string Get(string key)
    {
        EnsureTable();
        if (s_languages == null)
        {
            Log.Error("No localization data present");
            return "";
        }
        if (s_index < 0)
        {
            Log.Warning("Language not found: " + s_language);
            s_index = 0;
            s_language = s_languages[0];
        }
        if (s_entries.TryGetValue(key + "__" + platformName, out var variant))
            return variant.ElementAtOrDefault(s_index) ?? "";
        if (!s_entries.TryGetValue(key, out var texts))
            return key;
        return texts.ElementAtOrDefault(s_index) is { Length: > 0 } text ? text : texts[0];
    }

    public static bool Exists(string key)
    {
        EnsureTable();
        return s_entries.ContainsKey(key) || s_entries.ContainsKey(key + " Mobile");
    }

    static string platformName => PlatformUtil.isWeb ? "WebPlayer" : SystemInfoHelper.platform;

    static void EnsureTable()
    {
        if (s_languages == null && AssetBundleManager.LoadConfig("data/DefaultStrings") is { } table)
            LoadCSV(table);
    }
}
