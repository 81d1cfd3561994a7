/*
 * Offers the player a bonus on top of an election's pay, bought with gold or earned by watching a
 * film. CelebrateElection calls PresentElectionAd, which checks the pauses, works out both bonuses
 * and opens a dialog whose buttons lead to the two ways of getting one. The film's bonus is added
 * here once the film succeeds, while the gold purchase is handed to ExtraMoney.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>What the narrator offers after an election: more of the money that it brought, for a film or for gold.</summary>
public sealed partial class CandidateDialog
{
    /// <summary>Seconds. Who wins one election after the other, visit by visit, is asked now and then, not each time.</summary>
    const int OFFER_PAUSE = 14400;

    /// <summary>Seconds after he has offered something for the absence.</summary>
    const float WELCOME_PAUSE = 600;

    /// <summary>
    /// Read and written under GameMode.None, so the pause doesn't depend on the mode being played.
    /// </summary>
    const string OFFERED_TIMER_KEY = "ElectionOffered";

    static CostConfig? goldCost => GameManager.GetConfig()?.levelupConfig.goldAmountCost;

    static void Track(string result) => AnalyticsHelper.TrackNavActionEvent("elected", "sam popup", "", result, null);

    /// <summary>
    /// The amounts on the buttons include pay, but accepting adds the bonus alone.
    /// </summary>
    void PresentElectionAd(BigInteger pay)
    {
        // Requiring both divisors above zero also guards the divisions below. A timer of 0 means
        // no offer was noted yet, so no pause applies.
        if (AdManager.instance.config is not { electionAdDivisor: > 0, electionGoldDivisor: > 0 } ads || GameTime.RealNow - IdleManager.instance.offeredAt < WELCOME_PAUSE
            || UserManager.instance.GetTimer(OFFERED_TIMER_KEY, 0, GameMode.None) is > 0 and var last && TimeHelper.GetTimeElapsedSinceEvent(last) < OFFER_PAUSE)
            return;
        // Noted before the dialog opens, so an offer that is closed or whose film fails starts the
        // pause too.
        UserManager.instance.SetTimer(OFFERED_TIMER_KEY, TimeManager.instance.serverTime, GameMode.None);
        // Whole division: a divisor of 3 gives 33 percent.
        var (adPercent, goldPercent) = (100 / ads.electionAdDivisor, 100 / ads.electionGoldDivisor);
        // With a pay of 1000 and both divisors 3, the film brings 1000 / 3 = 333 and gold 10 * 33
        // = 330, which matches the percentage shown.
        var (adBonus, goldBonus) = (pay / ads.electionAdDivisor, pay / 100 * goldPercent);
        Track("show");
        DialogHelper.DisplayFancyWelcomeBack(new()
        {
            titleText = texts.GetText("ElectionAds_Title"),
            messageText = texts.GetText("ElectionAds_Present_With_Gold", new()
            {
                ["points"] = BigIntegerUtil.Abbreviate(pay),
                ["adPercent"] = adPercent.ToString(CultureInfo.InvariantCulture),
                ["goldPercent"] = goldPercent.ToString(CultureInfo.InvariantCulture),
            }),
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = CostHelper.LocalizeCostAmount(goldCost, 1) ?? "",
            buyWithGoldPointsAmount = "$" + BigIntegerUtil.Abbreviate(pay + goldBonus),
            goldButtonIsInteractable = ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, ExtraMoney.PriceOf(goldCost)),
            acceptButtonCallback = () => CandidateTriggerBuyMultiplierWithGoldFlow(goldBonus),
            cancelButtonIconSprite = "white-video",
            cancelButtonText = texts.GetText("watchAdConfirmationButton"),
            watchAdPointsAmount = "$" + BigIntegerUtil.Abbreviate(pay + pay / 100 * adPercent), // In whole percent; the film pays a little more, if anything.
            cancelButtonCallback = () => WatchElectionAd(adBonus),
            closeButtonCallback = () => Track("close"),
            forceClose = true,
            isInitialized = true,
        }, ZararOdaState.Aggressive_Fist);
    }

    void WatchElectionAd(BigInteger bonus)
    {
        Track("watch ad");
        // Without success nothing is paid, and the offer doesn't come back.
        AdManager.instance.PlayVideoAd(AdType.Election, success =>
        {
            if (success)
                AcceptAdPointsBoost(bonus);
        });
    }

    void AcceptAdPointsBoost(BigInteger bonus)
    {
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, bonus);
        FlyUp("+$" + BigIntegerUtil.Abbreviate(bonus), 0.2f, Vector2.Zero);
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText("ElectionAds_Confirm", new() { ["funds"] = BigIntegerUtil.Abbreviate(bonus) }), null);
    }

    static void CandidateTriggerBuyMultiplierWithGoldFlow(BigInteger bonus)
    {
        Track("pay gold");
        ExtraMoney.Sell(bonus, goldCost, "ElectionPremium_Confirm", "relog_after_hours_extra_money_gold", ZararOdaState.Neutral_Idle, null);
    }
}
