namespace Quillfen;

/// <summary>Events that tell how the game is played. They go to whoever listens; without a publisher account nobody does.</summary>
public static class AnalyticsHelper
{
    /// <summary>Name of the table and the values of each event.</summary>
    public static readonly Callbacks<string, Dictionary<string, object>> OnEvent = new();

    public static void TrackEvent(string tableName, Dictionary<string, object> data) => OnEvent.Raise(tableName, data);

    public static void TrackAppInitialized() => TrackEvent("stats", new() { ["loaded"] = 1 });

    public static void TrackFPSEvent(string eventType, string minFPS, string avgFPS) =>
        TrackEvent("fps", new() { ["event"] = eventType, ["avg_fps"] = avgFPS, ["min_fps"] = minFPS });

    public static void AddFilterType(string filterType) => TrackEvent("filter", new() { ["type"] = filterType });
}
