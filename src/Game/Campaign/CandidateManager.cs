namespace Quillfen;

public enum CandidateState
{
    None = 0,
    Campaigning = 1,
    ReadyToElect = 2,
    Elected = 3,
}

/// <summary>The candidate and the elections. There is no candidate yet.</summary>
public sealed class CandidateManager : ManagerSingleton<CandidateManager>
{
    public CandidateState state => CandidateState.None;

    public void ReadyNextElection()
    {
    }

    public void StartNextElection()
    {
    }

    public BigInteger GetAlltimeMaxCandidateLevel(GameMode gameMode) =>
        UserManager.instance.GetSavedStatAllMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, gameMode);
}
