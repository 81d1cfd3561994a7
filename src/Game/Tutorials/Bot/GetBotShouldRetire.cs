namespace Quillfen;

public static class GetBotShouldRetire
{
    /// <summary>Whether the followers in the bank are worth it: so many the first time, and later as many as multiply what the player has.</summary>
    public static bool ShouldRetire(int firstRetire, float retireMulti)
    {
        RetirementManager.instance.ComputeBankedPrestige();
        var followers = BigIntegerUtil.SlowConvertToDouble(ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE));
        var bank = BigIntegerUtil.SlowConvertToDouble(RetirementManager.instance.prestigeInBank);
        return followers <= 0
            ? firstRetire >= 1 && bank >= firstRetire
            : retireMulti > 0 && followers + bank >= followers * retireMulti;
    }
}
