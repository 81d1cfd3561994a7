namespace Quillfen;

/// <summary>The missions of the day, of the week and of other kinds.</summary>
public sealed class ContractsConfig
{
    public int contractsUnlockLevel;
    /// <summary>Seconds between two looks at the progress.</summary>
    public float contractsUpdateInterval;
    public List<ContractItemConfig> contractItems = [];
}

public sealed class ContractItemConfig : GoalItemConfig
{
    /// <summary>Only one of the two can be had: who takes the reward of one gives up the other.</summary>
    public string? linkedContract;
    /// <summary>It is open while they pass. They are asked whenever a day or week begins, and after each claim.</summary>
    public List<Parameters>? prereqs;
    /// <summary>It can be seen while they pass.</summary>
    public List<Parameters>? showPrereqs;
}

/// <summary>The kinds of mission, as content writes them.</summary>
public static class ContractType
{
    public const string DAILY = "Daily";
    public const string WEEKLY = "Weekly";
    public const string TROPHY = "Trophy";
    public const string SECRET_UPGRADE = "SecretUpgrade";
    public const string USER_EVENT_ACHIEVEMENT = "UserEventAchievement";
    public const string EPIC_BADGE = "EpicBadge";
}
