using Quillfen;

namespace Bandwagon.Drive;

/// <summary>What there is to have and to do in the campaign, against what a player had and did.</summary>
public static class BotGoals
{
    /// <summary>By kind, what was beyond reach. Goals with several steps say how many were done of how many.</summary>
    public static Dictionary<string, IEnumerable<string>> FindMissing(BotPlayer player, IEnumerable<string> upgrades) => new()
    {
        ["upgrades"] = UpgradeManager.instance.upgradeItemConfigs!.Select(upgrade => upgrade.name).Except(upgrades),
        ["goods"] = BotPlayer.GetCollection().Except(player.Collected.Keys),
        ["friends"] = PoliticianManager.instance.politicians.Where(friend => !friend.CheckIfShouldBeEnable()).Select(friend => friend.ItemConfig.name),
        ["missions"] = Describe(ContractsManager.instance.contractEntriesByName.Values, mission => player.Missions.GetValueOrDefault(mission.name)),
        ["trophies"] = Describe(TrophyManager.instance.trophyEntriesByName.Values, trophy => trophy.GetCurrentTier()),
    };

    private static IEnumerable<string> Describe(IEnumerable<GoalEntry> goals, Func<GoalEntry, int> countDone) => goals
        .Where(goal => countDone(goal) < goal.GetMaxTier()).Select(goal => $"{goal.name} {countDone(goal)}/{goal.GetMaxTier()}");
}
