namespace Quillfen;

/// <summary>How bad a log line is; its name travels with remote reports.</summary>
public enum LogSeverity
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>
/// Posts errors to the log intake, when this build has one, with the last steps that led there. A storm of errors can't flood the network: few posts at a
/// time, few in each half minute, and silence after five such half minutes until the next restart.
/// </summary>
public sealed partial class LogManager : ManagerSingleton<LogManager>
{
    public const int MAX_BREADCRUMBS = 10;
    public const int MAX_BREADCRUMB_SIZE = 60;
    public const int MAX_CONNECTIONS = 5;
    public const int MAX_ERROR_LOGS_WITHIN_INTERVAL = 5;
    public const int MAX_ERROR_THROTTLES = 5;
    public const float MAX_ERROR_LOGS_INTERVAL = 30;
    public const float POST_TIMEOUT = 20;
    public const string NOT_AVAILABLE = "N/A";

    readonly Queue<string> m_breadcrumbs = new(MAX_BREADCRUMBS);
    double m_maxIntervalCheck;
    bool m_throttled;
    int m_errorIntervalCount;
    int m_errorThrottleCount;

    /// <summary>Where posts go; empty switches them off. It holds the intake's token, so it is never shown.</summary>
    public string url { get; private set; } = "";

    public int numConnections { get; private set; }

    /// <summary>Sends a form and calls back when the request has ended, however it did.</summary>
    public Action<string, List<KeyValuePair<string, string>>, Action> post { get; set; } = Post;

    public new void Initialize()
    {
        if (initialized)
            return;
        m_errorIntervalCount = m_errorThrottleCount = 0;
        m_maxIntervalCheck = 0;
        var config = EnvironmentManager.instance.GetConfigValue("loggly");
        var (address, token, tag) = (config.Member("url").Text(), config.Member("token").Text(), config.Member("tag").Text());
        if (config == null)
            Log.Warning("Loggly config is missing. Remote logging will be disabled.");
        else if (string.IsNullOrEmpty(token))
            Log.Warning("Loggly token is null. Remote logging will be disabled.");
        else if (string.IsNullOrEmpty(tag))
            Log.Warning("Loggly tag is null. Remote logging will be disabled.");
        else if (string.IsNullOrEmpty(address))
            Log.Warning("Loggly url is null. Remote logging will be disabled.");
        else
            url = $"{address.TrimEnd('/')}/inputs/{token}/tag/{tag}/";
        initialized = true;
    }

    public override Steps Reset()
    {
        initialized = false;
        Initialize();
        yield break;
    }

    /// <summary>A mode switch is told of from its beginning to its end.</summary>
    public override void LeaveMode()
    {
    }

    public override Steps SwitchMode() => Reset();

    /// <summary>Notes a step of the game; the last ten travel with every report.</summary>
    public void AddBreadcrumb(string breadcrumb)
    {
        if (breadcrumb.Length > MAX_BREADCRUMB_SIZE)
            breadcrumb = breadcrumb[..MAX_BREADCRUMB_SIZE];
        if (m_breadcrumbs.Count >= MAX_BREADCRUMBS)
            m_breadcrumbs.Dequeue();
        m_breadcrumbs.Enqueue(breadcrumb);
        if (CrashlyticsManager.exists)
            CrashlyticsManager.instance.Log("breadcrumb: " + breadcrumb);
    }

    /// <summary>Newest first.</summary>
    public string GetBreadcrumbs() => string.Join(",", m_breadcrumbs.Reverse());

    public void SendLog(string message, string stackTrace, LogSeverity type, Dictionary<string, string>? extraFields = null)
    {
        if (!initialized || url == "" || m_errorThrottleCount >= MAX_ERROR_THROTTLES)
            return;
        if (numConnections >= MAX_CONNECTIONS || m_errorIntervalCount >= MAX_ERROR_LOGS_WITHIN_INTERVAL)
        {
            m_throttled = true;
            return;
        }
        m_errorIntervalCount++;
        numConnections++;
        post(url, MakeRecord(message, stackTrace, type, extraFields), () => numConnections--);
    }

    public void OnLogMessageReceived(string condition, string stackTrace, LogSeverity type)
    {
        if (type is LogSeverity.Error or LogSeverity.Exception)
            SendLog(condition, stackTrace, type);
    }

    public void DumpObjectRemote(object obj, Dictionary<string, string>? extraFields = null) =>
        SendLog(JsonUtil.Serialize(obj), "", LogSeverity.Log, extraFields);

    protected override void OnCreate()
    {
        Object.Persists = true;
        Log.Written += OnLogWritten;
    }

    protected override void OnDestroy() => Log.Written -= OnLogWritten;

    /// <summary>Opens a new window every half minute, and counts those in which something had to be held back.</summary>
    protected override void Update()
    {
        if (GameTime.RealNow <= m_maxIntervalCheck + MAX_ERROR_LOGS_INTERVAL)
            return;
        m_errorIntervalCount = 0;
        m_maxIntervalCheck = GameTime.RealNow;
        if (!m_throttled)
            return;
        m_errorThrottleCount++;
        Log.Error($"Error logs are throttled. NumConnections: {numConnections} errorThrottleCount: {m_errorThrottleCount}");
        m_throttled = false;
    }

    static void Post(string url, List<KeyValuePair<string, string>> fields, Action done) =>
        WebRequest.PostForm(url, fields, POST_TIMEOUT).OnDone(done);

    /// <summary>Lines written on other threads are posted from here, for the game's state belongs to the main one.</summary>
    void OnLogWritten(LogEntry entry)
    {
        if (entry.Kind is not (LogKind.Error or LogKind.Exception))
            return;
        var type = entry.Kind == LogKind.Error ? LogSeverity.Error : LogSeverity.Exception;
        if (MainThread.IsCurrent)
            OnLogMessageReceived(entry.Message, entry.Stack, type);
        else
            MainThread.Post(() => OnLogMessageReceived(entry.Message, entry.Stack, type));
    }

    List<KeyValuePair<string, string>> MakeRecord(string message, string stackTrace, LogSeverity type, Dictionary<string, string>? extraFields)
    {
        var manifest = BuildManifest.GetLocalManifest() ?? new BuildManifest();
        var device = SystemInfoHelper.systemInfo;
        var hasPublisher = MarravistaManager.exists && MarravistaManager.instance.IsReady();
        var record = new Dictionary<string, string?>
        {
            ["Message"] = message,
            ["StackTrace"] = stackTrace,
            ["Type"] = type.ToString(),
            ["Breadcrumbs"] = GetBreadcrumbs(),
            ["Conns"] = numConnections.ToString(),
            ["DeviceModel"] = device["deviceModel"],
            ["OS"] = device["operatingSystem"],
            ["Platform"] = SystemInfoHelper.platform,
            ["Version"] = SystemInfoHelper.bundleVersion,
            ["BuildNumber"] = manifest.buildNumber,
            ["BuildTarget"] = manifest.cloudBuildTargetName,
            ["BuildProject"] = manifest.projectId,
            ["MarravistaUserId"] = hasPublisher ? MarravistaManager.instance.userId.ToString() : NOT_AVAILABLE,
            ["MarravistaUserName"] = hasPublisher ? MarravistaManager.instance.username : NOT_AVAILABLE,
            ["PlayFabId"] = PlayFabManager.exists && PlayFabManager.instance.IsClientLoggedIn() ? PlayFabManager.instance.playFabId : NOT_AVAILABLE,
            ["IsPayer"] = UserManager.exists && UserManager.instance.GetFlag("isPayer", GameMode.Default) ? "True" : "False",
            ["AverageFPS"] = PerformanceManager.exists ? PerformanceManager.instance.averageFPS.ToString() : "0",
            ["msid"] = MarravistaManager.exists ? MarravistaManager.instance.GetSessionId() : "n/a",
            ["sid"] = SessionManager.sessionId,
        };
        foreach (var (name, value) in extraFields ?? [])
        {
            if (!record.TryAdd(name, value))
                Log.Warning("Log field already exists " + name);
        }
        return [.. record.Where(field => field.Value != null).Select(field => KeyValuePair.Create(field.Key, field.Value!))];
    }
}
