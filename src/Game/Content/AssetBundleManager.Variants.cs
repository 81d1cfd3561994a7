namespace Quillfen;

/// <summary>Keeps account of the variants that experiments ask for, and reports those that are nowhere to be found.</summary>
public sealed partial class AssetBundleManager
{
    public const string AB_TRACKING_DATA = "AB_TRACKING_DATA";
    public const int NUM_ABTESTS_TO_TRACK = 5;

    /// <summary>The variants noted in this run, as "name,variant" parted by semicolons.</summary>
    public string ABTestInfo { get; private set; } = "";

    /// <summary>Notes "banner,red" for "banner_red"; the player's profile keeps the last five.</summary>
    void TrackVariant(string variant)
    {
        var saved = UserManager.instance.GetTag(AB_TRACKING_DATA, "", GameMode.None);
        var suffix = variant.Split('_')[^1];
        var entry = variant.Replace("_" + suffix, "") + "," + suffix;
        if (ABTestInfo.Contains(entry))
            return;
        ABTestInfo += (ABTestInfo == "" ? "" : ";") + entry;
        if (saved == null || saved.Split(';').Contains(entry))
            return;
        var entries = (saved + ";" + entry).Split(';', StringSplitOptions.RemoveEmptyEntries);
        UserManager.instance.SetTag(AB_TRACKING_DATA, string.Join(';', entries.TakeLast(NUM_ABTESTS_TO_TRACK)), GameMode.None);
    }

    static void ReportMissingAsset(string path, string variant)
    {
        Log.Warning("Experiment asset not found " + variant + ".");
        LogManager.instance.SendLog("ExperimentAssetNotFoundError", Environment.StackTrace, LogSeverity.Error, new()
        {
            ["OriginalAssetName"] = path,
            ["VariantAssetName"] = variant,
        });
    }

    static void ReportMissingVariant(string variant)
    {
        if (variant.Contains("default"))
            return;
        LogManager.instance.SendLog("ABResourceError", Environment.StackTrace, LogSeverity.Error, new()
        {
            ["Variant"] = variant,
            ["ErrorName"] = "Missing Resource Variant",
            ["ErrorMessage"] = "An active A/B Test requires a resource variant that cannot be located in the client or dlc",
        });
    }
}
