/*
 * Shows a button with the icon and the time left while a promotion of the offer wall runs in the
 * chosen mode. A click only explains the bonus in a dialog; the wall opens when the player accepts
 * there.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>For a while the sponsors' offers pay more.</summary>
public sealed class OfferWallPromoButton : BaseFeatureButton
{
    /// <summary>The mode in which it may show.</summary>
    public GameMode gameMode = GameMode.Default;

    public override void Refresh()
    {
        // OfferWallButton hides on the same promotion, so the two don't show together.
        var isOn = AdManager.instance.IsOfferWallPromoActive() && gameMode == GameManager.instance.gameMode;
        Object.SetActive(isOn);
        if (!isOn)
            return;
        iconSprite = AdManager.instance.GetOfferWallIcon();
        var left = AdManager.instance.GetOfferWallPromoTimeLeft();
        // In the last second the label is empty rather than a zero.
        labelText = left < 1 ? "" : TimeUtil.FormatTime(left, 2, true);
    }

    public override void OnClick()
    {
        var texts = LocalizationManager.instance;
        DialogHelper.DisplayFancyConfirm(new()
        {
            messageText = texts.GetText("ConfirmMessage_OfferWallPromo",
                new() { ["bonus"] = AdManager.instance.GetOfferWallPromoBonus().ToString(CultureInfo.InvariantCulture) }),
            acceptButtonIconSprite = "white-gold",
            acceptButtonText = texts.GetText("ConfirmButton_OfferWallPromo"),
            acceptButtonCallback = () =>
            {
                // Looked up when the player accepts, not when the dialog opens. Without a shop
                // item of this type nothing opens.
                if (ShopManager.instance.GetShopItemConfigsByPurchaseType(ShopItemPurchaseType.OfferWall).FirstOrDefault() is { } wall)
                    AdManager.instance.DisplayOfferWall(wall);
            },
            cancelButtonText = texts.GetText("Close"),
            forceClose = true,
        }, ZararOdaState.CTA_Idle);
    }
}
