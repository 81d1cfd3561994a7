namespace Bandwagon.Platform;

/// <summary>How the publisher's services are to run. Set before they start, and handed over once.</summary>
public sealed class MarravistaSettings
{
    public bool WebEnabled { get; set; }

    /// <summary>Every event is also told in the log.</summary>
    public bool Debug { get; set; }

    public string? ApiDomain { get; set; }

    public int SwrveAppId { get; set; }

    public string? SwrveApiKey { get; set; }

    public string? MaviAnalyticsId { get; set; }

    public string? MaviAnalyticsKey { get; set; }

    public string? PanelOrientationOverride { get; set; }

    public string? AdjustAppToken { get; set; }

    public string? AdjustEnvironment { get; set; }

    /// <summary>Tokens of the events "install", "sale" and "session".</summary>
    public Dictionary<string, object?> AdjustEventTokenMap { get; set; } = [];

    /// <summary>How reminders are pushed.</summary>
    public Dictionary<string, object?> SwrveConfig { get; set; } = [];

    public string ToJson()
    {
        var all = new Dictionary<string, object?>
        {
            ["domain"] = ApiDomain,
            ["debug"] = Debug,
            ["web_enabled"] = WebEnabled,
            ["swrve_app_id"] = SwrveAppId,
            ["swrve_api_key"] = SwrveApiKey,
            ["mavi_analytics_id"] = MaviAnalyticsId,
            ["mavi_analytics_key"] = MaviAnalyticsKey,
            ["panel_orientation_override"] = PanelOrientationOverride,
            ["adjust.app_token"] = AdjustAppToken,
            ["adjust.environment"] = AdjustEnvironment,
        };
        foreach (var (key, value) in SwrveConfig)
            all[key.StartsWith("swrve.", StringComparison.Ordinal) ? key : "swrve." + key] = value;
        foreach (var (key, value) in AdjustEventTokenMap)
            all["adjust." + key] = value;
        return AnalyticsJson.Write(all, checkKeys: false);
    }
}
