/*
 * Lists the sponsors' offers and lets the player take them, while LocalAds keeps the account. Show
 * stores the LocalAds and the callback, then fills the list. A click in a cell goes through
 * AdWallOffer.OnWatchClick to Take, and when that has ended the list is filled again.
 */
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>The sponsors' offers: several films in a row for gold, each once a day.</summary>
public sealed class AdWall : Component
{
    LocalAds m_ads = null!;
    Action? m_closed;

    /// <summary>Equal to null while it is closed.</summary>
    public static AdWall instance { get; private set; } = null!;

    public CellList offers = null!;

    public void Show(LocalAds ads, Action closed)
    {
        (m_ads, m_closed) = (ads, closed);
        Refresh();
    }

    public void Take(AdOffer offer) => m_ads.Take(offer, _ =>
    {
        // The wall may have been closed before the answer comes, and a destroyed component equals
        // null.
        if (this != null)
            Refresh();
    });

    public void OnCloseClick()
    {
        // Emptied before Destroy, because OnDestroy comes back here; the second pass finds null,
        // so the opener hears only once.
        var closed = m_closed;
        m_closed = null;
        Object.Destroy();
        closed?.Invoke();
    }

    protected override void OnCreate() => instance = this;

    /// <summary>
    /// A wall that is destroyed without a click still tells its opener.
    /// </summary>
    protected override void OnDestroy() => OnCloseClick();

    /// <summary>
    /// The cells hold what WithPromo returns, so Take and CanTake get that offer and not the entry
    /// of m_ads.Offers itself.
    /// </summary>
    void Refresh() => offers.Fill(m_ads.Offers.Select(AdManager.instance.WithPromo), (AdWallOffer cell, AdOffer offer) => cell.Populate(this, offer, m_ads.CanTake(offer)));
}

public sealed class AdWallOffer : Component
{
    AdWall m_wall = null!;
    AdOffer m_offer = null!;

    public Image icon = null!;
    public Text nameText = null!;
    public Text lengthText = null!;
    public PriceButton watchButton = null!;

    public void Populate(AdWall wall, AdOffer offer, bool canTake)
    {
        (m_wall, m_offer) = (wall, offer);
        var texts = LocalizationManager.instance;
        icon.Sprite = "sponsor_offer_" + offer.Name;
        nameText.Value = texts.GetText("sponsor_offer_" + offer.Name);
        lengthText.Value = texts.GetText(canTake ? "sponsor_offer_length" : "sponsor_offer_tomorrow", new() { ["films"] = $"{offer.Films}" });
        watchButton.price = canTake ? Price.Video(texts.GetText("sponsor_offer_gold", new() { ["gold"] = $"{offer.Credits}" })) : Price.soldOut;
    }

    public void OnWatchClick() => m_wall.Take(m_offer);
}
