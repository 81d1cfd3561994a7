/*
 * Buys from the contract shop the way a player does: from the shop item to the shelf, a tap on the
 * price, then the confirmation. The constructor sets the spells and the shelf before the game
 * starts, as they are read from the configs, and then hands out 8 favors. The test compares the
 * cells with the config and the purse with the price.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>A shelf with a hat for 5 favors, a spell of which nobody can have more, and something that isn't for sale.</summary>
public sealed class ContractShopTests : IDisposable
{
    readonly HeadlessGame m_game = new();
    readonly List<string> m_bought = [];

    public ContractShopTests()
    {
        // With maxStacks at 0, nobody has room for even one, so its cell shows as sold out
        // although the favors would be enough.
        m_game.Configs["spells"] = """[{ "name": "party", "type": "Purchasable", "duration": 60, "maxStacks": 0 }]""";
        m_game.Configs["contractshop"] = """
            {
              "panelDescriptionKey": "ContractShopDescription",
              "items": [
                { "name": "Desk", "purchaseType": "Resource", "resourceType": "Contract", "resourceCost": "5",
                  "rewards": [{ "type": "Item", "parameters": { "name": "Desk", "count": 1 } }] },
                { "name": "SpellAllInvestmentBonusX1", "purchaseType": "Resource", "resourceType": "Contract", "resourceCost": "5",
                  "rewards": [{ "type": "Spell", "parameters": { "name": "party", "count": 1 } }] },
                { "name": "CornerOffice", "prereqs": [{ "type": "disabled", "bool": true }] }
              ]
            }
            """;
        m_game.Start();
        m_game.Give(ResourceType.CONTRACT, 8);
        // Collects the names that the purchase event reports, to show that it is raised once and
        // for the right item.
        ContractGroupPurchaseGridItem.onContractItemBought.Add(m_bought.Add);
    }

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void The_shop_leads_to_the_shelf_and_favors_buy_what_is_on_it()
    {
        ShopManager.instance.PurchaseShopItem(ShopManager.instance.GetShopItemConfigByName("ContractShop"), "test", null);
        m_game.Wait(1);
        var cells = m_game.Dialog<ContractGroupPurchaseDialog>().gridItems.Cells<ContractGroupPurchaseGridItem>().ToList();
        // Three items are configured but two cells appear: the one with the disabled prerequisite
        // is left out, not shown as sold out.
        Assert.Equal(["5", "$price_sold_out"], cells.Select(cell => cell.buyButton.price.text));
        Assert.Equal([true, false], cells.Select(cell => cell.buyButton.price.isOffered));

        m_game.Tap("ContractGroupPurchaseGridItem[0]/buyButton");
        m_game.Wait(1);
        m_game.Answer("acceptButton");
        m_game.Wait(1);
        // 8 favors less the price of 5 leave 3, and the label on the open page must have followed.
        Assert.Equal((3, 1, "3"), (m_game.Amount(ResourceType.CONTRACT), m_game.Amount("Desk"), m_game.Read("resourceAmountLabel")));
        Assert.Equal(["Desk"], m_bought);
        Assert.Empty(m_game.Errors);
    }
}
