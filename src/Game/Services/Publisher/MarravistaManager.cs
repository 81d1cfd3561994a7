using System.Globalization;
using System.Text.Json.Nodes;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>
/// The publisher's account: who plays, the window for signing in and out, and the gift for it. The session starts it before it logs in. What the game tells
/// the publisher, and asks him, is in MarravistaManager.Services.cs.
/// </summary>
public sealed partial class MarravistaManager : ManagerSingleton<MarravistaManager>
{
    /// <summary>Seconds in which the publisher has to answer at the start.</summary>
    public const float DEFAULT_TIMEOUT_PERIOD = 10;

    /// <summary>Somebody else plays now, or has another name or token.</summary>
    public readonly Callbacks GameAuthChangedListeners = new();
    public readonly Callbacks PanelOpeningListeners = new();
    public readonly Callbacks PanelClosedListeners = new();

    /// <summary>The values that the publisher sets from afar have changed.</summary>
    public static readonly Callbacks ResourcesUpdatedEvent = new();

    /// <summary>Hears of whatever else happens there: its name, and its values as JSON.</summary>
    public static readonly Callbacks<string, string> eventPanelMessage = new();

    JsonNode? environment;
    MarravistaAPI? m_api;

    public MarravistaConfig? config { get; private set; }
    public bool initializing { get; private set; }
    public float timeoutPeriod { get; private set; } = DEFAULT_TIMEOUT_PERIOD;

    /// <summary>The one behind the services.</summary>
    public LocalPublisher publisher { get; } = PublisherFiles.MakePublisher();

    /// <summary>The game's number there.</summary>
    public long gameId { get; private set; }

    // Who plays. Whoever has the token can play with the account, so it is for no log and no screen.
    public bool isGuest { get; private set; }
    public long userId { get; private set; }
    public string? authToken { get; private set; }
    public string? username { get; private set; }

    /// <summary>The publisher answers.</summary>
    public bool IsReady() => initialized && m_api is { IsReady: true };

    public override Steps PreInitialize()
    {
        config = ConfigManager.instance.GetConfig<MarravistaConfig>("config", "marravista");
        environment = EnvironmentManager.instance.GetConfigValue("marravista");
        if (environment == null)
            Log.Error("Failed to load marravista environment config.");
        yield return Wait.Frame;
    }

    /// <summary>
    /// Ends when the publisher has answered, or hasn't for too long: then nobody is known to play. Settings that are missing cost the gift, not the game.
    /// </summary>
    public override Steps Initialize()
    {
        if (initializing || initialized)
        {
            yield return Wait.Frame;
            yield break;
        }
        initializing = true;
        if (environment.Member("timeoutPeriod").Float() is > 0 and var period)
            timeoutPeriod = period;
        m_api ??= Connect(environment);
        var start = GameTime.RealNow;
        while (!m_api.IsReady && GameTime.RealNow <= start + timeoutPeriod)
            yield return Wait.Frame;
        if (m_api.IsReady)
            ReadIdentity();
        else
            Log.Error(string.Create(CultureInfo.InvariantCulture, $"Marravista API connection timed out after waiting for {timeoutPeriod} seconds."));
        initializing = false;
        initialized = true;
        yield return Wait.Frame;
    }

    /// <summary>Forgets who plays, until the next <see cref="Initialize"/>.</summary>
    public new void Reset()
    {
        StopSteps();
        initializing = initialized = isGuest = false;
        userId = 0;
        authToken = username = null;
    }

    /// <summary>The player has left the window.</summary>
    public void Pause()
    {
        if (initialized)
            m_api?.OnPause();
    }

    public void Resume()
    {
        if (initialized)
            m_api?.OnResume();
    }

    /// <summary>Opens the window in which one signs in and out.</summary>
    public void ShowRegistrationBox() => m_api?.Mobile.OpenMarravistaWindow();

    public bool IsMaviButtonVisible() => !PlatformUtil.isWeb;

    /// <summary>The next start tells of the player as he was last.</summary>
    protected override void OnQuit()
    {
        if (initialized && GameManager.IsReady())
            MarravistaCommonPropsHelper.RefreshCommonPropsInPlayerPrefs();
    }

    protected override void OnDestroy() => m_api?.Dispose();

    void ReadIdentity()
    {
        var services = m_api!.Services;
        (isGuest, userId, authToken, username) = (services.IsGuest(), services.GetUserId(), services.GetGameAuthToken(), services.GetUsername());
        var reports = CrashlyticsManager.instance;
        reports.SetKeyValue("marravistaId", userId.ToString(CultureInfo.InvariantCulture));
        reports.SetKeyValue("marravistaIsGuest", isGuest.ToString());
        reports.SetKeyValue("maviSessionId", GetSessionId());
        reports.SetUserName(username ?? "");
    }

    void OnEvent(string name, string values)
    {
        Log.Info("OnEvent " + name);
        switch (name)
        {
            case "MAVI_API_EVENT_READY":
                if (PlatformUtil.isWeb)
                    MarravistaVontsManager.instance.OnMarravistaAPILoaded();
                break;
            case "MAVI_API_EVENT_GAME_AUTH_TOKEN_CHANGED":
                OnGameAuthChanged();
                break;
            case "MAVI_API_EVENT_SERVICE_UNAVAILABLE":
                Log.Error(name);
                break;
            case "MAVI_API_EVENT_OPENING_MARRAVISTA":
                PanelOpeningListeners.Raise();
                break;
            case "MAVI_API_EVENT_CLOSED_MARRAVISTA":
                PanelClosedListeners.Raise();
                break;
            case "MAVI_API_EVENT_SWRVE_RESOURCES_UPDATED":
                ResourcesUpdatedEvent.Raise();
                break;
            case "MAVI_API_EVENT_USER_CHANGED" or "MAVI_API_EVENT_USER_INVENTORY" or "MAVI_API_EVENT_LOGIN_COMPLETE"
                or "MAVI_API_EVENT_NOTIFICATION_COUNT_UPDATED":
                break;
            default:
                eventPanelMessage.Raise(name, values);
                break;
        }
    }

    void OnGameAuthChanged()
    {
        if (!initialized)
            return;
        ReadIdentity();
        TryGrantLoginBonusItem();
        GameAuthChangedListeners.Raise();
    }
}
