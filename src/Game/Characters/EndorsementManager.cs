namespace Quillfen;

/// <summary>The skills of friends in high places. Nobody has endorsed the player yet.</summary>
public sealed partial class EndorsementManager : ManagerSingleton<EndorsementManager>
{
    /// <summary>The learned levels of an endorsement's skills.</summary>
    public int GetEndorsementAmount(string endorsementName) => 0;

    /// <summary>Points not yet spent.</summary>
    public int GetAvailablePoints() => 0;
}
