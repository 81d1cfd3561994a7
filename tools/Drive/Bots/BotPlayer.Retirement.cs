using Quillfen;

namespace Bandwagon.Drive;

/// <summary>When somebody has had enough of a campaign.</summary>
public sealed partial class BotPlayer
{
    /// <summary>Seconds of play, a visit and a bit of the next one: if that and the absence in it bring less than as much again, the campaign has stalled.</summary>
    private const int Patience = 600;

    private const double Progress = 2;

    private double _bestBank;
    private double _bestSince;

    /// <summary>Nobody leaves a campaign that still gets on, nor for less than as many followers again.</summary>
    public void RetireWhenWorth()
    {
        var retirement = RetirementManager.instance;
        retirement.ComputeBankedPrestige(); // The bank is counted now and then only.
        var bank = BigIntegerUtil.SlowConvertToDouble(retirement.GetPrestigeInBank());
        if (bank < _bestBank || bank > _bestBank * Progress)
            (_bestBank, _bestSince) = (bank, Played);
        var followers = ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE);
        var isWorth = followers == 0 ? retirement.ShowRetireRedDot() : retirement.GetPrestigeInBank() >= followers;
        if (isWorth && Played - _bestSince >= Patience)
            Retire();
    }

    /// <summary>For who does as the game says.</summary>
    public void RetireAtDot()
    {
        RetirementManager.instance.ComputeBankedPrestige();
        if (RetirementManager.instance.ShowRetireRedDot())
            Retire();
    }

    private void Retire()
    {
        new BotActionRetire().Execute();
        (_bestBank, _bestSince) = (0, Played);
    }
}
