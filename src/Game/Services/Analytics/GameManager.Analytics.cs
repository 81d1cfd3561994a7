namespace Quillfen;

/// <summary>What analytics tell of the game.</summary>
public sealed partial class GameManager
{
    /// <summary>How the played game is called there.</summary>
    public string GetGameModeCommonProps() => gameMode switch
    {
        GameMode.Default => "regular",
        GameMode.UserEvent => UserEventManager.instance.GetActivatedScheduleName() is { Length: > 0 } name ? name : "no_event_active",
        _ => "",
    };
}
