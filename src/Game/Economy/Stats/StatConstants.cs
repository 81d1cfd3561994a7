/*
 * Holds the strings by which stats are registered, looked up and saved, so that the places using
 * them can't drift apart in spelling. GameplayStatManager registers its fixed stats under some of
 * them and reads them back by the same constants. The values matter more than the identifiers:
 * changing a string cuts the link to content and saves that carry the old one.
 */
namespace Quillfen;

/// <summary>The names under which statistics are known to content, saves and code alike.</summary>
public static class StatConstants
{
    // The kinds of statistic that objectives and prerequisites ask for.
    public const string TYPE_GAMEPLAY = "gameplay";
    public const string TYPE_SAVED_GAME = "saved_game";
    public const string TYPE_SAVED_LIFE = "saved_life";
    /// <summary>
    /// Compare these kinds as whole strings: "saved_life" is also the beginning of this one, and
    /// "saved_all" of "saved_all_max".
    /// </summary>
    public const string TYPE_SAVED_LIFE_MAX = "saved_life_max";
    public const string TYPE_SAVED_ALL = "saved_all";
    public const string TYPE_SAVED_ALL_MAX = "saved_all_max";
    public const string TYPE_SAVED_DAILY = "saved_daily";
    public const string TYPE_SAVED_WEEKLY = "saved_weekly";

    // Beginnings and ends of the names of statistics that exist once for each resource, investment, spell or alignment.
    public const string PRE_RESOURCE = "resource_";
    /// <summary>
    /// Begins with PRE_RESOURCE, as the interval prefix does. Code that sorts names by their
    /// beginning has to try the longer prefixes first.
    /// </summary>
    public const string PRE_RESOURCE_GENERATOR_BONUS = "resource_generator_bonus_";
    public const string PRE_RESOURCE_GENERATOR_INTERVAL = "resource_generator_interval_";
    public const string PRE_SPELL_COOLDOWN = "spell_cooldown_";
    public const string PRE_SPELL_DURATION = "spell_duration_";
    public const string PRE_INVESTMENT_BONUS = "investment_bonus_";
    public const string PRE_INVESTMENT_COST = "investment_cost_";
    public const string PRE_INVESTMENT_SPEED = "investment_speed_";
    public const string PRE_INVESTMENT_COUNT = "investment_count_";
    public const string PRE_INVESTMENT_EARNED = "investment_earned_";
    public const string PRE_ALIGNMENT_SELECT = "alignment_select_";
    public const string PRE_SPELL_CAST = "spell_cast_count_";
    public const string SUF_SPENT = "_spent";

    // Gameplay stats.
    public const string STAT_CLICK_BONUS = "click_bonus";
    /// <summary>
    /// Registered with a base of 0. BonusByStafferAmountModifier takes its count from this stat,
    /// not from "staffer_bonus".
    /// </summary>
    public const string STAT_STAFFERS = "staffers";
    public const string STAT_STAFFER_BONUS = "staffer_bonus";
    /// <summary>
    /// Starts with PRE_INVESTMENT_BONUS although it is a single stat, so a test for that prefix
    /// alone would take "from_prestige_percent" for an investment.
    /// </summary>
    public const string STAT_INVESTMENT_BONUS_FROM_PRESTIGE_PERCENT = "investment_bonus_from_prestige_percent";
    public const string STAT_ELECTION_FUNDS = "election_funds";
    public const string STAT_ELECTION_GOAL = "election_goal";

    // Saved statistics.
    public const string STAT_GAME_TIME = "game_time";
    /// <summary>
    /// CreateStats makes no stat of this name, so asking GameplayStatManager for it gives 0 and a
    /// warning.
    /// </summary>
    public const string STAT_CLICKS = "clicks";
    public const string STAT_UPGRADES_PURCHASED = "upgrades_purchased";
    public const string STAT_CANDIDATE_ELECTED = "candidate_elected";
    /// <summary>
    /// Shares its beginning with PRE_ALIGNMENT_SELECT: an alignment named "any" would end up under
    /// the same name.
    /// </summary>
    public const string STAT_ALIGNMENT_SELECT_ANY = "alignment_select_any";
    public const string STAT_RETIRE = "retire";
    public const string STAT_ASCEND = "ascend";
    public const string STAT_GACHA_PULLS = "gacha_pulls";
    public const string STAT_POLITICIAN_UPGRADE = "politician_upgrade";
    public const string STAT_ENCHANTMENT_ITEM_UPGRADE = "enchantment_item_upgrade";
    public const string STAT_DAILY_MISSIONS = "daily_missions";
    public const string STAT_RANK_UP_LOBBY = "rank_up_lobby";
    public const string STAT_OFFSHORE_EARNED = "offshore_earned";

    // Logs and flags of the profile.
    public const string LOG_PREMIUM = "premium";
    public const string LOG_ADS = "ads";
    public const string REPOPULATED_LIFETIME_STATS = "repopulated_lifetime_stats";

    /// <summary>No longer counted: dropped from every profile that still carries them.</summary>
    public static readonly IReadOnlyList<string> SAVED_STATS_BLACKLIST =
    [
        "resource_Points_from_clicks",
        "resource_Points_from_elections",
        "resource_Points_from_investments",
        "resource_Points_from_staffers",
        "endorsement_reclaims",
    ];
}
