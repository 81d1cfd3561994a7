namespace Quillfen;

/// <summary>The politicians whom the player collects. There are none yet.</summary>
public sealed partial class PoliticianManager : ManagerSingleton<PoliticianManager>
{
    /// <summary>A politician was drawn and waits to be met.</summary>
    public bool IsPullPending() => false;
}
