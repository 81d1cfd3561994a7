/*
 * Turns game events into achievements of the mobile platform's game service. The Notify methods
 * translate an event into an achievement name, or null if it earns none, and hand it to Reach,
 * which drops nulls, other game modes and other platforms. UnlockPlatformAchievement then looks up
 * the platform's id and keeps a mark under that id in local storage, so that repeated
 * notifications do nothing more.
 */
namespace Quillfen;

/// <summary>Tells the platform's own game service of a few great moments, each once a device. The game's own achievements are the trophies.</summary>
public sealed partial class AchievementManager : ManagerSingleton<AchievementManager>
{
    /// <summary>
    /// This and the number of investments must be met exactly, while the number of followers is a
    /// minimum.
    /// </summary>
    const int UPGRADES_OF_A_MASTER = 75;
    const int INVESTMENTS_OF_A_MASTER = 10000;
    const int FOLLOWERS_OF_A_STAR = 5000000;

    public static readonly IReadOnlyList<string> liberalLobbies = LobbiesOf(AlignmentUtil.LIBERAL_ALIGNMENT);
    public static readonly IReadOnlyList<string> convservativeLobbies = LobbiesOf(AlignmentUtil.CONSERVATIVE_ALIGNMENT);

    /// <summary>
    /// Only these exact levels earn something; level 21 finds no entry, and the resulting null is
    /// ignored by Reach.
    /// </summary>
    static readonly Dictionary<int, string> s_achievementsByLevel = new()
    {
        [1] = "road_to_white_house",
        [20] = "electable",
        [50] = "potus",
    };

    /// <summary>Live events don't count, nor do platforms without such a service.</summary>
    public static bool IsEnabled() => GameManager.instance.gameMode == GameMode.Default && (PlatformUtil.isAndroid || PlatformUtil.isIPhone);

    public static PlatformConfig? GetConfig() => ConfigManager.instance.GetConfig<PlatformConfig>("config", "platform");

    /// <summary>What this platform calls an achievement, or null if it doesn't know it.</summary>
    public static string? GetAchievementId(string achievementName) =>
        GetConfig()?.achievements.Where(achievement => achievement.name == achievementName)
            .Select(achievement => achievement.achievementIds.GetValueOrDefault(SystemInfoHelper.platform))
            .FirstOrDefault(id => id != null);

    public void NotifyCandidateSelected() => Reach("pick_a_side");

    public void NotifyCandidateLevelChanged(int level) => Reach(s_achievementsByLevel.GetValueOrDefault(level));

    public void NotifyUpgradePurchased(int upgradesAmount) => Reach(upgradesAmount == UPGRADES_OF_A_MASTER ? "master_upgrader" : null);

    public void NotifyInvestmentPurchased(int investmentsAmount)
    {
        Reach(investmentsAmount == INVESTMENTS_OF_A_MASTER ? "master_lobbyist" : null);
        // Checked after each purchase, whatever the total. The candidate's alignment must match
        // too, so owning the lobbies of the other side is not enough.
        if (HasAll(AlignmentUtil.LIBERAL_ALIGNMENT, liberalLobbies))
            Reach("liberalism");
        else if (HasAll(AlignmentUtil.CONSERVATIVE_ALIGNMENT, convservativeLobbies))
            Reach("conservativism");
    }

    /// <summary>
    /// Followers can come in large leaps, so anything from the threshold up counts. A null compares
    /// as false and earns nothing.
    /// </summary>
    public void NotifyPrestigeCurrencyUpdated(BigInteger? prestige) => Reach(prestige >= FOLLOWERS_OF_A_STAR ? "social_media_star" : null);

    public void NotifyOnRetire() => Reach("retiree");

    public void UnlockPlatformAchievement(string achievementName)
    {
        // Stops if the platform has no id for the name, if the id is empty, or if the mark is
        // already set.
        if (GetAchievementId(achievementName) is not { Length: > 0 } id || LocalStorage.Get(id, 0) != 0)
            return;
        PlatformBindings.UnlockGameCenterAchievement(id);
        // The mark belongs to the id, not the name, and lives in local storage rather than in the
        // user's saved game.
        LocalStorage.SetInt(id, 1);
        Log.Info($"Unlocking {achievementName} with id {id}");
    }

    protected override void OnCreate() => Object.Persists = true;

    void Reach(string? achievementName)
    {
        if (achievementName != null && IsEnabled())
            UnlockPlatformAchievement(achievementName);
    }

    /// <summary>
    /// One investment in each lobby is enough; amounts beyond that make no difference.
    /// </summary>
    static bool HasAll(string alignment, IReadOnlyList<string> lobbies) =>
        CandidateManager.instance.HasAlignment(alignment) && lobbies.All(lobby => InvestmentManager.instance.GetInvestmentAmount(lobby) > 0);

    /// <summary>
    /// Numbers run from 1 to 6, so the names end in _1 to _6.
    /// </summary>
    static string[] LobbiesOf(string alignment) => [.. Enumerable.Range(1, 6).Select(number => $"investment_{alignment}_{number}")];
}
