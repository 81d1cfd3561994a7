using System.Globalization;

namespace Quillfen;

public enum CandidateState
{
    ElectionNotStarted = 0,
    GettingReady = 1,
    Active = 2,
    Elected = 3,
}

/// <summary>The candidate and the elections. There is no candidate yet.</summary>
public sealed partial class CandidateManager : ManagerSingleton<CandidateManager>
{
    /// <summary>Raised when the candidate changes sides.</summary>
    public readonly Callbacks onAlignmentUpdatedCallbacks = new();

    /// <summary>Raised when an election is won.</summary>
    public readonly Callbacks onCandidateElectedCallbacks = new();

    CandidateModel? candidate => UserManager.instance.GetUser(GameMode.None)?.selectedCandidate;

    public CandidateState candidateState => CandidateState.ElectionNotStarted;

    public void ReadyNextElection()
    {
    }

    public void StartNextElection()
    {
    }

    /// <summary>Adds to the funds of the running election, if there is one.</summary>
    public bool ModifyElectionProgress(BigInteger delta) => false;

    public int GetCandidateLevel() => candidate?.level ?? 0;

    /// <summary>Empty for a candidate who hasn't chosen yet.</summary>
    public string GetAlignment() => candidate?.alignment ?? "";

    public bool HasAnyAlignment() => GetAlignment() != "";

    public bool HasAlignment(string alignmentName) => GetAlignment() == alignmentName;

    public string GetGender() => candidate?.gender ?? "";

    /// <summary>The seat of that level, or of the next lower one that has a name.</summary>
    public string GetSeatNameLocalized(int candidateLevel)
    {
        const string prefix = "candidate_seat_";
        var texts = LocalizationManager.instance;
        while (candidateLevel > 0 && !texts.HasPrefixedText(candidateLevel.ToString(CultureInfo.InvariantCulture), prefix))
            candidateLevel--;
        return texts.GetPrefixedText(candidateLevel.ToString(CultureInfo.InvariantCulture), prefix);
    }

    public int GetAlltimeMaxCandidateLevel(UserModel? user) =>
        BigInteger.ToInt32(UserManager.instance.GetSavedStatAllMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, user));

    public BigInteger GetAlltimeMaxCandidateLevel(GameMode gameMode) =>
        UserManager.instance.GetSavedStatAllMaxValue(StatConstants.STAT_CANDIDATE_ELECTED, gameMode);
}
