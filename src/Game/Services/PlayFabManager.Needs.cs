namespace Quillfen;

/// <summary>The account behind the game. Nobody is logged in.</summary>
public sealed partial class PlayFabManager : ManagerSingleton<PlayFabManager>
{
    /// <summary>The id of the account; "" without one.</summary>
    public string playFabId => "";

    public bool IsClientLoggedIn() => false;

    public void WritePlayerEvent(string eventName, Dictionary<string, object?>? body, DateTime timestamp)
    {
    }

    public bool IsEnabled() => false;

    /// <summary>Runs a function of the backend once. One of the two is called later, with what it returned or with what went wrong.</summary>
    public void ExecuteCloudScript(string functionName, Parameters? parameters, Action<Parameters?>? success, Action<PlayFabError>? error) =>
        MainThread.Post(() => error?.Invoke(new() { ErrorMessage = "There is no backend." }));
}

/// <summary>What the backend says when it can't do something.</summary>
public sealed partial class PlayFabError
{
    public int Error;
    public string ErrorMessage = "";
}
