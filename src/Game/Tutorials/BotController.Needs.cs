namespace Quillfen;

/// <summary>The automated player as the game sees it.</summary>
public sealed partial class BotController
{
    public bool IsRunning() => false;

    /// <summary>Null while there is none.</summary>
    public static BotController? instance => null;
}
