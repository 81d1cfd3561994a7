/*
 * Gives tutorials their identifying strings as compile-time constants. UserEventTutorial compares
 * its own name with one of them by plain string equality, so spelling and case count. Because
 * profiles remember the values, changing a string would stop saved progress from matching, while
 * renaming just the constant leaves that progress intact.
 */
namespace Quillfen;

/// <summary>The tutorials by the names under which features start them and profiles remember them.</summary>
public static class TutorialName
{
    public const string FTUE = "ftue_basic";
    public const string BUY_AMOUNT = "ftue_buy_amount";
    public const string ADS = "ftue_ads";
    public const string UPGRADES = "ftue_upgrades";
    public const string SHOP = "ftue_shop";
    /// <summary>
    /// The capitals belong to the value: C# string equality would not match "ftue_freedailyitem".
    /// </summary>
    public const string FREE_DAILY_ITEM = "ftue_freeDailyItem";
    public const string SPELLS = "ftue_spells";
    public const string INVESTMENT_SPEED_BOOST = "ftue_investment_speed_boost";
    /// <summary>
    /// The constant says UPDATE but its value says upgrade; comparisons go by the value.
    /// </summary>
    public const string POLITICIAN_UPDATE = "ftue_politician_upgrade";
    public const string POLITICIAN_SELECTION_PANEL = "ftue_politician_selection_panel";
    public const string POLITICIAN_SELECTION_PANEL_CLOSE = "ftue_politician_selection_panel_close";
    public const string POLITICIAN_SYSTEM_ACTIVE = "ftue_politician_system_active";
    public const string POLITICIAN_SYSTEM_ACTIVE_BY_CLAIM = "ftue_politician_system_active_by_claim";
    public const string GEAR = "ftue_gear";
    public const string GEARSHOP = "ftue_gearShop";
    public const string ELECTIONS = "ftue_elections";
    public const string PRESIDENT = "ftue_president";
    public const string ENDORSEMENTS = "ftue_endorsements";
    public const string CONTRACTS = "ftue_contracts";
    public const string EPIC_BADGES = "ftue_epic_badges";
    public const string SECRET_UPGRADES = "ftue_secret_upgrades";
    public const string GACHA_BOX = "ftue_gacha_box";
    public const string BANK_ACCOUNT = "ftue_bank_account_new";
    public const string RETIREMENT = "ftue_retirement";
    public const string ASCENSION = "ftue_ascension";
    public const string MARRAVISTA = "ftue_marravista";
    public const string EVENT = "ftue_userevent_active";
    /// <summary>
    /// UserEventTutorial tests for this value to build its text key from the event template and the
    /// candidate's alignment, as ftue_event_intro_{template}_{alignment}. Any other name it runs
    /// under gets ftue_event_complete_{template}.
    /// </summary>
    public const string USER_EVENT_INTRO = "ftue_user_event_intro";
    public const string USER_EVENT_RETURN = "ftue_user_event_return";
    public const string USER_EVENT_COMPLETE = "ftue_user_event_complete";
    public const string EVENT_TIME_WARP_PACKS = "ftue_timeWarpPacks";
    public const string EVENT_LEADERBOARDS = "ftue_eventLeaderboard";
    public const string EVENT_PROGRESSION_LEADERBOARD = "ftue_event_progression_leaderboard";
}
