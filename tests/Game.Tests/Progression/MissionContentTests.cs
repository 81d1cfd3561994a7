/*
 * Checks the game's own missions and trophies against what a player can do at a given office.
 * FindClosedWays takes a goal, GetStats breaks it down into the statistics it counts, and IsOpen
 * looks each of them up in s_ways and asks whether the way is open now. The answers depend on the
 * running game, so the tests first raise the office by adding elections and then ask. Problems are
 * gathered as text and asserted at the end, so that one run names them together.
 */
using Bandwagon.Engine;
using Xunit;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Quillfen.Tests;

/// <summary>Whatever the game asks of players, those who are asked can do.</summary>
public sealed class MissionContentTests : IDisposable
{
    /// <summary>
    /// What can be counted, and when the way to it is open; "*" stands for the name of a thing. Who adds a statistic that missions may ask for adds its line here.
    /// </summary>
    static readonly (string stat, Func<string, bool> isOpen)[] s_ways =
    [
        ("clicks", _ => true),
        ("candidate_elected", _ => true),
        ("game_time", _ => true),
        ("upgrades_purchased", _ => true),
        ("rank_up_lobby", _ => true),
        ("daily_missions", _ => true),
        ("gifts_opened", _ => ShopManager.instance.GetShopItemConfigsByPurchaseType(ShopItemPurchaseType.Free).Count > 0),
        ("goods_bought", _ => true),
        ("offshore_earned", _ => true),
        ("investment_count_all", _ => true),
        ("investment_count_*", lobby => InvestmentManager.instance.investmentConfigsByName.ContainsKey(lobby)),
        ("resource_*", resource => ResourceManager.instance.GetResourceItemConfig(resource) != null),
        ("alignment_select_*", side => AlignmentUtil.GetIdeologySpecificAlignmentNames().Contains(side)),
        ("spell_cast_count_all", _ => FindSpells(_ => true)),
        ("spell_cast_count_*", name => FindSpells(spell => spell.name == name)),
        ("ads_watched", _ => Office >= 1),
        ("retire", _ => Office >= 8),
        ("ascend", _ => Office >= 45),
        ("boxes_opened", _ => Office >= 5),
        ("politicians_promoted", _ => Office >= 5),
        ("skills_learned", _ => Office >= 8),
    ];

    /// <summary>
    /// No configs are replaced here, so the content under test is what the game itself loads.
    /// </summary>
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    /// <summary>
    /// The highest office ever reached, not the present one: a way that has opened stays open after
    /// a retirement.
    /// </summary>
    static int Office => CandidateManager.instance.GetAlltimeMaxCandidateLevel(UserManager.instance.GetDefaultGameModeUser());

    static ContractsManager missions => ContractsManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void There_is_enough_to_do()
    {
        var kinds = missions.contractEntriesByName.Values.ToLookup(mission => mission.type);
        Assert.True(kinds[ContractType.DAILY].Count() >= 20 && kinds[ContractType.WEEKLY].Count() >= 10);
        var trophies = TrophyManager.instance.GetTrophyEntriesByType(TrophyType.TROPHY)!;
        Assert.True(trophies.Count >= 40 && trophies.Exists(trophy => trophy.secret));
        Assert.Single(TrophyManager.instance.GetTrophyEntriesByType(TrophyType.EPIC_BADGE)!);
    }

    /// <summary>A player at each height, on each day of a week.</summary>
    [Fact]
    public void Every_open_mission_can_be_done()
    {
        var problems = new List<string>();
        // These are steps, not heights, since ModifySavedStat adds to what is there: the player
        // stands at 0, 1, 2, 3, 5, 7, 10, 20 and 50 elections in turn.
        foreach (var elections in new[] { 0, 1, 1, 1, 2, 2, 3, 10, 30 })
        {
            if (elections > 0)
                UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, elections, GameMode.Default);
            for (var day = 0; day < 7; day++)
            {
                m_game.Now = m_game.Now.AddDays(1);
                // The frame lets the game notice the new date before the missions of that day are
                // read.
                m_game.RunFrame();
                missions.TryGetActiveContractsByType(ContractType.DAILY, out var daily);
                missions.TryGetActiveContractsByType(ContractType.WEEKLY, out var weekly);
                problems.AddRange(daily!.Concat(weekly!).SelectMany(FindClosedWays));
                // A mission cannot help to fulfil itself. With 6 daily missions, one that counts
                // finished daily missions may ask for 5 at most, and one that counts earned favors
                // may ask for no more than the other daily ones pay together.
                problems.AddRange(daily!.Where(mission => AsksForMoreThan(daily!.Count - 1, mission, StatConstants.STAT_DAILY_MISSIONS)
                    || AsksForMoreThan(Pay(daily!.Except([mission])), mission, "resource_Contract")).Select(mission => mission.name + " asks for more than other missions bring"));
                Assert.InRange(daily!.Count, 6, 9);
            }
        }
        // The same mission comes up on several days, so its message is listed once.
        Assert.True(problems.Count == 0, string.Join('\n', problems.Distinct()));
    }

    [Fact]
    public void Every_trophy_can_be_won()
    {
        // 50 lies above the highest office that s_ways asks for, 45, so what is still closed here
        // stays closed for good.
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 50, GameMode.Default);
        var problems = TrophyManager.instance.trophyEntriesByName.Values.SelectMany(FindClosedWays).ToList();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    static IEnumerable<string> FindClosedWays(GoalEntry goal) =>
        goal.objectives!.SelectMany(GetStats).Distinct().Where(stat => !IsOpen(stat)).Select(stat => $"Office {Office}: {goal.name} asks for {stat}, and nobody can do that yet");

    /// <summary>
    /// An objective either names a statistic or holds a list of further objectives, which is
    /// searched in the same way. The trip through JSON turns the list into dictionaries whatever
    /// type it was loaded as. An objective with neither gives an empty list, which ends the
    /// recursion and counts as no demand.
    /// </summary>
    static IEnumerable<string> GetStats(Parameters objective) => objective.GetValueOrDefault("statName") is string stat
        ? [stat]
        : JsonUtil.Deserialize<List<Parameters>>(JsonUtil.Serialize(objective.GetValueOrDefault("list") ?? Array.Empty<object>()))!.SelectMany(GetStats);

    /// <summary>
    /// Looks at the first objective, and compares only when that one counts the given statistic.
    /// </summary>
    static bool AsksForMoreThan(BigInteger amount, ContractEntry mission, string stat) => GetStats(mission.GetObjective(0)!).Contains(stat) && mission.required > amount;

    static bool IsOpen(string stat)
    {
        // The exact name goes first. Otherwise "investment_count_all" would fall to
        // "investment_count_*" and be taken for a lobby called "all".
        var way = Array.Find(s_ways, way => way.stat == stat);
        if (way.isOpen == null)
            way = Array.Find(s_ways, way => way.stat.EndsWith('*') && stat.StartsWith(way.stat[..^1], StringComparison.Ordinal));
        // For "resource_Contract" the pattern "resource_*" matches and the check gets "Contract".
        // A statistic without a line in s_ways leaves isOpen null, which counts as closed, so that
        // a new statistic is reported until it is added there.
        return way.isOpen?.Invoke(way.stat.EndsWith('*') ? stat[(way.stat.Length - 1)..] : stat) == true;
    }

    /// <summary>
    /// A mission that pays no favors adds 0. Aggregate does the sum because LINQ's Sum has no
    /// overload for BigInteger.
    /// </summary>
    static BigInteger Pay(IEnumerable<ContractEntry> others) =>
        others.Select(mission => RewardHelper.GetAllResourceRewardAmounts(mission.rewards).GetValueOrDefault(ResourceType.CONTRACT))
            .Aggregate((BigInteger)0, (sum, pay) => sum + pay);

    /// <summary>A spell that the player can cast by now. Without any spells there is nothing to compare with.</summary>
    static bool FindSpells(Func<SpellConfig, bool> fits) => SpellManager.instance.spellConfigsByName.Count == 0
        || SpellManager.instance.spellConfigsByName.Values.Any(spell => spell.type == SpellType.Default && fits(spell) && PrerequisiteHelper.CheckPrerequisites(spell.prereqs));
}
