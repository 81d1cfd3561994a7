using System.Globalization;

namespace Quillfen;

/// <summary>A mission. What it has besides other goals: analytics follow it, and missions of the day end with their day.</summary>
public sealed class ContractEntry(ContractItemConfig? config) : GoalEntry(config)
{
    /// <summary>What a mission of the day puts into the vault besides its reward.</summary>
    const int VAULT_DEPOSIT = 5;

    const string BEGUN = "0";
    const string REACHED = "1";
    const string PAID = "2";

    public static class Events
    {
        /// <summary>Raised with the type of a mission whose reward was claimed.</summary>
        public static readonly Callbacks<string> OnEntryClaim = new();
    }

    protected override string textPrefix => "contract";

    protected override (int reached, int claimed) tiers
    {
        get => GetModel(false) is { } model ? (model.currTier, model.claimedTier) : default;
        set
        {
            if (GetModel(true) is { } model)
                (model.currTier, model.claimedTier) = value;
        }
    }

    /// <summary>The beginning of the tier in progress has been reported.</summary>
    public bool IsTracked() => GetModel(false)?.tracked == true;

    public void SetTrackedState(bool tracked)
    {
        if (GetModel(true) is { } model)
            model.tracked = tracked;
    }

    /// <summary>Begins at the first tier again. What wasn't claimed is gone.</summary>
    public void StartOver()
    {
        if (GetModel(false) is { } model)
            (model.currTier, model.claimedTier, model.tracked) = (0, 0, false);
    }

    public override bool ClaimRewards()
    {
        if (!base.ClaimRewards())
            return false;
        if (type == ContractType.DAILY)
        {
            UserManager.instance.ModifySavedStat(StatConstants.STAT_DAILY_MISSIONS, 1, GameMode.Default);
            BankManager.instance.ProcessDeposit(BankAccountNames.BANKED_PREMIUM, VAULT_DEPOSIT);
        }
        ContractsManager.instance.SetFinishedContractAsClaimed(this);
        if (type != ContractType.WEEKLY)
            SetTrackedState(false);
        SetLinkedContractAsClaimAndResetProgress();
        return true;
    }

    /// <summary>Only one of two linked missions pays.</summary>
    public void SetLinkedContractAsClaimAndResetProgress()
    {
        var contracts = ContractsManager.instance;
        if (contracts.GetContractItemConfig(name)?.linkedContract is not { Length: > 0 } linked || contracts.GetEntry(linked) is not { } partner)
            return;
        partner.SetCurrentTier(0);
        partner.SetClaimedTier(0);
        partner.Track(0, REACHED);
        partner.Track(0, PAID);
        contracts.SetFinishedContractAsClaimed(partner);
    }

    // ---- Analytics ----

    /// <summary>Reports the tier in progress, once. Missions of the day and week begin only with a campaign.</summary>
    public void TryTrackStartQuest(bool ignoreIsTracked)
    {
        if (IsCompleted() || (!ignoreIsTracked && IsTracked()) || ContractsManager.instance.IsFinishedContract(name))
            return;
        if (type is ContractType.DAILY or ContractType.WEEKLY && CandidateManager.instance.candidateState != CandidateState.Active)
            return;
        Track(GetCurrentTier(), BEGUN);
        SetTrackedState(true);
    }

    public void TrackObjectiveComplete() => Track(GetCurrentTier(), REACHED);

    public void TrackClaimContract(int tier) => Track(tier, PAID);

    protected override void Advance()
    {
        ContractsManager.instance.TryAddFinishedContract(this);
        TrackObjectiveComplete();
        base.Advance();
        TryTrackStartQuest(true);
    }

    protected override void OnTierClaimed(int tier, RewardConfig reward)
    {
        PlayFabManager.instance.WritePlayerEvent("player_claimed_contract_reward", new() { ["ContractName"] = name, ["ContractReward"] = reward }, default);
        TrackClaimContract(tier);
    }

    protected override EconomyAnalyticsEvent? CreateReport() => type is ContractType.DAILY or ContractType.WEEKLY
        ? new() { type = "quest_completed", context = FormattableString.Invariant($"{type},{name},{GetCurrentTier()}") }
        : base.CreateReport();

    protected override string? GetToasterKey() => type is ContractType.TROPHY or ContractType.DAILY or ContractType.WEEKLY
        ? "toaster_title_contract_completed"
        : base.GetToasterKey();

    ContractModel? GetModel(bool createIfEmpty) => ContractsManager.instance.GetContract(name, createIfEmpty);

    void Track(int tier, string status) => AnalyticsHelper.TrackEvent(new ContractAnalyticsEvents
    {
        type = type,
        QuestID = name,
        Tier = tier.ToString(CultureInfo.InvariantCulture),
        Reward = rewards == null || tier >= rewards.Count ? "NullOrInvalidReward" : GetReward(tier) is { } reward ? RewardHelper.SummarizeReward(reward) ?? "" : "Null",
        Status = status,
    });
}
