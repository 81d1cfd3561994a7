/*
 * Keeps the animators' parameter names as constants, so that callers share one spelling. The
 * compiler checks the constant's name but not its text, which has to match the animator's
 * parameter; UINotificationDot keeps its own name, "RedDotAlert", outside this list.
 */
namespace Quillfen;

/// <summary>What game code tells the animators of its screens, and figures to do.</summary>
public static class AnimatorParameterNames
{
    /// <summary>
    /// Constants are copied into the code that uses them, so another assembly needs rebuilding
    /// after a change.
    /// </summary>
    public const string PURCHASE = "Purchase";
    public const string IDLE = "Idle";
    public const string FIDGET = "Fidget";
    public const string MILESTONE = "Milestone";
    public const string QUANTITY = "Quantity";
    public const string PURCHASABLE = "Purchasable";
    public const string AD_ACTIVATED = "AdActivated";
    public const string NEUTRAL_HATOFF = "NeutralHatoff";
    public const string AGGRESSIVE_FIST = "AggressiveFist";
    public const string ACHIEVEMENT_UNLOCKED = "AchievementUnlocked";
    public const string RANK_UP = "RankUp";
    public const string BACKGROUND_CHANGE = "BackgroundChange";
    public const string SHOW_PER_SECOND = "ShowPerSecond";
    public const string INVESTMENT_SPEED_BOOST_ACTIVATED = "InvestmentSpeedBoostActivated";
    public const string CLICK = "Click";
    public const string ELECTED = "Elected";
    public const string COLLECTED = "Collected";
    public const string BLIP = "Blip";
}
