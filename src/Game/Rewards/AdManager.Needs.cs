namespace Quillfen;

public sealed partial class AdManager
{
    /// <summary>Sponsors have offers that pay in gold.</summary>
    public bool m_offerwallAvailable => false;

    public void DisplayOfferWall(ShopItemConfig? shopItem)
    {
    }
}
