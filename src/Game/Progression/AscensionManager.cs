namespace Quillfen;

/// <summary>The great new beginning. Nobody can ascend yet, but a profile may tell of one who did.</summary>
public sealed partial class AscensionManager : ManagerSingleton<AscensionManager>
{
    public int GetAscensionLevel(GameMode gameMode) => BigInteger.ToInt32(UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_ASCEND, gameMode));

    public bool IsPostAscension() => GetAscensionLevel(GameMode.None) > 0;
}
