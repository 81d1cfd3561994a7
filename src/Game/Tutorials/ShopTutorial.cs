using System.Globalization;

namespace Quillfen;

/// <summary>
/// Leads whoever has won some offices into the shop, puts gold on the counter, and points at the first thing to buy with it. It only holds on to the player while
/// that can be bought.
/// </summary>
public sealed class ShopTutorial : ScriptedTutorial
{
    const int DEFAULT_LEVEL_REQUIRED = 1;
    const string GOLD_RECEIVED = "ftue_shop_GoldReceived";
    const string OFFER = "SpellAllInvestmentBonusX1";

    /// <summary>The gold is promised.</summary>
    bool m_isInvited;
    bool m_isBought;

    static ShopDialog shop => ShopDialog.instance;

    static ShopGridItem? offer => shop.carousel.gridItems.FirstOrDefault(poster => poster.shopItemConfig.name == OFFER);

    protected override Steps Play()
    {
        var level = GetLevelRequired();
        yield return Wait.Until(() => GameManager.instance.gameMode == GameMode.Default && CandidateManager.instance.GetCandidateLevel() >= level
            && shop.populated && isCalm);
        Track("wait level", 1);
        m_isInvited = true;
        if (CanBuy())
        {
            Narrate(null, [(ZararOdaState.Aggressive_Idle, texts.GetText("ftue_shop_open_0")), (ZararOdaState.Neutral_Idle, texts.GetText("ftue_shop_open_1"))]);
            NarrowScreen(shop: true);
            aim = AimAtTab;
        }
        yield return Wait.Until(() => IsInView(shop));
        GiveGold();
        Track("open shop", 2);
        ShopManager.PurchaseEvents.OnAttemptEnded.Add(OnPurchaseComplete);
        while (true)
        {
            // Whoever has spent the gold elsewhere is free to go, and hears of the offer another time.
            if (!CanBuy())
            {
                LetGo();
                yield return Wait.Until(() => IsInView(shop) && CanBuy() && isQuiet);
            }
            NarrowScreen(shop: true);
            Narrate(null, [(ZararOdaState.Aggressive_Idle, texts.GetText("ftue_shop_select_offer_0"))]);
            shop.CloseAllShopGroups([FreeDailyTutorial.SHOP_GROUP_NAME]);
            ToggleOtherOffers(false);
            aim = () => IsInView(shop) && offer is { } poster ? AimAt(poster) : AimAtTab();
            yield return Wait.Until(() => !CanBuy());
        }
    }

    protected override void OnDestroy()
    {
        if (m_isInvited && !isTearingDown)
        {
            GiveGold();
            LetGo();
        }
        base.OnDestroy();
    }

    int GetLevelRequired()
    {
        if (config?.extraInfo?.GetValueOrDefault("levelRequired") is { } level)
            return int.Parse(Convert.ToString(level, CultureInfo.InvariantCulture)!, CultureInfo.InvariantCulture);
        Log.Info("Shop tutorial need a field (levelRequired) in extraInfo. a default value (1) is loaded");
        return DEFAULT_LEVEL_REQUIRED;
    }

    /// <summary>With the gold that is still to come.</summary>
    bool CanBuy() => !m_isBought && offer is { } poster && poster.IsOnOffer()
        && ResourceManager.instance.GetResourceAmount(poster.costType)
            + (HasGold() ? 0 : RewardHelper.GetResourceRewardAmount(config?.rewards?.FirstOrDefault()) ?? 0) >= poster.costAmount;

    static bool HasGold() => UserManager.instance.GetFlag(GOLD_RECEIVED, GameMode.Default);

    void GiveGold()
    {
        if (HasGold() || config?.rewards?.FirstOrDefault() is not { } gold)
            return;
        var gain = new EconomyAnalyticsEvent { type = "FTUE", summary = RewardHelper.SummarizeReward(gold) ?? "", context = "FTUE" };
        RewardHelper.ApplyReward(gold, 1, 1, applyEffect: true, null);
        UserManager.instance.SetFlag(GOLD_RECEIVED, true, GameMode.Default);
        AnalyticsHelper.TrackEvent(gain);
    }

    TutorialAim AimAtTab() =>
        new(NavigationPanel.instance.shopNav.button, NavigationPanel.instance.Object, new(0, -24), fromAbove: true) { glows = false, isMirrored = true, leave = Leave };

    TutorialAim AimAt(ShopGridItem poster)
    {
        shop.carousel.OnItemClicked(); // Or the wall would turn on by itself.
        if (!shop.carousel.isScrolling && shop.carousel.gridItems.Where(item => item.IsOnOffer()).ElementAtOrDefault(shop.carousel.currPosition) != poster)
            shop.carousel.Show(poster.Object);
        return new(poster.buyButton.Object, poster.Object, new(44, 0)) { rotation = -85, leave = Leave };
    }

    /// <summary>On the wall, and on the shelves below it.</summary>
    static void ToggleOtherOffers(bool value)
    {
        Action<List<string>?> toggleBanners = value ? shop.EnableAllShopGroupItems : shop.DisableAllShopGroupItems;
        toggleBanners(null);
        if (FeaturedGroupPurchaseDialog.instance is var today && today != null)
        {
            Action<List<string>?> toggleOffers = value ? today.EnableAllShopItems : today.DisableAllShopItems;
            toggleOffers(null);
        }
        foreach (var poster in shop.carousel.gridItems.Where(poster => poster.shopItemConfig.name != OFFER))
            poster.buyButton.isShut = !value;
    }

    void LetGo()
    {
        aim = null;
        ToggleOtherOffers(true);
        WidenScreen();
    }

    void Leave() => OnFinished(false);

    void OnPurchaseComplete(ShopItemConfig item, bool success)
    {
        if (!success || item.name != OFFER)
            return;
        m_isBought = true;
        Track("end shop tutorial", 3, isFinal: true);
        Narrate(null, [(ZararOdaState.Neutral_Idle, texts.GetText("ftue_shop_offer_explaination_0"))]);
        OnFinished(false);
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: true);
    }
}
