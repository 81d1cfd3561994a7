using System.Globalization;

namespace Quillfen;

/// <summary>The offices, and what the way through them brings: resources, gifts, and a new look.</summary>
public sealed partial class CandidateManager
{
    const string SEAT_PREFIX = "candidate_seat_";
    const string SEAT_LINE_PREFIX = "candidate_line_";

    /// <summary>Follows the prefix of an event's own seats.</summary>
    const string SEAT_LINE = "line_";
    const int SHARED_LINES = 5;

    /// <summary>Event resources for winning the election of a level.</summary>
    public BigInteger GetElectionEventResource(int level) =>
        level >= 0 && level < config?.electionEventResources?.Count ? config.electionEventResources[level] : 0;

    /// <summary>Epic resources for reaching a level.</summary>
    public BigInteger GetElectionEpicResource(int level) => config?.electionEpicResources?.GetValueOrDefault(level) ?? 0;

    /// <summary>-1 when there is none to come.</summary>
    public int GetNextEpicResourceAwardLevel()
    {
        var reached = GetLifetimeMaxCandidateLevel(GameMode.None);
        return config?.electionEpicResources?.Keys.Where(level => level > reached).Append(-1).First() ?? -1;
    }

    public List<CandidateMilestoneConfig> GetCandidateMilestones() => config?.milestones ?? [];

    /// <summary>The last one that a candidate of this level has passed.</summary>
    public CandidateMilestoneConfig? GetCurrentMilestone(int level) => GetCandidateMilestones().TakeWhile(milestone => milestone.level <= level).LastOrDefault();

    /// <summary>The one at exactly this level.</summary>
    public CandidateMilestoneConfig? GetCandidateMilestone(int level) => GetCandidateMilestones().Find(milestone => milestone.level == level);

    public CandidateMilestoneConfig? GetNextMilestone(int level) => GetCandidateMilestones().Find(milestone => milestone.level > level);

    public CandidateMilestoneConfig? GetLastMilestone() => GetCandidateMilestones().LastOrDefault();

    /// <summary>The office of that level, or of the next lower one that has a name: who has come so far begins one term after the other there.</summary>
    public string GetSeatNameLocalized(int level)
    {
        var texts = LocalizationManager.instance;
        var prefix = string.IsNullOrEmpty(config?.electionSeatPrefix) ? SEAT_PREFIX : config.electionSeatPrefix;
        var named = Math.Max(level, 0);
        while (named > 0 && !texts.HasPrefixedText(Digits(named), prefix))
            named--;
        return texts.GetPrefixedText(Digits(named), prefix, new() { ["term"] = Digits(level - named + 1) });
    }

    /// <summary>What people say when the office of that level is won. Those without a name of their own share a few lines.</summary>
    public string GetSeatLineLocalized(int level)
    {
        var texts = LocalizationManager.instance;
        var prefix = string.IsNullOrEmpty(config?.electionSeatPrefix) ? SEAT_LINE_PREFIX : config.electionSeatPrefix + SEAT_LINE;
        return texts.HasPrefixedText(Digits(level), prefix)
            ? texts.GetPrefixedText(Digits(level), prefix)
            : texts.GetPrefixedText(Digits(Math.Abs(level) % SHARED_LINES), prefix + "encore_");
    }

    /// <summary>The boxes of politicians that the milestone of a level owes. They are given once, however often they are asked for.</summary>
    public void GrantMilestonePulls(int level)
    {
        foreach (var reward in GetCurrentMilestone(level)?.rewards ?? [])
        {
            if (reward.type == RewardType.PoliticianGachaBoxPull)
                PoliticianManager.instance.GrantPoliticianBoxReward(reward, level);
        }
    }

    /// <summary>Tops the player up. Answers whether anything was missing.</summary>
    static bool GrantMilestoneItem(CandidateMilestoneConfig? milestone)
    {
        if (string.IsNullOrEmpty(milestone?.itemName))
            return false;
        var missing = milestone.itemCount - ItemManager.instance.GetItemCount(milestone.itemName);
        return missing > 0 && ItemManager.instance.AddItem(milestone.itemName, missing, applyEffect: true);
    }

    static string Digits(int number) => number.ToString(CultureInfo.InvariantCulture);
}
