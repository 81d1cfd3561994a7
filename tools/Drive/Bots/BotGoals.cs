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
        ["missions"] = ContractsManager.instance.contractEntriesByName.Values.Select(mission => Describe(mission, player.Missions.GetValueOrDefault(mission.name))).OfType<string>(),
        ["trophies"] = TrophyManager.instance.trophyEntriesByName.Values.Select(trophy => Describe(trophy, trophy.GetCurrentTier())).OfType<string>(),
    };

    /// <summary>Null for a goal that was reached.</summary>
    private static string? Describe(GoalEntry goal, int done) => done < goal.GetMaxTier() ? $"{goal.name} {done}/{goal.GetMaxTier()}" : null;
}
