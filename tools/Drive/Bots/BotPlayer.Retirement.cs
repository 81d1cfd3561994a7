using Quillfen;

namespace Bandwagon.Drive;

/// <summary>When somebody has had enough of a campaign.</summary>
public sealed partial class BotPlayer
{
    /// <summary>Seconds after coming back in which the money of the absence is spent, and in which whoever never leaves waits for something better.</summary>
    private const int Spending = 120;
    private const int Patience = 900;

    /// <summary>So many times the followers are something better.</summary>
    private const double Progress = 2;

    /// <summary>Those who waited when the player left last.</summary>
    private double _bankBeforeAbsence;
    private double _backSince = double.PositiveInfinity;

    private double _bestBank;
    private double _bestSince;

    /// <summary>The campaign is left alone for a while.</summary>
    public void Leave() => (_bankBeforeAbsence, _backSince) = (CountBank(), Played);

    /// <summary>
    /// Who sees the first red dot presses it. Later nobody leaves a campaign that still gets on, nor for less than as many followers again: it has stalled when
    /// an absence and what it pays for no longer double those who wait.
    /// </summary>
    public void RetireWhenWorth()
    {
        var bank = CountBank();
        if (bank > _bestBank * Progress)
            (_bestBank, _bestSince) = (bank, Played);
        var followers = BigIntegerUtil.SlowConvertToDouble(ResourceManager.instance.GetResourceAmount(ResourceType.PRESTIGE));
        var hasStalled = (Played - _backSince >= Spending && bank < _bankBeforeAbsence * Progress) || Played - _bestSince >= Patience;
        if (followers == 0 ? RetirementManager.instance.ShowRetireRedDot() : hasStalled && bank >= followers)
            Retire();
    }

    /// <summary>For who does as the game says.</summary>
    public void RetireAtDot()
    {
        CountBank();
        if (RetirementManager.instance.ShowRetireRedDot())
            Retire();
    }

    private void Retire()
    {
        new BotActionRetire().Execute();
        (_bankBeforeAbsence, _backSince, _bestBank, _bestSince) = (0, double.PositiveInfinity, 0, Played);
    }

    /// <summary>The game does it now and then only.</summary>
    private static double CountBank()
    {
        RetirementManager.instance.ComputeBankedPrestige();
        return BigIntegerUtil.SlowConvertToDouble(RetirementManager.instance.GetPrestigeInBank());
    }
}
