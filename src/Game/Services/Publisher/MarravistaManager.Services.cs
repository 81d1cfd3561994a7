using System.Text.Json.Nodes;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>What the game tells the publisher and asks him. Before he is there it is told to nobody, and the answers are those that the game brings along.</summary>
public sealed partial class MarravistaManager
{
    /// <summary>Milestones that somebody pays for who brought the player here, and the tokens that stand for them.</summary>
    JsonNode? cpe;

    /// <summary>What the publisher hears when the wall of offers opens, or a film that pays.</summary>
    public string? adjustOfferwall { get; private set; }
    public string? adjustRewardVideo { get; private set; }

    /// <summary>The purchases' own way there; null before the publisher was started.</summary>
    public IAnalytics? analytics => m_api?.Analytics;

    /// <summary>Tells of an event. A milestone has a token for its name, and no values.</summary>
    public void AddAnalyticsEvent(string collection, string? jsonMap)
    {
        if (initialized)
            analytics?.AddEvent(collection, jsonMap);
    }

    /// <summary>Tells of something that has a token of its own in this build, if it has one.</summary>
    public void SendToken(string? token)
    {
        if (!string.IsNullOrEmpty(token))
            AddAnalyticsEvent(token, (string?)null);
    }

    public void AddAnalyticsEvent(string collection, Parameters evt)
    {
        if (initialized)
            analytics?.AddEvent(collection, evt);
    }

    public void SubmitStat(string name, long value)
    {
        if (initialized)
            m_api?.Stats.Submit(name, value);
    }

    /// <summary>Facts about the player that hold until they change.</summary>
    public void GameUserUpdate(Parameters props) => analytics?.GameUserUpdate(props);

    public void SetUserProp(string propName, object? propValue)
    {
        if (propName != "" && propValue != null)
            GameUserUpdate(new() { [propName] = propValue.ToString() });
    }

    /// <summary>Marks the player, so that reports can leave him out.</summary>
    public void AddFilterType(string filterType)
    {
        if (initialized && filterType != "")
            analytics?.AddFilterType(filterType);
    }

    public string GetSessionId() => m_api == null ? "n/a" : m_api.Analytics.GetAutoStringProperty("session_id");

    // ---- Values from afar ----

    public string GetResourceAsString(string resourceId, string attributeId, string defValue) =>
        analytics?.GetResourceAsString(resourceId, attributeId, defValue) ?? defValue;

    public int GetResourceAsInt(string resourceId, string attributeId, int defValue) => analytics?.GetResourceAsInt(resourceId, attributeId, defValue) ?? defValue;

    public string GetResourcePathVariant(string resource, string attribute, string defaultValue) =>
        analytics?.GetResourceAsString(resource, attribute, defaultValue) ?? resource;

    /// <summary>Null for a milestone that nobody pays for.</summary>
    public string? GetCPETokenForEvent(string eventName) => cpe.Member(eventName).Text();

    /// <summary>Starts the publisher with the ids and keys of this build.</summary>
    MarravistaAPI Connect(JsonNode? build)
    {
        var settings = MarravistaAPI.Settings;
        var platform = PlatformUtil.isWeb ? "WebPlayer" : SystemInfoHelper.platform;
        gameId = build.Member(PlatformUtil.isWeb ? "webGameId" : "gameID").Long();
        settings.WebEnabled = PlatformUtil.isWeb;
        settings.Debug = build.Member("debug").Bool();
        settings.ApiDomain = build.Member("apiDomain").Text();
        settings.SwrveAppId = build.Member(platform).Member("swrveAppID").Int();
        settings.SwrveApiKey = build.Member(platform).Member("swrveApiKey").Text();
        settings.MaviAnalyticsId = build.Member("MaviAnalyticsLiveID").Text();
        settings.MaviAnalyticsKey = build.Member("MaviAnalyticsKey").Text();
        settings.PanelOrientationOverride = PlatformUtil.isAndroid ? null : "portraitSensor";
        settings.SwrveConfig = PlatformUtil.isAndroid ? new() { ["swrve.pushEnabled"] = true, ["swrve.senderId"] = build.Member("pushSenderId").Text() }
            : PlatformUtil.isIPhone ? new() { ["swrve.pushEnabled"] = true, ["swrve.autoCollectDeviceToken"] = false }
            : [];
        if (!PlatformUtil.isWeb && build.Member("adjust") is { } adjust)
        {
            settings.AdjustAppToken = adjust.Member("appToken").Text();
            settings.AdjustEnvironment = adjust.Member("environment").Text();
            settings.AdjustEventTokenMap = new()
            {
                ["install"] = adjust.Member("installEventToken").Text(),
                ["sale"] = adjust.Member("saleEventToken").Text(),
                ["session"] = adjust.Member("sessionEventToken").Text(),
            };
            adjustOfferwall = adjust.Member("offerwall").Text();
            adjustRewardVideo = adjust.Member("rewardvideo").Text();
            cpe = adjust.Member("cpe");
        }
        Log.Info("gameId: " + gameId);
        var api = MarravistaAPI.Initialize(gameId, build.Member("apiKey").Text() ?? "", OnEvent, publisher);
        api.Mobile.ButtonSetNativeRendering(false);
        api.Analytics.SetCommonPropsCallback(MarravistaCommonPropsHelper.GetCommonProps);
        return api;
    }
}
