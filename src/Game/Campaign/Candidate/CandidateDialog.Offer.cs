using System.Globalization;

namespace Quillfen;

/// <summary>What the narrator offers after an election: more of the money that it brought, for a film or for gold.</summary>
public sealed partial class CandidateDialog
{
    const string ORIGIN = "elected";
    const string ELEMENT = "sam popup";

    /// <summary>What the last election paid, until the offer is taken or refused.</summary>
    BigInteger m_electionAdsBoostDelta;

    static CostConfig? goldCost => GameManager.GetConfig()?.levelupConfig.goldAmountCost;

    static BigInteger goldPrice => goldCost?.parameters.Amount("resourceAmount") ?? 0;

    static void Track(string result) => AnalyticsHelper.TrackNavActionEvent(ORIGIN, ELEMENT, "", result, null);

    void PresentElectionAd()
    {
        if (AdManager.instance.config is not { electionAdDivisor: > 0, electionGoldDivisor: > 0 } ads)
            return;
        var pay = m_electionAdsBoostDelta;
        var (adPercent, goldPercent) = (100 / ads.electionAdDivisor, 100 / ads.electionGoldDivisor);
        var canPay = ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, goldPrice);
        Track("show");
        DialogHelper.DisplayFancyWelcomeBack(new()
        {
            messageText = texts.GetText("ElectionAds_Present_With_Gold", new()
            {
                ["points"] = Abbreviate(pay),
                ["adPercent"] = adPercent.ToString(CultureInfo.InvariantCulture),
                ["goldPercent"] = goldPercent.ToString(CultureInfo.InvariantCulture),
            }),
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = CostHelper.LocalizeCostAmount(goldCost, 1) ?? "",
            buyWithGoldPointsAmount = "$" + Abbreviate(pay + pay / 100 * goldPercent),
            goldButtonIsInteractable = canPay,
            acceptButtonCallback = () =>
            {
                Track("pay gold");
                CandidateTriggerBuyMultiplierWithGoldFlow();
            },
            cancelButtonIconSprite = "white-video",
            cancelButtonText = texts.GetText("watchAdConfirmationButton"),
            watchAdPointsAmount = "$" + Abbreviate(pay + pay / 100 * adPercent),
            cancelButtonCallback = () =>
            {
                Track("watch ad");
                AdManager.instance.PlayVideoAd(AdType.Election, success =>
                {
                    if (success)
                        AcceptAdPointsBoost();
                });
            },
            closeButtonCallback = () =>
            {
                Track("close");
                m_electionAdsBoostDelta = 0;
            },
            forceClose = true,
            isInitialized = true,
        }, ZararOdaState.Aggressive_Fist);
    }

    void AcceptAdPointsBoost()
    {
        if (m_electionAdsBoostDelta.IsZero || AdManager.instance.config is not { electionAdDivisor: > 0 } ads)
            return;
        var bonus = m_electionAdsBoostDelta / ads.electionAdDivisor;
        m_electionAdsBoostDelta = 0;
        ResourceManager.instance.ModifyResource(ResourceType.POINTS, bonus);
        FlyUp("+$" + Abbreviate(bonus), 0.2f, Vector2.Zero);
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText("ElectionAds_Confirm", new() { ["funds"] = Abbreviate(bonus) }), null);
    }

    void CandidateTriggerBuyMultiplierWithGoldFlow()
    {
        if (AdManager.instance.config is not { electionGoldDivisor: > 0 } ads)
            return;
        var points = m_electionAdsBoostDelta / 100 * (100 / ads.electionGoldDivisor);
        var price = goldPrice;
        var words = new Dictionary<string, string> { ["points"] = Abbreviate(points) };
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText("ConfirmMessage_SpendGoldInMultiplyPoints", words),
            acceptButtonBackgroundSprite = "button-gold",
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = price.ToString(),
            acceptButtonCallback = () =>
            {
                if (TryBuyPoints(points, price))
                    DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, texts.GetText("ElectionPremium_Confirm", words), null);
            },
            cancelButtonCallback = () => m_electionAdsBoostDelta = 0,
        }, ZararOdaState.Neutral_Idle);
    }

    bool TryBuyPoints(BigInteger points, BigInteger price)
    {
        using var purchase = Transaction.TryBegin(nameof(TryBuyPoints));
        // The gold may have gone elsewhere since the question was asked.
        if (purchase == null || !ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, price))
            return false;
        m_electionAdsBoostDelta = 0;
        var payment = new EconomyAnalyticsEvent { type = "PayForIncreasedReward", summary = $"-{price} {ResourceType.PREMIUM}", context = "relog_after_hours_extra_money_gold" };
        purchase.Commit(() =>
        {
            ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, -price);
            ResourceManager.instance.ModifyResource(ResourceType.POINTS, points);
        });
        AnalyticsHelper.TrackEvent(payment);
        return true;
    }
}
