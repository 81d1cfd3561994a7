using Bandwagon.Platform;

namespace Quillfen;

/// <summary>Logging in, with the id of this device or with the publisher's account, and what leads to the account besides.</summary>
public sealed partial class PlayFabManager
{
    /// <summary>The device's id of the last login. Whoever has it can play with the account, so it is for no log and no screen.</summary>
    public string customId { get; private set; } = "";

    /// <summary>The last attempt to log in that way went well.</summary>
    public bool customLoginAttemptSuccessful => m_customLogin is { attempt: > 0, isPending: false, error: null };
    public bool maviLoginAttemptSuccessful => m_marravistaLogin is { attempt: > 0, isPending: false, error: null };

    /// <summary>A guest's progress is on its way to a publisher's account.</summary>
    public bool isExistingAnonUserDetected { get; private set; }
    public int loginAttempt { get; private set; }

    /// <summary>Null after a login that went well.</summary>
    public PlayFabError? loginError { get; private set; }

    public Steps LoginWithCustomId(string customId, bool createAccount)
    {
        if (CanAsk(m_customLogin))
            this.customId = customId;
        return LogIn(m_customLogin, new LoginWithCustomID(titleId, customId, createAccount), AuthContext.CustomId);
    }

    /// <param name="marravistaId">The number of the publisher's user.</param>
    /// <param name="authTicket">His token.</param>
    /// <param name="createAccount">False if a guest's account is logged in whose progress may go over to this one.</param>
    public Steps LoginWithMarravista(string marravistaId, string authTicket, bool createAccount)
    {
        isExistingAnonUserDetected = !createAccount;
        return LogIn(m_marravistaLogin, new LoginWithMarravista(titleId, marravistaId, authTicket, createAccount), AuthContext.Marravista);
    }

    /// <summary>From now on this id of the device leads to the account, too. One of the two is called.</summary>
    public Steps LinkCustomId(string customId, Action? success, Action<PlayFabError>? error) =>
        Link(m_linkCustomId, new LinkCustomID(customId), AuthContext.CustomId, success, error, isReported: false);

    /// <summary>From now on the publisher's account leads to this one. One of the two is called.</summary>
    public Steps LinkMarravista(string marravistaId, string authTicket, Action? success, Action<PlayFabError>? error) =>
        Link(m_linkMarravista, new LinkMarravista(marravistaId, authTicket), AuthContext.Marravista, success, error, isReported: true);

    public Steps UnlinkCustomId(string customId) => Ask(m_unlinkCustomId, new UnlinkCustomID(customId), (EmptyResult _) =>
    {
        Log.Info("Unlinked");
        this.customId = "";
    });

    Steps LogIn(BackendQuestion question, LoginRequest request, AuthContext context)
    {
        var isAsked = CanAsk(question);
        yield return StartStep(Ask(question, request, (LoginResult result) =>
        {
            authContext = context;
            Take(result);
        }));
        if (isAsked)
            (loginAttempt, loginError) = (question.attempt, question.error);
    }

    Steps Link(BackendQuestion question, CloudRequest<EmptyResult> request, AuthContext context, Action? success, Action<PlayFabError>? error, bool isReported)
    {
        var isAsked = CanAsk(question);
        yield return StartStep(Ask(question, request, _ =>
        {
            Log.Info("Linked");
            authContext = context;
        }, isReported: isReported));
        if (!isAsked)
            yield break;
        if (question.error == null)
            success?.Invoke();
        else
            error?.Invoke(question.error);
    }

    void Take(LoginResult result)
    {
        Log.Info("LoggedIn " + result.PlayFabId);
        var info = result.InfoResultPayload;
        (playFabId, newlyCreated, m_isFirstLoginNoted) = (result.PlayFabId, result.NewlyCreated, false);
        (accountInfo, titleData, userReadOnlyData, dataVersion) = (info.AccountInfo, info.TitleData, info.UserReadOnlyData, info.UserDataVersion);
        // An account without records takes over those of the guest who logged in before.
        if (!isExistingAnonUserDetected || info.UserData is { Count: > 0 } || userData is not { Count: > 0 })
            (userData, userDataOwner) = (info.UserData, playFabId);
        isExistingAnonUserDetected = false;
        CrashlyticsManager.instance.SetUserIdentifier(playFabId);
        CrashlyticsManager.instance.SetKeyValue("playFabId", playFabId);
    }
}
