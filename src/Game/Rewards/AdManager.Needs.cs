namespace Quillfen;

public sealed partial class AdManager
{
    /// <summary>Sponsors have offers that pay in gold.</summary>
    public bool m_offerwallAvailable => false;

    public void DisplayOfferWall(ShopItemConfig? shopItem)
    {
    }

    /// <summary>Raised with the kind of each film that was watched to its end.</summary>
    public static readonly Callbacks<AdType> OnAdViewSuccess = new();
}
