namespace Quillfen;

/// <summary>Events that tell how the game is played. They go to the publisher, in the order in which they happened.</summary>
public static partial class AnalyticsHelper
{
    /// <summary>Hears the table and the values of each event.</summary>
    public static readonly Callbacks<string, Dictionary<string, object>> OnEvent = new();

    /// <summary>Those that happened before there was a session.</summary>
    static readonly Queue<AnalyticsEvent> m_queuedEvents = new();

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

    /// <summary>
    /// Sends it to the publisher, or keeps it until there is a session. It is packed now, so that it tells what has changed until now. Nothing goes out of
    /// players who are left out of reports.
    /// </summary>
    public static void TrackEvent(AnalyticsEvent? analyticsEvent)
    {
        if (analyticsEvent == null || UserManager.instance.GetFlag("skipMetrics", GameMode.Default))
            return;
        analyticsEvent.PackData();
        OnEvent.Raise(analyticsEvent.tableName, analyticsEvent.data);
        m_queuedEvents.Enqueue(analyticsEvent);
        if (!SessionManager.instance.initialized)
            return;
        while (m_queuedEvents.TryDequeue(out var queued))
            MarravistaManager.instance.AddAnalyticsEvent(queued.tableName, queued.data!);
    }

    public static void TrackEvent(string tableName, Dictionary<string, object> data) => TrackEvent(new AnalyticsEvent(tableName) { data = data });

    /// <summary>The game has started.</summary>
    public static void TrackAppInitialized() => MarravistaManager.instance.SubmitStat("loaded", 1);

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

    /// <summary>A step of a tutorial is done.</summary>
    public static void TrackTutorialEvent(string type, string description, int step, bool isFinal) =>
        TrackEvent("tutorial_step_ends", new() { ["tutorial_type"] = type, ["description"] = description, ["step_number"] = step, ["is_final"] = isFinal });

    public static void TrackErrorEvent(string category, string message) => TrackEvent("error", new() { ["category"] = category, ["message"] = message });

    /// <summary>What analytics calls a resource; nothing for one that isn't counted.</summary>
    public static string GetStatKeyForResourceType(string resourceType) => s_resourceKeys.GetValueOrDefault(resourceType, "");

    public static void TrackFPSEvent(string eventType, string minFPS, string avgFPS) =>
        TrackEvent("fps", new() { ["event"] = eventType, ["avg_fps"] = avgFPS, ["min_fps"] = minFPS });
}
