namespace Quillfen;

/// <summary>The names of the stats that exist once for each investment, spell or resource.</summary>
public static class StatUtil
{
    public static string GetInvestmentBonusStatName(string investmentName) => StatConstants.PRE_INVESTMENT_BONUS + investmentName;

    public static string GetInvestmentCostStatName(string investmentName) => StatConstants.PRE_INVESTMENT_COST + investmentName;

    public static string GetInvestmentSpeedStatName(string investmentName) => StatConstants.PRE_INVESTMENT_SPEED + investmentName;

    public static string GetSpellCooldownStatName(string spellName) => StatConstants.PRE_SPELL_COOLDOWN + spellName;

    public static string GetSpellDurationStatName(string spellName) => StatConstants.PRE_SPELL_DURATION + spellName;

    public static string GetResourceGeneratorBonusStatName(string resourceType) => StatConstants.PRE_RESOURCE_GENERATOR_BONUS + resourceType;

    public static string GetResourceGeneratorIntervalStatName(string resourceType) => StatConstants.PRE_RESOURCE_GENERATOR_INTERVAL + resourceType;
}
