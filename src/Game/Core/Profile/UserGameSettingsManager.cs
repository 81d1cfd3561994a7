namespace Quillfen;

/// <summary>What the player has set. All but the buy amount hold in both modes; without a profile everything reads off and nothing is kept.</summary>
public sealed partial class UserGameSettingsManager : ManagerSingleton<UserGameSettingsManager>
{
    /// <summary>Which step of "buy x1, x10 ..." is chosen in the mode being played.</summary>
    public int buyAmountIndex
    {
        get => GetGameSettings(GameMode.None)?.buyAmountIndex ?? 0;
        set => Change(GameMode.None, settings => settings.buyAmountIndex = value);
    }

    public bool scientificNotation
    {
        get => GetGameSettings(GameMode.Default)?.scientificNotation ?? false;
        set => Change(GameMode.Default, settings => settings.scientificNotation = value);
    }

    public bool muteBGM
    {
        get => GetGameSettings(GameMode.Default)?.muteBGM ?? false;
        set => Change(GameMode.Default, settings => settings.muteBGM = value);
    }

    public bool muteSFX
    {
        get => GetGameSettings(GameMode.Default)?.muteSFX ?? false;
        set => Change(GameMode.Default, settings => settings.muteSFX = value);
    }

    public bool disableSwipe
    {
        get => GetGameSettings(GameMode.Default)?.disableSwipe ?? false;
        set => Change(GameMode.Default, settings => settings.disableSwipe = value);
    }

    public GameSettingsModel? GetGameSettings(GameMode gameMode) => UserManager.instance.GetUser(gameMode)?.gameSettings;

    void Change(GameMode gameMode, Action<GameSettingsModel> change)
    {
        if (GetGameSettings(gameMode) is { } settings)
            change(settings);
    }
}
