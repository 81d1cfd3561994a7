namespace Quillfen;

public enum CandidateState
{
    /// <summary>No candidate has been chosen.</summary>
    ElectionNotStarted = 0,
    /// <summary>The level has risen, and the next election is being prepared.</summary>
    GettingReady = 1,
    /// <summary>Money that comes in fills the funds of the election.</summary>
    Active = 2,
    /// <summary>The election is won and paid, and the win is being celebrated.</summary>
    Elected = 3,
}

/// <summary>
/// The player's candidate in the mode being played: who it is, and how the way to the next office begins, goes on and ends. The funds, the elections and the
/// levels are in CandidateManager.Elections.cs, what the levels bring in CandidateManager.Milestones.cs.
/// </summary>
public sealed partial class CandidateManager : ManagerSingleton<CandidateManager>
{
    const string INVALID_STATE = "candidate state is not valid.";
    const string NO_CANDIDATE = "Unable to retrieve candidate model.";

    /// <summary>Raised when the candidate may have changed sides.</summary>
    public readonly Callbacks onAlignmentUpdatedCallbacks = new();

    /// <summary>Raised when an election is won, before it is paid.</summary>
    public readonly Callbacks onCandidateElectedCallbacks = new();

    /// <summary>Raised when the candidate has risen to the next level.</summary>
    public readonly Callbacks onCandidateGettingReadyCallbacks = new();

    /// <summary>Raised with a level that nobody has reached since the last ascension.</summary>
    public readonly Callbacks<int> onFirstTimeProgressLevelCallbacks = new();

    public readonly Callbacks NextelectionStarted = new();

    /// <summary>Raised when the second level is reached for the first time ever.</summary>
    public readonly Callbacks OnLevelUp = new();

    public readonly Callbacks OnCandidateSelectionEnded = new();

    public CandidatesConfig? config { get; private set; }
    public CandidateState candidateState { get; private set; }

    /// <summary>All that the elections of an event can bring.</summary>
    public BigInteger totalElectionEventResources { get; private set; }
    public BigInteger totalElectionEpicResources { get; private set; }

    /// <summary>Before the income of the frame, which belongs to the election that begins here.</summary>
    public override int UpdateOrder => 5;

    // ---- The candidate ----

    public CandidateModel? GetCandidate() => UserManager.instance.GetUser(GameMode.None)?.selectedCandidate;

    public void SetCandidate(CandidateModel candidate)
    {
        if (UserManager.instance.GetUser(GameMode.None) is { } user)
            user.selectedCandidate = candidate;
    }

    /// <summary>Empty for a candidate who hasn't chosen yet.</summary>
    public string GetAlignment() => GetCandidate()?.alignment ?? "";

    public void SetAlignment(string alignment)
    {
        if (GetCandidate() is { } candidate)
            candidate.alignment = alignment;
    }

    public bool HasAnyAlignment() => GetAlignment() != "";

    public bool HasAlignment(string alignmentName) => GetAlignment() == alignmentName;

    public string GetGender() => GetCandidate()?.gender ?? "";

    /// <summary>Of the one whom the player has chosen, as figures and texts know them.</summary>
    public string GetCandidateName()
    {
        var (alignment, gender) = (GetAlignment(), GetGender());
        return config?.candidates.Find(candidate => candidate.alignment == alignment && candidate.gender == gender)?.name ?? alignment + "_" + gender;
    }

    public string GetLocalizedCandidateName() =>
        HasAnyAlignment() ? LocalizationManager.instance.GetItemName(GetCandidateName()) : LocalizationManager.instance.GetText("politician_nobody");

    public void SetGender(string gender)
    {
        if (GetCandidate() is { } candidate)
            candidate.gender = gender;
    }

    /// <summary>A new campaign begins, at the bottom.</summary>
    public void SelectCandidate(CandidateItemConfig? newCandidate)
    {
        if (newCandidate == null)
        {
            Log.Error("candidate config is empty.");
            return;
        }
        SetCandidate(new() { alignment = newCandidate.alignment, gender = newCandidate.gender });
        isElectionPaid = false;
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.OnCandidateSelected(newCandidate.name);
        candidateState = CandidateState.Active;
        UpdateElectionProgress(true);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ALIGNMENT_SELECT_ANY, 1, GameMode.None);
        UserManager.instance.ModifySavedStat(StatConstants.PRE_ALIGNMENT_SELECT + newCandidate.alignment, 1, GameMode.None);
        if (InvestmentsDialog.instance != null)
            InvestmentsDialog.instance.PopulateInvestments();
        if (EndorsementManager.instance.IsReady())
        {
            // Friends of one side help again, or no longer.
            EndorsementManager.instance.ResetAppliedEndorsementSkills(false);
            EndorsementManager.instance.ApplyEndorsementSkillsFromUserModel();
        }
        onAlignmentUpdatedCallbacks.Raise();
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
        AchievementManager.instance.NotifyCandidateSelected();
        OnCandidateSelectionEnded.Raise();
    }

    /// <summary>Nobody runs any more, and both sides take their lobbies back.</summary>
    public void ResetCandidate()
    {
        SetCandidate(new());
        isElectionPaid = false;
        candidateState = CandidateState.ElectionNotStarted;
        if (CandidateDialog.instance != null)
            CandidateDialog.instance.StartStep(CandidateDialog.instance.RePopulate());
        foreach (var lobby in InvestmentManager.instance.GetInvestmentConfigsByAlignment(AlignmentUtil.GetIdeologySpecificAlignmentNames()))
            InvestmentManager.instance.SetInvestmentAmount(lobby.name, 0);
        if (InvestmentsDialog.instance != null)
            InvestmentsDialog.instance.PopulateInvestments();
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
    }

    // ---- Life ----

    public override Steps PreInitialize()
    {
        candidateState = CandidateState.ElectionNotStarted;
        electionProgressPercent = 0;
        totalElectionEventResources = totalElectionEpicResources = 0;
        config = LoadModeConfig("candidates", template => template.GetCandidatesConfig());
        if (config == null)
        {
            Log.Error("Unable to load candidates config.");
            yield break;
        }
        totalElectionEventResources = Sum(config.electionEventResources);
        totalElectionEpicResources = Sum(config.electionEpicResources?.Values);
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        candidateState = !HasAnyAlignment() ? CandidateState.ElectionNotStarted : isElectionPaid ? CandidateState.Elected : CandidateState.Active;
        m_celebrationLost = candidateState == CandidateState.Elected;
        m_nextFunds = 0;
        if (candidateState == CandidateState.Active)
            UpdateElectionProgress(true);
        GrantCandidateLevels.Events.OnApply.Add(GrantLevels);
        ProgressToLevel.Events.OnApply.Add(GrantLevels);
        SessionManager.Events.OnSaveUser.Add(EnterFunds);
    }

    protected override void TearDown()
    {
        GrantCandidateLevels.Events.OnApply.Remove(GrantLevels);
        ProgressToLevel.Events.OnApply.Remove(GrantLevels);
        SessionManager.Events.OnSaveUser.Remove(EnterFunds);
    }

    public override Steps Reset()
    {
        yield return StartStep(base.Reset());
        onAlignmentUpdatedCallbacks.Raise();
    }

    public override Steps SwitchMode()
    {
        yield return StartStep(base.SwitchMode());
        onAlignmentUpdatedCallbacks.Raise();
    }

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        if (m_celebrationLost)
            FinishElection();
        if (candidateState == CandidateState.Active)
            UpdateElectionProgress(false);
    }

    /// <summary>Money is saved with what it has done for the election, unless that one has just been left.</summary>
    void EnterFunds()
    {
        if (candidateState == CandidateState.Active && HasAnyAlignment())
            UpdateElectionProgress(false);
    }

    static BigInteger Sum(IEnumerable<BigInteger>? amounts) => (amounts ?? []).Aggregate((BigInteger)0, (sum, amount) => sum + amount);
}
