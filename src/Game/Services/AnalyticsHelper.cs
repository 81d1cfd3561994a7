namespace Quillfen;

/// <summary>Events that tell how the game is played. They go to whoever listens; without a publisher account nobody does.</summary>
public static partial class AnalyticsHelper
{
    /// <summary>Name of the table and the values of each event.</summary>
    public static readonly Callbacks<string, Dictionary<string, object>> OnEvent = new();

    public const string NAV_ACTION_DISMISSED = "dismissed";
    public const string NAV_ACTION_CLICKED = "clicked";
    public const string NAV_ACTION_IMPRESSION = "impression";

    static readonly Dictionary<string, string> s_resourceKeys = new()
    {
        [ResourceType.POINTS] = "soft_currency",
        [ResourceType.PRESTIGE] = "soft_currency_2",
        [ResourceType.PREMIUM] = "hard_currency",
        [ResourceType.CONTRACT] = "quest_currency",
        [ResourceType.EPIC] = "epic_points",
        [ResourceType.EVENT] = "event_currency",
        [ResourceType.EVENT_UNCOMMON] = "event_currency_2",
        [ResourceType.EVENT_RARE] = "event_currency_3",
        [ResourceType.ASCENSION_TIER_1] = "ascension_currency_t1",
        [ResourceType.ASCENSION_TIER_2] = "ascension_currency_t2",
        [ResourceType.ASCENSION_TIER_3] = "ascension_currency_t3",
        [ResourceType.ASCENSION_TIER_4] = "ascension_currency_t4",
    };

    public static void TrackEvent(AnalyticsEvent analyticsEvent)
    {
        analyticsEvent.PackData();
        TrackEvent(analyticsEvent.tableName, analyticsEvent.data);
    }

    public static void TrackEvent(string tableName, Dictionary<string, object> data) => OnEvent.Raise(tableName, data);

    public static void TrackAppInitialized() => TrackEvent("stats", new() { ["loaded"] = 1 });

    /// <summary>What the player saw, tapped or closed, and where.</summary>
    public static void TrackNavActionEvent(string? origin, string? navElementName, string? subNavElementName, string? result, string? content) =>
        TrackEvent("nav_actions", new()
        {
            ["origin"] = origin ?? "",
            ["nav_element_name"] = navElementName ?? "",
            ["sub_nav_element_name"] = subNavElementName ?? "",
            ["result"] = result ?? "",
            ["nav_element_content"] = content ?? "",
        });

    /// <summary>What analytics calls a resource; nothing for one that isn't counted.</summary>
    public static string GetStatKeyForResourceType(string resourceType) => s_resourceKeys.GetValueOrDefault(resourceType, "");

    public static void TrackFPSEvent(string eventType, string minFPS, string avgFPS) =>
        TrackEvent("fps", new() { ["event"] = eventType, ["avg_fps"] = avgFPS, ["min_fps"] = minFPS });
}
