namespace Quillfen;

/// <summary>Guides new players. There is no tutorial yet: a player counts as new until the first lobby is bought, and nothing holds anybody up.</summary>
public sealed partial class TutorialManager : ManagerSingleton<TutorialManager>
{
    public bool IsFTUEFinished() => UserManager.instance.GetSavedStatAllValue("investment_count_all", GameMode.Default) > 0;

    /// <summary>Those that guide the player now.</summary>
    public List<Component> activeTutorials { get; } = [];

    public bool IsAnyTutorialActive() => activeTutorials.Count > 0;
}
