using System.Diagnostics.CodeAnalysis;

namespace Quillfen;

/// <summary>
/// The missions. It looks now and then how far each is, and pays what the player claims. Which missions are open, and how a new day and a new week begin, is in
/// ContractsManager.Days.cs. All of it lies in the profile of the campaign, also while an event is played.
/// </summary>
public sealed partial class ContractsManager : ManagerSingleton<ContractsManager>
{
    /// <summary>Missions that are also done in events, and told of there.</summary>
    static readonly string[] s_eventDeeds = ["gacha_pull_", "politician_upgrade_", "enchantment_level_up_"];

    /// <summary>Raised after each look at the progress and after each claim.</summary>
    public readonly Callbacks contractsUpdatedCallbacks = new();

    Interval m_updates = new(1);

    public ContractsConfig? config { get; private set; }

    /// <summary>In the order of the config.</summary>
    public Dictionary<string, ContractEntry> contractEntriesByName { get; } = [];

    // ---- Missions ----

    public ContractEntry? GetEntry(string contractName) => contractEntriesByName.GetValueOrDefault(contractName);

    public ContractItemConfig? GetContractItemConfig(string contractName) => config?.contractItems.Find(contract => contract.name == contractName);

    public Dictionary<string, ContractModel>? GetContracts() => UserManager.instance.GetDefaultGameModeUser() is { } user ? user.contracts ??= [] : null;

    public ContractModel? GetContract(string contractName, bool createIfEmpty)
    {
        var contracts = GetContracts();
        var contract = contracts?.GetValueOrDefault(contractName);
        return contract == null && createIfEmpty && contracts != null ? contracts[contractName] = new() : contract;
    }

    public bool TryGetActiveContractsByType(string type, [NotNullWhen(true)] out List<ContractEntry>? contracts)
    {
        contracts = null;
        if (string.IsNullOrEmpty(type))
            Log.Warning("Unable to get contracts list by type. Null or empty type");
        else if (UserManager.instance.TryGetActiveContracts(out var names))
            contracts = [.. FindEntries(names).Where(entry => entry.type == type)];
        return contracts != null;
    }

    /// <summary>What the player is shown of a type: first what was done, then what there is to do.</summary>
    public List<ContractEntry> GetVisibleContracts(string type)
    {
        var finished = UserManager.instance.GetFinishedContracts();
        var done = FindEntries(finished.Where(record => record.Value.type == type).Select(record => record.Key));
        var open = TryGetActiveContractsByType(type, out var active) ? active.Where(entry => !finished.ContainsKey(entry.name)) : [];
        return [.. done.Concat(open).Where(IsVisible)];
    }

    /// <summary>A reward waits where the player can see it.</summary>
    public bool HasUnclaimedContracts() => HasUnclaimedContracts(ContractType.DAILY) || HasUnclaimedContracts(ContractType.WEEKLY)
        || (GameManager.instance.gameMode != GameMode.UserEvent && HasUnclaimedContracts(ContractType.TROPHY));

    public bool HasUnclaimedContracts(string type) => GetVisibleContracts(type).Exists(entry => entry.HasUnclaimedRewards());

    /// <summary>The other one of a linked pair was taken.</summary>
    public bool IsLinkedContractClaimed(ContractItemConfig? contract) =>
        contract?.linkedContract is { Length: > 0 } linked && UserManager.instance.GetFinishedContracts().GetValueOrDefault(linked)?.IsClaimed == true;

    public bool IsLinkedContractClaimed(string contractName) => IsLinkedContractClaimed(GetContractItemConfig(contractName));

    // ---- Progress ----

    public void UpdateContracts()
    {
        UserManager.instance.TryGetActiveContracts(out var names);
        foreach (var entry in FindEntries(names ?? []).Where(CanProgress).ToList())
        {
            while (entry.UpdateProgress())
            {
                if (IsWorthAToast(entry))
                    entry.ShowToaster();
            }
        }
        contractsUpdatedCallbacks.Raise();
    }

    // ---- Rewards ----

    /// <summary>Pays all rewards of a mission that wait, and answers whether there were any.</summary>
    public bool ClaimContract(ContractEntry? entry)
    {
        var isPaid = entry?.Claim() == true;
        BeginPeriodIfDue(); // Taps come before updates: what is claimed in the first moment of a day belongs to the last one.
        if (!isPaid)
            return false;
        ContractEntry.Events.OnEntryClaim.Raise(entry!.type);
        contractsUpdatedCallbacks.Raise();
        return true;
    }

    // ---- Life: a restart and a mode switch leave the missions alone ----

    public override Steps PreInitialize()
    {
        contractEntriesByName.Clear();
        config = ConfigManager.instance.GetConfig<ContractsConfig>("config", "contracts");
        if (config == null)
        {
            Log.Error("Unable to load contracts config.");
            yield break;
        }
        foreach (var contract in config.contractItems)
            contractEntriesByName[contract.name] = new(contract);
        yield return Wait.Frame;
    }

    public override Steps Initialize()
    {
        if (config == null)
            yield break;
        m_updates = new(config.contractsUpdateInterval);
        SessionManager.instance.SaveUser();
        CandidateManager.instance.OnCandidateSelectionEnded.Add(UpdateActiveContractsList);
        ListenForDeeds();
        foreach (var entry in contractEntriesByName.Values)
            entry.Initialize();
        initialized = true;
    }

    protected override void Update()
    {
        if (!initialized || !GameManager.IsReady())
            return;
        if (!BeginPeriodIfDue() && m_updates.IsOver())
            UpdateContracts();
    }

    IEnumerable<ContractEntry> FindEntries(IEnumerable<string> names) => names.Select(GetEntry).OfType<ContractEntry>();

    bool IsVisible(ContractEntry entry) => GetContractItemConfig(entry.name) is { } contract
        && PrerequisiteHelper.CheckPrerequisites(contract.showPrereqs) && !IsLinkedContractClaimed(contract);

    /// <summary>What is left of an earlier day only waits for its claim, or today's deeds would be paid twice.</summary>
    bool CanProgress(ContractEntry entry) => !IsLinkedContractClaimed(entry.name)
        && !(entry.HasUnclaimedRewards() && UserManager.instance.GetFinishedContracts().GetValueOrDefault(entry.name)?.StartingDate < GetUnixCurrentDate());

    /// <summary>Who hasn't heard of missions yet hears of none, and who plays an event only of those that are done there.</summary>
    bool IsWorthAToast(ContractEntry entry) => CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.Default) >= config!.contractsUnlockLevel
        && (GameManager.instance.gameMode == GameMode.Default || s_eventDeeds.Any(entry.name.Contains));
}
