using System.Globalization;

namespace Quillfen;

/// <summary>
/// Who plays. A guest's account is found by an id that this device keeps; whoever has signed in at the publisher is found by that account, and takes along
/// what he has played as a guest. What lies in the account isn't looked at here.
/// </summary>
sealed class PlayerLogin(SessionManager session)
{
    const string GUID_LOCAL_STORAGE_KEY = "guid";

    /// <summary>With an id behind it: what was played with that id has found its account.</summary>
    const string ANON_GUID_DATA_PROCESSED = "AnonGuidDataProcessed";

    /// <summary>The id of a guest whose player has signed in where he has a campaign already. It stays until that is saved, whatever comes in between.</summary>
    const string MIGRATING_GUID = "MigratingGuid";

    /// <summary>Who has logged in with the publisher's account.</summary>
    (long id, string? token) m_member;

    static PlayFabManager backend => PlayFabManager.instance;

    static MarravistaManager publisher => MarravistaManager.instance;

    static string marravistaId => publisher.userId.ToString(CultureInfo.InvariantCulture);

    static string token => publisher.authToken ?? "";

    /// <summary>This device's id for a guest, made when it is first asked for. It opens the account, so it is for no log and no screen.</summary>
    public static string GetGuid()
    {
        if (LocalStorage.Get(GUID_LOCAL_STORAGE_KEY, "") is { Length: > 0 } known)
            return known;
        var guid = Guid.NewGuid().ToString();
        SetGuid(guid);
        return guid;
    }

    public static void SetGuid(string? guid) => LocalStorage.Set(GUID_LOCAL_STORAGE_KEY, guid ?? "");

    static void SetProcessed(string guid) => LocalStorage.Set(ANON_GUID_DATA_PROCESSED + guid, true);

    /// <summary>Ends with somebody logged in, or without a backend; otherwise it doesn't end, and an alert or a restart has taken over.</summary>
    public Steps LogIn()
    {
        m_member = (publisher.userId, publisher.authToken);
        if (publisher.isGuest)
            yield return backend.StartStep(backend.LoginWithCustomId(GetGuid(), createAccount: true));
        else
            yield return session.StartStep(LogInWithMarravista());
        if (backend.loginError is not { } error || error.Error == PlayFabErrorCode.AccountNotFound && backend.linkMarravistaError == null)
            yield break;
        if (error.Error == PlayFabErrorCode.InvalidMarravistaToken)
            publisher.ShowRegistrationBox();
        yield return session.StartStep(session.HandlePlayFabError(error));
    }

    Steps LogInWithMarravista()
    {
        var guest = LocalStorage.Get(GUID_LOCAL_STORAGE_KEY, "");
        if (guest == "" || LocalStorage.Get(ANON_GUID_DATA_PROCESSED + guest, false))
        {
            yield return backend.StartStep(backend.LoginWithMarravista(marravistaId, token, createAccount: true));
            if (guest == "" && backend.loginError == null)
                yield return session.StartStep(LinkNewGuid());
            yield break;
        }
        // What was played as a guest is still to find its account: that of the publisher, if it has nothing yet, or else the guest's becomes that one.
        yield return backend.StartStep(backend.LoginWithCustomId(guest, createAccount: true));
        if (backend.loginError != null)
            yield break;
        yield return backend.StartStep(backend.LoginWithMarravista(marravistaId, token, createAccount: false));
        if (backend.loginError?.Error is PlayFabErrorCode.AccountNotFound or PlayFabErrorCode.UserisNotValid)
        {
            if (backend.playFabId != "")
                yield return backend.StartStep(backend.LinkMarravista(marravistaId, token, OnLinkMarravistaSuccess, OnLinkMarravistaError));
            yield break;
        }
        if (backend.loginError != null)
            yield break; // Nobody knows yet whether it has anything, so the next login asks again.
        LocalStorage.Set(MIGRATING_GUID, guest);
        yield return session.StartStep(LinkNewGuid());
    }

    /// <summary>From now on this device finds the account also after its player has signed out.</summary>
    Steps LinkNewGuid()
    {
        SetGuid(null);
        yield return backend.StartStep(backend.LinkCustomId(GetGuid(), OnLinkCustomSuccess, OnLinkCustomError));
    }

    /// <summary>If a guest has signed in where he has a campaign already, the one that goes on is saved in that account, and the operators hear of it.</summary>
    public Steps FinishMigration()
    {
        if (LocalStorage.Get(MIGRATING_GUID, "") is { Length: > 0 } guest && backend.IsClientLoggedIn())
            yield return session.StartStep(session.SaveUserImmediatelyInternal(() => OnGuestMigrated(guest), forceSave: true, forceUpdate: false));
    }

    static void OnGuestMigrated(string guest)
    {
        LocalStorage.Set(MIGRATING_GUID, "");
        SetProcessed(guest);
        // The id still opens the guest's old account.
        backend.WritePlayerEvent("player_migrated_anon_account", new() { ["AnonGUID"] = StringUtil.Obfuscate(guest, '*', 4, 4) }, default);
    }

    // ---- The publisher's account changes while the game runs ----

    /// <summary>Somebody has signed in or out, or only has another name.</summary>
    public void OnMarravistaGameAuthChanged()
    {
        Log.Info("OnMarravistaGameAuthChanged");
        if (backend.authContext == AuthContext.Marravista && m_member == (publisher.userId, publisher.authToken))
            session.UpdateDisplayName();
        else if (backend.authContext == AuthContext.Marravista)
            session.RestartSession();
        else if (backend.authContext == AuthContext.None)
            return;
        else if (publisher.isGuest)
            Log.Warning("Auth changed but user is still a guest.");
        else if (backend.isLinkMarravistaRequestPending)
            Log.Warning("Link request is pending.");
        else
        {
            m_member = (publisher.userId, publisher.authToken);
            backend.StartStep(backend.LinkMarravista(marravistaId, token, OnLinkMarravistaSuccess, OnLinkMarravistaError));
        }
    }

    void OnLinkMarravistaSuccess()
    {
        Log.Info("OnLinkMarravistaSuccess");
        SetProcessed(GetGuid());
        session.account.member = publisher.userId;
        session.UpdateDisplayName();
    }

    /// <summary>An account that belongs to another campaign is played from the next login on.</summary>
    void OnLinkMarravistaError(PlayFabError error)
    {
        Log.Info("OnLinkMarravistaError " + error.ErrorName);
        if (error.Error != PlayFabErrorCode.LinkedAccountAlreadyClaimed)
        {
            session.StartStep(session.HandlePlayFabError(error));
            return;
        }
        // What this device's guest has played belongs to somebody else: whoever logs in now begins with an account of his own.
        if (session.initializing)
            SetProcessed(GetGuid());
        session.RestartSession();
    }

    static void OnLinkCustomSuccess()
    {
        Log.Info("OnLinkCustomSuccess");
        SetProcessed(GetGuid());
    }

    static void OnLinkCustomError(PlayFabError error)
    {
        Log.Info("OnLinkCustomError " + error.ErrorName);
        if (error.Error == PlayFabErrorCode.LinkedIdentifierAlreadyClaimed)
            SetGuid(null);
    }
}
