using System.Globalization;

namespace Quillfen;

/// <summary>A pack of time warps in an event: with some in hand a tap uses one, without any it buys more, one purchase leading to the next.</summary>
public sealed class TimeWarpPackButton : Component
{
    /// <summary>The pack's own picture.</summary>
    public Image _buttonImg = null!;

    /// <summary>Counts what the player has.</summary>
    public SceneObject _circle = null!;
    public Text _amountLabel = null!;

    /// <summary>In the place of the count while there are none.</summary>
    public PriceButton _button = null!;

    TimeWarpPack _pack = new();
    ShopItemConfig? _shopItemConfig;

    int amount => UserManager.instance.GetTimeWarpPackModel(_pack, GameMode.UserEvent)?.amount ?? 0;

    int purchases
    {
        get => ShopManager.instance.GetShopItemPurchasedAmount(_shopItemConfig!, GameMode.None);
        set => ShopManager.instance.SetShopItemPurchasedAmount(_shopItemConfig!, value, GameMode.None);
    }

    public void Populate(TimeWarpPack pack)
    {
        _pack = pack;
        _shopItemConfig = ShopManager.instance.GetShopItemConfigByName(pack.name);
        Object.SetActive(_shopItemConfig != null);
        if (_shopItemConfig == null)
        {
            Log.Warning("Null ShopItemConfig for TimeWarpPack");
            return;
        }
        _buttonImg.Sprite = SpriteManager.instance.GetSprite(SpriteManager.instance.GetSpriteName(pack.name));
        RefreshPack();
    }

    public void RefreshPack()
    {
        var count = amount;
        if (count < 1)
            purchases = 0; // Used up: the next series may begin.
        _circle.SetActive(count > 0);
        _amountLabel.Value = count.ToString(CultureInfo.InvariantCulture);
        _button.Object.SetActive(count < 1);
        _button.price = Price.Of(_shopItemConfig!.resourceType ?? "", _shopItemConfig.GetCurrentResourceCost());
    }

    public void OnClick()
    {
        if (_shopItemConfig == null)
            return;
        InvestmentSpeedBoostManager.instance.TimeWarpPackClicked();
        if (amount > 0)
            TryToUseWarpPack();
        else
            TryPurchasePack();
    }

    public void TryToUseWarpPack()
    {
        var (texts, points) = (LocalizationManager.instance, IdleManager.instance.CalculateTimeWarpPoints(_pack.period));
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetPrefixedText("UseTimeWarpFromPack", LocalizationPrefix.CONFIRM_MESSAGE, new()
            {
                ["timeWarpPack"] = texts.GetText("TimeWarpPack_" + _shopItemConfig!.name),
                ["points"] = BigIntegerUtil.Abbreviate(points),
                ["moment"] = TimeWarpMoment.Describe(),
            }),
            acceptButtonBackgroundSprite = SpriteManager.instance.GetResourcePurchaseShopButtonSprite(_shopItemConfig.resourceType ?? ""),
            acceptButtonCallback = () => InvestmentSpeedBoostManager.instance.ExecuteTimeWarp(_pack, OnUsed),
        }, ZararOdaState.Neutral_Idle);
    }

    /// <summary>Offers one more as long as the series lasts.</summary>
    public void TryPurchasePack()
    {
        var before = purchases;
        if (before >= _pack.maxPurchaseAmount)
        {
            DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Hatsoff,
                LocalizationManager.instance.GetPrefixedText("TimeWarpPackEndPurchase", LocalizationPrefix.ALERT_MESSAGE), null);
            return;
        }
        ShopManager.instance.PurchaseShopItem(_shopItemConfig, "EventTimeWarpPack", (item, success) =>
        {
            RefreshPack();
            if (purchases > before) // A purchase that brought no packs would ask for ever.
                TryPurchasePack();
        });
    }

    void OnUsed(bool success)
    {
        if (success)
        {
            UserManager.instance.RemoveTimeWarp(_pack, 1, GameMode.None);
            AnalyticsHelper.TrackEvent(new EconomyAnalyticsEvent
            {
                type = "UsedEventTimeWarpPack",
                summary = _pack.period.ToString(CultureInfo.InvariantCulture),
                context = "EventTimeWarpPackButtonPressInvestmentPanel",
            });
        }
        else
        {
            Log.Error("Fail to apply TimeWarpPack");
        }
        RefreshPack();
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate: false);
    }
}
