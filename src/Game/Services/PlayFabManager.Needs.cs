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
}
