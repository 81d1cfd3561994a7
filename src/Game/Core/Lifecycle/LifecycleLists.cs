/*
 * Fixes which manager runs which step, and when, for start-up, resets and the two later phases of
 * a mode switch. Each array is plain data, built once when the class is first used;
 * GameManager.ExecuteManagerActions walks through it and waits for each entry to end before it
 * starts the next, so position in the list is the dependency order. Managers are named by text:
 * ManagerAction.FindType looks up the class when the entry runs, and a misspelled name compiles,
 * logs a warning and is skipped.
 */
namespace Quillfen;

/// <summary>Which managers take part in start-up, restarts and mode switches, and in which order. One step runs at a time.</summary>
public static class LifecycleLists
{
    /// <summary>What must be there before the game's config can be read.</summary>
    public static readonly ManagerAction[] beforeConfig =
    [
        new("LocalizationManager", ManagerMethodName.Initialize),
        new("SpriteManager", ManagerMethodName.Initialize),
        new("DownloadManager", ManagerMethodName.PreInitialize),
        new("AssetBundleManager", ManagerMethodName.PreInitialize),
    ];

    /// <summary>
    /// The managers that share a block load their configs in PreInitialize before
    /// UserManager.Initialize runs, and build their state only after it, because SetUp reads the
    /// profile. A manager moved above UserManager would build without it. Entries with true also
    /// send a "loading_ends" event, for example with the type "usermanager_initialize". The UI
    /// comes last, when the managers it shows are set up; its own PreInitialize has already run in
    /// GameManager.PreInitializeUI.
    /// </summary>
    public static readonly ManagerAction[] startUp =
    [
        .. Steps(ManagerMethodName.PreInitialize, "Performance Notification Session"),
        new("SessionManager", ManagerMethodName.Initialize, true),
        .. Steps(ManagerMethodName.Initialize, "Download AssetBundle"),
        new("ExperimentManager", ManagerMethodName.PreInitialize),
        .. Steps(ManagerMethodName.Initialize, "Experiment Template"),
        new("UserEventManager", ManagerMethodName.PreInitialize),
        new("UserEventManager", ManagerMethodName.Initialize),
        .. Steps(ManagerMethodName.PreInitialize, """
            User Leaderboard Resource Investment InvestmentSpeedBoost Upgrade Endorsement Spell GachaBox Enchantment Politician GearSystem
            LeaderboardV2 SurpriseBoxes ImportantAnnouncement UserEventSales Candidate Retirement Trophy Contracts Item IAP Shop Ad Crafting
            Bank Tutorial GameSales ProgressionLeaderboard Ascension AscensionLeaderboard
            """),
        new("UserManager", ManagerMethodName.Initialize, true),
        .. Steps(ManagerMethodName.Initialize, """
            Leaderboard GameplayStat Resource Investment InvestmentSpeedBoost Upgrade Endorsement Spell GachaBox Enchantment Politician
            GearSystem LeaderboardV2 SurpriseBoxes ImportantAnnouncement UserEventSales Candidate Retirement Trophy Contracts Item
            """),
        new("IAPManager", ManagerMethodName.Initialize, true),
        .. Steps(ManagerMethodName.Initialize, """
            Shop Ad Crafting Bank Idle Tutorial GameSales ProgressionLeaderboard Ascension AscensionLeaderboard UserEventRewards GameNews
            GameHelp Inbox PFX Audio
            """),
        new("UIManager", ManagerMethodName.Initialize, true),
    ];

    /// <summary>
    /// By default Reset tears a manager down and initializes it again within one entry, so a
    /// manager is rebuilt while those after it still hold their old state. User therefore stands
    /// before the managers that build from the profile, and UI at the end.
    /// </summary>
    public static readonly ManagerAction[] reset = Steps(ManagerMethodName.Reset, """
        Log UserEvent User GameplayStat Resource Investment InvestmentSpeedBoost Upgrade Endorsement Spell GachaBox Enchantment Politician
        GearSystem LeaderboardV2 SurpriseBoxes ImportantAnnouncement UserEventSales Candidate Item Ad Crafting Tutorial
        ProgressionLeaderboard AscensionLeaderboard UserEventRewards Idle UI
        """);

    /// <summary>
    /// Kept apart because the list above leaves the session alone; whoever wants both must run
    /// both.
    /// </summary>
    public static readonly ManagerAction[] resetSession = Steps(ManagerMethodName.Reset, "Session");

    /// <summary>
    /// Needs LeaveMode to have run and the new game mode to be set: the default step is
    /// PreInitialize, and LoadModeConfig picks the config by the mode it finds at that moment.
    /// </summary>
    public static readonly ManagerAction[] preSwitchMode = Steps(ManagerMethodName.PreSwitchMode, """
        Resource Investment InvestmentSpeedBoost Upgrade Endorsement Spell GachaBox Enchantment Politician Tutorial GearSystem LeaderboardV2
        SurpriseBoxes ImportantAnnouncement UserEventSales Candidate Retirement Trophy Item IAP Shop Ad Crafting Gambling
        ProgressionLeaderboard Ascension AscensionLeaderboard
        """);

    /// <summary>
    /// Runs after the list above has ended, or state would be built from the old mode's configs.
    /// Unlike Reset, the default SwitchMode tears nothing down and relies on LeaveMode for that.
    /// </summary>
    public static readonly ManagerAction[] switchMode = Steps(ManagerMethodName.SwitchMode, """
        Session Log UserEvent User GameplayStat Resource Investment InvestmentSpeedBoost Upgrade Endorsement Spell GachaBox Enchantment
        Politician Tutorial GearSystem LeaderboardV2 SurpriseBoxes ImportantAnnouncement UserEventSales Candidate Retirement Trophy Item IAP
        Shop Ad Crafting Idle UI ProgressionLeaderboard Ascension AscensionLeaderboard UserEventRewards
        """);

    /// <summary>The same step of many managers, written without the "Manager" that all their names end with.</summary>
    static ManagerAction[] Steps(ManagerMethodName step, string managers) =>
        [.. managers.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(name => new ManagerAction(name + "Manager", step))];
}
