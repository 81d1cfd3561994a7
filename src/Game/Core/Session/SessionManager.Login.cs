using System.Globalization;

namespace Quillfen;

/// <summary>
/// Who plays. A guest's account is found by an id that this device keeps; whoever has signed in at the publisher is found by that account, and takes along
/// what he has played as a guest.
/// </summary>
public sealed partial class SessionManager
{
    const string GUID_LOCAL_STORAGE_KEY = "guid";

    /// <summary>With an id behind it: what was played with that id has found its account.</summary>
    const string ANON_GUID_DATA_PROCESSED = "AnonGuidDataProcessed";

    /// <summary>Logins of this run of the program.</summary>
    static int staticInitializedCount;

    /// <summary>Who has logged in with the publisher's account.</summary>
    (long id, string? token) m_member;

    /// <summary>The id of a guest whose progress goes over to the publisher's account; null if nobody's does.</summary>
    string? m_guestToMigrate;

    static PlayFabManager backend => PlayFabManager.instance;

    static string marravistaId => publisher.userId.ToString(CultureInfo.InvariantCulture);

    /// <summary>This device's id for a guest, made when it is first asked for. It opens the account, so it is for no log and no screen.</summary>
    public string GetGuid()
    {
        if (LocalStorage.Get(GUID_LOCAL_STORAGE_KEY, "") is { Length: > 0 } known)
            return known;
        var guid = Guid.NewGuid().ToString();
        SetGuid(guid);
        return guid;
    }

    /// <summary>Null: the next one who asks gets a new id.</summary>
    public void SetGuid(string? guid) => LocalStorage.Set(GUID_LOCAL_STORAGE_KEY, guid ?? "");

    static void SetProcessed(string guid) => LocalStorage.Set(ANON_GUID_DATA_PROCESSED + guid, true);

    /// <summary>Ends with somebody logged in; otherwise it doesn't end, and an alert or a restart has taken over.</summary>
    Steps LogIn()
    {
        ShowProgress("InitializeMarravista");
        yield return publisher.StartStep(publisher.Initialize());
        if (publisher.IsReady())
            publisher.GameAuthChangedListeners.Add(OnMarravistaGameAuthChanged);
        else if (!PlatformUtil.isEditor)
            yield return StartStep(DisplayRestartAlert("ConnectionError", null));
        ShowProgress("InitializePlayFab");
        yield return backend.StartStep(backend.Initialize());
        if (!backend.initialized)
        {
            GameManager.instance.Fail("What it needs to find your account is missing or damaged.");
            StopSteps();
            yield return Wait.Frame;
        }
        if (!backend.IsEnabled())
        {
            TimeManager.instance.serverTime = TimeUtil.GetDeviceTime();
            yield break;
        }
        ShowProgress("LoginPlayFab");
        // A backend that is elsewhere may keep the start waiting for long, and the processor needn't run hot over it.
        var isHurrying = World.Current.IsHurrying;
        World.Current.IsHurrying &= backend.hasDeviceClock;
        m_member = (publisher.userId, publisher.authToken);
        if (publisher.isGuest)
            yield return backend.StartStep(backend.LoginWithCustomId(GetGuid(), createAccount: true));
        else
            yield return StartStep(LogInWithMarravista());
        if (backend.loginError is { } error && (error.Error != PlayFabErrorCode.AccountNotFound || backend.linkMarravistaError != null))
        {
            if (error.Error == PlayFabErrorCode.InvalidMarravistaToken)
                publisher.ShowRegistrationBox();
            yield return StartStep(HandlePlayFabError(error));
        }
        if (staticInitializedCount++ == 0)
            backend.StartStep(TellOfStart());
        lastTitleDataPollTime = now;
        yield return StartStep(RefreshTitleData(false));
        yield return StartStep(RefreshServerTime());
        UpdateDisplayName();
        World.Current.IsHurrying = isHurrying;
    }

    /// <summary>The operators can wait until the player plays.</summary>
    static Steps TellOfStart()
    {
        yield return Wait.Until(GameManager.IsReady);
        backend.WritePlayerEvent("player_started_session", null, default);
    }

    Steps LogInWithMarravista()
    {
        var guest = LocalStorage.Get(GUID_LOCAL_STORAGE_KEY, "");
        if (guest == "" || LocalStorage.Get(ANON_GUID_DATA_PROCESSED + guest, false))
        {
            yield return backend.StartStep(backend.LoginWithMarravista(marravistaId, publisher.authToken ?? "", createAccount: true));
            if (guest == "")
                yield return StartStep(LinkNewGuid());
            yield break;
        }
        // What was played as a guest is still to find its account: that of the publisher, if it has nothing yet, or else the guest's becomes that one.
        yield return backend.StartStep(backend.LoginWithCustomId(guest, createAccount: true));
        if (backend.loginError != null)
            yield break;
        yield return backend.StartStep(backend.LoginWithMarravista(marravistaId, publisher.authToken ?? "", createAccount: false));
        if (backend.loginError?.Error is PlayFabErrorCode.AccountNotFound or PlayFabErrorCode.UserisNotValid)
        {
            if (backend.playFabId != "")
                yield return backend.StartStep(backend.LinkMarravista(marravistaId, publisher.authToken ?? "", OnLinkMarravistaSuccess, OnLinkMarravistaError));
            yield break;
        }
        if (backend.loginError != null)
            yield break; // Nobody knows yet whether it has anything, so the next login asks again.
        m_guestToMigrate = guest;
        yield return StartStep(LinkNewGuid());
    }

    /// <summary>From now on this device finds the account also after its player has signed out.</summary>
    Steps LinkNewGuid()
    {
        SetGuid(null);
        yield return backend.StartStep(backend.LinkCustomId(GetGuid(), OnLinkCustomSuccess, OnLinkCustomError));
    }

    /// <summary>What he has played is saved in its new account.</summary>
    void OnGuestMigrated(string guest)
    {
        m_guestToMigrate = null;
        SetProcessed(guest);
        // The id still opens the guest's old account.
        backend.WritePlayerEvent("player_migrated_anon_account", new() { ["AnonGUID"] = StringUtil.Obfuscate(guest, '*', 4, 4) }, default);
    }

    // ---- The publisher's account changes while the game runs ----

    /// <summary>Somebody has signed in or out, or only has another name.</summary>
    void OnMarravistaGameAuthChanged()
    {
        Log.Info("OnMarravistaGameAuthChanged");
        if (backend.authContext == AuthContext.Marravista && m_member == (publisher.userId, publisher.authToken))
            UpdateDisplayName();
        else if (backend.authContext == AuthContext.Marravista)
            RestartSession();
        else if (backend.authContext == AuthContext.None)
            return;
        else if (publisher.isGuest)
            Log.Warning("Auth changed but user is still a guest.");
        else if (backend.isLinkMarravistaRequestPending)
            Log.Warning("Link request is pending.");
        else
        {
            m_member = (publisher.userId, publisher.authToken);
            backend.StartStep(backend.LinkMarravista(marravistaId, publisher.authToken ?? "", OnLinkMarravistaSuccess, OnLinkMarravistaError));
        }
    }

    void OnLinkMarravistaSuccess()
    {
        Log.Info("OnLinkMarravistaSuccess");
        SetProcessed(GetGuid());
        m_account.member = publisher.userId;
        UpdateDisplayName();
    }

    /// <summary>An account that belongs to another campaign is played from the next login on.</summary>
    void OnLinkMarravistaError(PlayFabError error)
    {
        Log.Info("OnLinkMarravistaError " + error.ErrorName);
        if (error.Error != PlayFabErrorCode.LinkedAccountAlreadyClaimed)
        {
            StartStep(HandlePlayFabError(error));
            return;
        }
        // What this device's guest has played belongs to somebody else: whoever logs in now begins with an account of his own.
        if (initializing)
            SetProcessed(GetGuid());
        RestartSession();
    }

    void OnLinkCustomSuccess()
    {
        Log.Info("OnLinkCustomSuccess");
        SetProcessed(GetGuid());
    }

    void OnLinkCustomError(PlayFabError error)
    {
        Log.Info("OnLinkCustomError " + error.ErrorName);
        if (error.Error == PlayFabErrorCode.LinkedIdentifierAlreadyClaimed)
            SetGuid(null);
    }

    static void ShowProgress(string text)
    {
        if (UIManager.instance != null)
            UIManager.instance.SetLoadingText(text);
    }

    // ---- The name on boards ----

    public string? GetDisplayName() => backend.accountInfo?.TitleInfo?.DisplayName;

    public bool HasDisplayName() => !string.IsNullOrEmpty(GetDisplayName());

    /// <summary>Others see the player by the name that he has at the publisher.</summary>
    public void UpdateDisplayName()
    {
        var name = backend.authContext == AuthContext.Marravista ? publisher.username : backend.accountInfo?.MarravistaInfo?.MarravistaName;
        if (backend.accountInfo?.TitleInfo != null && !string.IsNullOrEmpty(name) && name != GetDisplayName()
            && name != backend.updateUserTitleDisplayNamePendingRequest?.DisplayName)
            backend.StartStep(backend.UpdateUserTitleDisplayName(name, result => OnUpdateDisplayNameResult(result.DisplayName)));
    }

    void OnUpdateDisplayNameResult(string name)
    {
        if (backend.accountInfo?.TitleInfo is { } info)
            info.DisplayName = name;
    }

    /// <summary>Invites the player to sign in, for without that he has no name.</summary>
    public void DisplayUpdateDisplayNameConfirmationDialog() => DialogHelper.DisplayFancyConfirm(new()
    {
        messageText = LocalizationManager.instance.GetPrefixedText("UpdateDisplayName", LocalizationPrefix.CONFIRM_MESSAGE),
        acceptButtonCallback = publisher.ShowRegistrationBox,
        acceptButtonIconSprite = "marravista_button",
    }, ZararOdaState.Neutral_Idle);
}
