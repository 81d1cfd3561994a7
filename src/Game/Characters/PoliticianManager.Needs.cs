namespace Quillfen;

/// <summary>The politicians whom the player collects. There are none yet.</summary>
public sealed partial class PoliticianManager : ManagerSingleton<PoliticianManager>
{
    /// <summary>A politician was drawn and waits to be met.</summary>
    public bool IsPullPending() => false;

    public bool IsSystemActive() => false;

    /// <summary>The one who stands beside the candidate, or null.</summary>
    public Politician? GetSelectedPolitician() => null;

    /// <summary>Owes the player the draws of a milestone, once for each level.</summary>
    public void GrantPoliticianBoxReward(RewardConfig reward, int candidateLevel)
    {
    }
}
