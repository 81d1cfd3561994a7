namespace Quillfen;

/// <summary>What the narrator offers after a long absence: more of the money that it brought, for a film or for gold.</summary>
public sealed partial class IdleManager
{
    /// <summary>It waits for an answer. Until then further absences are added to what it offers.</summary>
    FancyConfirmWelcomeBackDialog? m_offer;
    BigInteger offlineAdBonusPoints;
    BigInteger offlineGoldBonusPoints;

    static CostConfig? goldCost => GameManager.GetConfig()?.idleConfig.goldAmountCost;

    static BigInteger goldPrice => goldCost?.parameters.Amount("resourceAmount") ?? 0;

    static string Abbreviate(BigInteger amount) => BigIntegerUtil.Abbreviate(amount, 3, true);

    static void Track(string result) => AnalyticsHelper.TrackNavActionEvent("idle", "sam popup", "", result, null);

    static FancyAlertDialog? Confirm(string key, ZararOdaState pose, BigInteger points, Action? onClose) =>
        DialogHelper.DisplayFancyAlert(pose, LocalizationManager.instance.GetText(key, new() { ["points"] = Abbreviate(points) }), onClose);

    FancyConfirmWelcomeBackDialog? OfferMore()
    {
        Track("show");
        return DialogHelper.DisplayFancyWelcomeBack(MakeOffer(), ZararOdaState.Aggressive_Fist);
    }

    FancyConfirmWelcomeBackDialog.OptionsWithButtonDescription MakeOffer()
    {
        var (adPercent, goldPercent) = (AdManager.instance.GetWelcomeBackAddBonusPercent(), AdManager.instance.GetWelcomeBackGoldBonusPercent());
        offlineAdBonusPoints = m_welcomePoints * adPercent / 100;
        offlineGoldBonusPoints = m_welcomePoints * goldPercent / 100;
        var texts = LocalizationManager.instance;
        return new()
        {
            messageText = texts.GetText("welcome_back_with_ad_bonus_and_gold", new()
            {
                ["duration"] = TimeUtil.FormatTime(m_welcomeSeconds, 2, true),
                ["points"] = Abbreviate(m_welcomePoints),
                ["adPercent"] = Abbreviate(adPercent),
                ["goldPercent"] = Abbreviate(goldPercent),
            }),
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = CostHelper.LocalizeCostAmount(goldCost, 1) ?? "",
            acceptButtonCallback = PayGoldWelcomebackPopupCallback,
            buyWithGoldPointsAmount = "$" + Abbreviate(m_welcomePoints + offlineGoldBonusPoints),
            goldButtonIsInteractable = ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, goldPrice),
            cancelButtonIconSprite = "white-video",
            cancelButtonText = texts.GetText("watchAdConfirmationButton"),
            cancelButtonCallback = WatchAdWelcomebackPopupCallback,
            watchAdPointsAmount = "$" + Abbreviate(m_welcomePoints + offlineAdBonusPoints),
            closeButtonCallback = CloseWelcomebackPopupCallback,
            forceClose = true,
            isInitialized = true,
        };
    }

    void WatchAdWelcomebackPopupCallback()
    {
        Track("watch ad");
        AdManager.instance.PlayVideoAd(AdType.Welcome, success =>
        {
            if (success)
                ProcessOfflineAdBonus();
        });
    }

    void ProcessOfflineAdBonus()
    {
        var bonus = offlineAdBonusPoints;
        offlineAdBonusPoints = 0;
        if (bonus > 0 && ResourceManager.instance.ModifyResource(ResourceType.POINTS, bonus))
            Confirm("welcome_back_ad_bonus_applied", ZararOdaState.Aggressive_Idle, bonus, OnWelcomeClosed);
    }

    void PayGoldWelcomebackPopupCallback()
    {
        Track("pay gold");
        var (points, price) = (offlineGoldBonusPoints, goldPrice);
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = LocalizationManager.instance.GetText("ConfirmMessage_SpendGoldInMultiplyPoints", new() { ["points"] = Abbreviate(points) }),
            acceptButtonBackgroundSprite = "button-gold",
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = price.ToString(),
            acceptButtonCallback = () =>
            {
                if (TryBuyPoints(points, price))
                    Confirm("IdlePremium_Confirm", ZararOdaState.Neutral_Idle, points, null);
            },
            cancelButtonCallback = OnWelcomeClosed,
        }, ZararOdaState.Aggressive_Idle);
    }

    void CloseWelcomebackPopupCallback()
    {
        Track("close");
        OnWelcomeClosed();
    }

    static bool TryBuyPoints(BigInteger points, BigInteger price)
    {
        using var purchase = Transaction.TryBegin("WelcomeBack");
        // The gold may have gone elsewhere since the question was asked.
        if (purchase == null || !ResourceManager.instance.HasResourceAmount(ResourceType.PREMIUM, price))
            return false;
        var payment = new EconomyAnalyticsEvent { type = "PayForIncreasedReward", summary = $"-{price} {ResourceType.PREMIUM}", context = "level_up_extra_money_gold" };
        purchase.Commit(() =>
        {
            ResourceManager.instance.ModifyResource(ResourceType.PREMIUM, -price);
            ResourceManager.instance.ModifyResource(ResourceType.POINTS, points);
        });
        AnalyticsHelper.TrackEvent(payment);
        return true;
    }
}
