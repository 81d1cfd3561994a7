namespace Quillfen;

/// <summary>The automated player.</summary>
public sealed partial class BotController
{
    public static bool IsRunning() => false;
}
