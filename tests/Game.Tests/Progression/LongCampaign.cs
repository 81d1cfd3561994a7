/*
 * Sets up a headless game with a campaign worth giving up, for tests that retire from it and
 * compare what is left. The constructor puts in the configs, starts the game, fills the user
 * through Campaign and saves. State then writes the user as one line, so that a test can compare a
 * whole campaign with a single string. Campaign can be called again at any time to put the same
 * start back into a running game.
 */
namespace Quillfen.Tests;

/// <summary>
/// A candidate who has gone far: office 12, $9000 earned in this campaign and $1234 left of it, 3 followers, lobbies, upgrades and skills. A first follower
/// costs $1000. The upgrade by followers is one for good.
/// </summary>
sealed class LongCampaign : IDisposable
{
    static readonly Dictionary<string, string> s_configs = new()
    {
        ["retirement"] = """{ "prestigeGainRate": "1000", "postAscensionPrestigeGainRate": "500", "prestigeRedDotMinimum": "2", "prestigeRedDotMultiplier": "3" }""",
        ["ascension"] = """
            {
              "minEnableLevel": 8, "minUnlockLevel": 10, "firstTimeResourceBonusMultiplier": 10, "requiredLevelBase": 20, "requiredLevelGrowth": 5,
              "resourceTypesToReset": ["Points", "Prestige", "AscensionTier1"]
            }
            """,
    };

    public LongCampaign()
    {
        // The configs have to be in place before Start, which is when the game begins to work with
        // them.
        foreach (var (name, text) in s_configs)
            game.Configs[name] = text;
        game.Start();
        Campaign();
        game.Save();
    }

    public HeadlessGame game { get; } = new();

    /// <summary>
    /// Looked up anew on each use, because GameMode.None means the mode being played: during a live
    /// event this is the event's user.
    /// </summary>
    public static UserModel user => UserManager.instance.GetUser(GameMode.None)!;

    /// <summary>All that a new campaign takes or leaves, in one line.</summary>
    public static string State =>
        $"${Amount("Points")} {Amount("Prestige")} followers {Amount("Premium")} gold, office {user.selectedCandidate!.level}{user.selectedCandidate.alignment}, "
        + $"{user.investments!.Count} lobbies {user.upgrades!.Count} upgrades {user.endorsements!.Count} skills, "
        + $"{Stat("retire")} retired {Stat("ascend")} ascended";

    /// <summary>
    /// "$1234 3 followers" becomes " 3 followers": lobbies earn while frames run, so the money
    /// seldom matches exactly.
    /// </summary>
    public static string ButMoney(string state) => state[state.IndexOf(' ')..];

    public static void Campaign()
    {
        var users = UserManager.instance;
        user.resources = new() { ["Points"] = 1234, ["Prestige"] = 3, ["Premium"] = 50, ["AscensionTier1"] = 4 };
        user.selectedCandidate = new() { alignment = "liberal", gender = "female", level = 12 };
        user.investments = new() { ["investment_default_1"] = new() { amount = 30 }, ["investment_liberal_1"] = new() { amount = 7 } };
        user.upgrades = new() { ["click_bonus_followers"] = 5, ["slogan"] = 6 };
        user.endorsements = new() { ["charm"] = 2 };
        user.savedStats = [];
        users.ModifySavedStat(RetirementManager.STAT_POINTS_GAINED, 9000, GameMode.None);
        users.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 12, GameMode.None);
        // The resources and statistics were set directly, so the bank is computed again: $9000 on
        // top of 3 followers gives 2 waiting.
        RetirementManager.instance.ComputeBankedPrestige();
    }

    public void Dispose() => game.Dispose();

    static BigInteger Amount(string resource) => user.resources!.GetValueOrDefault(resource);

    static BigInteger Stat(string name) => UserManager.instance.GetSavedStatAllValue(name, GameMode.None);
}
