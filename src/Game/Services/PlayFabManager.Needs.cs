namespace Quillfen;

/// <summary>The account behind the game. Nobody is logged in.</summary>
public sealed partial class PlayFabManager : ManagerSingleton<PlayFabManager>
{
    public void WritePlayerEvent(string eventName, Dictionary<string, object?>? body, DateTime timestamp)
    {
    }
}
