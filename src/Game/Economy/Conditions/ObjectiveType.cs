/*
 * Names the types that serve as keys of ObjectiveKind.All; a type without an entry there evaluates
 * to null and logs an error.
 */
namespace Quillfen;

/// <summary>The kinds of objective, as content writes them.</summary>
public static class ObjectiveType
{
    public const string COMPLEX = "complex";
    public const string PREREQ = "prereq";
    public const string STAT_VALUE = "statValue";
    public const string ALL_INVESTMENT_AMOUNT = "allInvestmentAmount";
    public const string TROPHIES_CLAIMED = "trophiesClaimed";
    public const string CURRENT_EVENT_MAX_LEVEL = "eventMaxLevel";
}
