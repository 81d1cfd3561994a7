/*
 * Gives each kind of prerequisite the exact text by which content names it, so that code can match
 * a condition against a constant instead of a literal. It holds no state and no logic. As
 * compile-time constants the values can stand as case labels in a switch, which is why no two of
 * them that meet in one switch may be equal. Changing a value cuts off the content that still has
 * the old text, while renaming a constant touches code alone.
 */
namespace Quillfen;

/// <summary>The kinds of prerequisite, as content writes them.</summary>
public static class PrerequisiteType
{
    public const string START = "start";
    public const string END = "end";
    public const string DISABLED = "disabled";
    public const string PLATFORM = "platform";
    public const string GAME_MODE = "gameMode";
    public const string COUNTER = "counter";
    public const string FLAG = "flag";
    public const string TAG = "tag";
    public const string TIMER = "timer";
    public const string STAT_VALUE = "statValue";
    public const string HAS_UPGRADE = "hasUpgrade";
    public const string HAS_ALIGNMENT = "hasAlignment";
    public const string UNLOCK_INVESTMENT = "unlockInvestment";
    public const string INVESTMENT_AMOUNT = "investmentAmount";
    public const string ALIGNMENT_INVESTMENT_AMOUNT = "alignmentInvestmentAmount";
    public const string STAFFER_AMOUNT = "stafferAmount";
    public const string PRESTIGE_AMOUNT = "prestigeAmount";
    public const string CANDIDATE_LEVEL = "candidateLevel";
    public const string CANDIDATE_GENDER = "candidateGender";
    public const string TROPHY_AMOUNT = "trophyAmount";
    public const string TROPHY_CLAIMED = "trophyClaimed";
    public const string ENDORSEMENT_AMOUNT = "endorsementAmount";
    public const string REQUIRES_DLC = "requiresDLC";
    public const string ITEM_COUNT = "itemCount";
    public const string IAP_BUNDLE_ACTIVE = "iapBundleActive";
    public const string REAL_MONEY_VALUE_OF_PURCHASES = "realMoneyValueOfPurchases";
    public const string GAME_SALE_ACTIVE = "gameSaleActive";
    public const string INVESTMENT_SPEED_BOOST_UNLOCKED = "investmentSpeedBoostUnlocked";
    public const string ASCENSION_LEVEL = "ascensionLevel";
    public const string PULL_AMOUNT = "pullAmount";
    public const string DAY_OF_THE_WEEK = "dayOfTheWeek";
    public const string BOUGHT_ALL_UPGRADES = "boughtAllUpgrades";
    public const string EVENT_TYPE = "eventType";
    /// <summary>
    /// The text says "elegible" and has a "Box" that the constant's name lacks, whereas the
    /// template name below is spelled "eligible". Content is matched by the text, so neither
    /// spelling can be derived from the other.
    /// </summary>
    public const string ELEGIBLE_EVENT_MAIN_GACHA_COMPLETE = "elegibleEventMainGachaBoxComplete";
    public const string ANNOUNCEMENT_LAST_EXECUTION = "announcementLastExecution";
    public const string ANNOUNCEMENT_EXECUTION_AMOUNT = "announcementExecutionAmount";
    public const string EVENT_ELIGIBLE_TEMPLATE_NAME = "eligibleEventTemplateName";
    public const string LOGICAL_CONNECTOR = "logicalConnector";
}
