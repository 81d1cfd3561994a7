/*
 * A typed front to Preferences that keeps no state of its own. The type of the value or of the
 * default picks the overload, and each call passes straight through; the two deletions log a
 * warning first.
 */
namespace Quillfen;

/// <summary>A few values that belong to this device rather than to the player's profile. A change is on its way to the disk when the call returns.</summary>
public static class LocalStorage
{
    public static void Set(string key, float value) => Preferences.SetFloat(key, value);

    /// <summary>
    /// Set has no int overload: Set(key, 5) compiles, but turns 5 into a float and goes to
    /// SetFloat. Whole numbers therefore go through here.
    /// </summary>
    public static void SetInt(string key, int value) => Preferences.SetInt(key, value);

    public static void Set(string key, string value) => Preferences.SetText(key, value);

    public static void Set(string key, bool value) => Preferences.SetBool(key, value);

    public static string Get(string key, string defaultValue) => Preferences.GetText(key, defaultValue);

    public static float Get(string key, float defaultValue) => Preferences.GetFloat(key, defaultValue);

    /// <summary>
    /// Get(key, 0) reads an int, while Get(key, 0f) reads a float.
    /// </summary>
    public static int Get(string key, int defaultValue) => Preferences.GetInt(key, defaultValue);

    public static bool Get(string key, bool defaultValue) => Preferences.GetBool(key, defaultValue);

    public static void Delete(string key)
    {
        Log.Warning("Deleting key [" + key + "]");
        Preferences.Delete(key);
    }

    public static void DeleteAll()
    {
        Log.Warning("Deleting all local storage!");
        Preferences.DeleteAll();
    }

    /// <summary>
    /// "Store" gives "HasSeen_Store"; with another prefix, entries saved under this one would no
    /// longer be found.
    /// </summary>
    public static string GetHasSeenKey(string name) => "HasSeen_" + name;

    public static string GetLastSeenKey(string name) => "LastSeen_" + name;
}

public static class LocalStorageConstants
{
    public const string FPS_COUNTER = "fps_counter";
    public const string BACKGROUND_TIMESTAMP = "background_time";
    public const string LOCAL_NOTIF_ENABLED_PREFIX = "LOCAL_NOTIF_ENABLED_PREFIX";
    public const string RATINGS_HAS_RATED_POSITIVE = "ratingsHasRatedPositive";
    public const string RATINGS_PROMPT_BY_DAYS_PLAYED = "ratingsPromptByDaysPlayed_";
}
