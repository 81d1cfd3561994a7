namespace Quillfen;

public sealed partial class IdleManager
{
    /// <summary>What lobbies and staffers bring in each second, as it is shown.</summary>
    public BigInteger incomePerSecond
    {
        get
        {
            var income = GameplayStatManager.instance.GetStafferBonus();
            foreach (var stat in GameplayStatManager.instance.gameplayStats.Values)
            {
                if (stat is InvestmentBonusStat investment)
                    income += investment.perSecStatValue;
            }
            return income;
        }
    }
}
