namespace Quillfen;

/// <summary>Tells a player who hires one after the other, and could pay ten, that a tap can hire more.</summary>
public sealed class BuyAmountTutorial : NarratorTutorial
{
    const int MANY = 10;

    /// <summary>In so many lobbies the player can pay ten. With fewer, nearly all buttons would turn grey once a tap hires ten.</summary>
    const int LOBBIES = 3;

    /// <summary>Seconds since the last lesson. Few, as players who spend fast have so much money only for a moment.</summary>
    const float PAUSE = 5;

    public override Steps Initialize()
    {
        aim = () => isSpeaking ? new(PointsPanel.instance.buyAmountContainer, PointsPanel.instance.buyAmountContainer) { isShown = false, glows = false } : null;
        yield return StartStep(Poll(() => isFoundOut || IsTime()));
        if (isFoundOut)
            OnFinished(false);
        else
            yield return StartStep(base.Initialize());
    }

    static bool isFoundOut => ResourceManager.instance.buyIndex > 0;

    bool IsTime() => isQuiet && GameTime.RealNow > TutorialManager.instance.lastLessonAt + PAUSE && PrerequisiteHelper.CheckPrerequisites(config?.triggerPrereqs)
        && DialogGrid.instance.IsSelectedDialog(InvestmentsDialog.instance)
        && InvestmentsDialog.instance.investmentGridItemsByName.Keys.Count(lobby => InvestmentManager.instance.CanPurchaseInvestment(lobby, MANY)) >= LOBBIES;
}
