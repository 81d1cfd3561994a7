namespace Quillfen;

/// <summary>What the backend tells a running game: the time, whether the game is open at all, and what goes wrong.</summary>
public sealed partial class SessionManager
{
    /// <summary>So many refused tickets in a row are no accident.</summary>
    const int REFUSED_TICKETS = 4;

    /// <summary>Then the backend is left alone for so many seconds at first, and for so many in the end.</summary>
    const float SHORTEST_REFUSAL = 60;
    const float LONGEST_REFUSAL = 3600;

    /// <summary>Seconds since the program started.</summary>
    public float lastTitleDataPollTime { get; private set; }

    /// <summary>
    /// A ticket that has run out needs a new login and no explanation, and a backend on this computer can be done without. Whatever else goes wrong stops the game
    /// until the player tries again.
    /// </summary>
    public Steps HandlePlayFabError(PlayFabError? error)
    {
        if (IsTicketOver(error))
            NoteRefusedTicket();
        if (error != null && backend.TryDoWithout(error))
            TellOfMissingFolder(backend.missingFolder!);
        else if (IsTicketOver(error) && !IsWorthAnAlert(RunMemory.current.refusedTickets))
            RestartSession();
        else
            yield return StartStep(DisplayRestartAlert("ConnectionError", null));
    }

    /// <summary>Where one new ticket after the other is refused, the backend is asked again after a minute, after two, and so on.</summary>
    static void NoteRefusedTicket()
    {
        var run = RunMemory.current;
        run.refusedTickets++;
        if (run.refusedTickets >= REFUSED_TICKETS)
            run.refusedUntil = now + MathF.Min(LONGEST_REFUSAL, SHORTEST_REFUSAL * MathF.Pow(2, run.refusedTickets - REFUSED_TICKETS));
    }

    /// <summary>Who can play all the same hears of it only once.</summary>
    bool IsWorthAnAlert(int refusedTickets) => refusedTickets == REFUSED_TICKETS || refusedTickets > REFUSED_TICKETS && !initialized;

    void TellOfMissingFolder(string folder)
    {
        Log.Error($"Nothing can be written in {folder}, so the game goes on without accounts.");
        var trouble = new SaveTrouble("AccountsClosed", new() { ["folder"] = folder });
        if (initialized)
            Tell(trouble);
        else
            m_troubles.Add(trouble);
    }

    /// <summary>Looks at what the operator says to all players, asking for it first if it isn't new.</summary>
    public Steps RefreshTitleData(bool sendRequest)
    {
        if (sendRequest)
        {
            yield return backend.StartStep(backend.GetTitleData());
            // Nobody is stopped because this question went unanswered. It comes again, and until then the last answer holds.
            if (IsTicketOver(backend.getTitleDataError))
            {
                yield return StartStep(HandlePlayFabError(backend.getTitleDataError));
                yield break;
            }
        }
        yield return StartStep(CheckAppDown(backend.titleData));
        yield return StartStep(CheckAppUpdate(backend.titleData));
    }

    public Steps CheckAppDown(Dictionary<string, string>? titleData)
    {
        if (titleData?.GetValueOrDefault("AppDown") is not { } text)
            yield break;
        if (!bool.TryParse(text, out var isDown))
            Log.Warning($"AppDown is neither true nor false: {text}");
        else if (isDown)
            yield return StartStep(DisplayRestartAlert("AppDown", null));
    }

    /// <summary>An operator can require a version of each platform: <c>{ "Android": { "version": "1.2", "url": "https://…" } }</c>.</summary>
    public Steps CheckAppUpdate(Dictionary<string, string>? titleData)
    {
        if (titleData?.GetValueOrDefault("ClientVersion") is not { Length: > 0 } text)
            yield break;
        Dictionary<string, string>? required = null;
        var isCurrent = true;
        try
        {
            required = JsonUtil.Deserialize<Dictionary<string, Dictionary<string, string>>>(text)?.GetValueOrDefault(SystemInfoHelper.platform);
            isCurrent = VersionUtil.MeetsOrExceedsVersion(required?.GetValueOrDefault("version"), SystemInfoHelper.bundleVersion);
        }
        catch (Exception failure) when (failure is System.Text.Json.JsonException or FormatException or OverflowException)
        {
            Log.Error("Failed to deserialize ClientVersion.");
        }
        if (!isCurrent)
            yield return StartStep(DisplayAppUpdateAlert(required!["version"], required.GetValueOrDefault("url") ?? ""));
    }

    /// <summary>The game doesn't go on with this version. Each time the alert is closed it leads to the new one, and comes back.</summary>
    public Steps DisplayAppUpdateAlert(string version, string url)
    {
        yield return StartStep(StopBehindAlert("AppUpdate", new() { ["version"] = version, ["url"] = url }, () =>
        {
            Desktop.OpenPage(url);
            StartStep(DisplayAppUpdateAlert(version, url));
        }));
    }

    /// <summary>Sets the game's clock by the backend's.</summary>
    public Steps RefreshServerTime()
    {
        if (backend.hasDeviceClock)
        {
            // Its answer is known.
            TimeManager.instance.serverTime = TimeUtil.GetDeviceTime();
            if (backend.IsEnabled())
                backend.StartStep(backend.GetServerTime());
            yield break;
        }
        yield return backend.StartStep(backend.GetServerTime());
        if (backend.serverTime >= 1)
        {
            TimeManager.instance.serverTime = backend.hasDeviceClock ? TimeUtil.GetDeviceTime() : backend.serverTime; // Some frames have passed since it was asked.
            yield break;
        }
        if (backend.getServerTimeError == null)
            Log.Error("Server time is invalid.");
        yield return StartStep(HandlePlayFabError(backend.getServerTimeError));
    }

    /// <summary>Sets the clock anew after the game stood still, or before another game begins. Without a backend the device's own is the best there is.</summary>
    public Steps SyncServerTime()
    {
        if (!backend.IsEnabled() || backend.hasDeviceClock)
            TimeManager.instance.serverTime = TimeUtil.GetDeviceTime();
        else if (backend.serverTime > 0 && !backend.isGetServerTimeRequestPending)
            yield return StartStep(RefreshServerTime());
        while (backend.isGetServerTimeRequestPending)
            yield return Wait.Frame;
    }

    static bool IsTicketOver(PlayFabError? error) => error?.Error is PlayFabErrorCode.ExpiredAuthToken or PlayFabErrorCode.InvalidTicket;
}
