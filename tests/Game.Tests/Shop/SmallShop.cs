using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>A running game on a Monday at noon, with a catalogue of a few things whose prices can be worked out by hand.</summary>
public sealed class SmallShop : IDisposable
{
    static readonly Dictionary<string, string> s_configs = new()
    {
        ["resources"] = """{ "resources": [{ "type": "Points" }, { "type": "Prestige" }, { "type": "Premium" }, { "type": "Contract" }] }""",
        ["items"] = """{ "items": [{ "name": "mug", "limit": 2 }, { "name": "crumb" }, { "name": "hat", "limit": 1 }, { "name": "spoon" }] }""",
        ["shop"] = """
            {
              "shopGroupGridItems": [
                { "name": "ConsumableGroupPanel", "purchaseType": "ConsumableGroup" },
                { "name": "PermanentGroupPanel", "purchaseType": "PermanentGroup", "prereqs": [{ "type": "flag", "string": "no desks", "bool": false }] },
                { "name": "HardCurrencyGroupPanel", "purchaseType": "HardCurrencyGroup" }
              ],
              "consumableShopItems": [
                { "name": "crumb", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "10",
                  "rewards": [{ "type": "Item", "parameters": { "name": "crumb", "count": 3 } }] },
                { "name": "sample", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "0",
                  "rewards": [{ "type": "Item", "parameters": { "name": "crumb", "count": 1 } }] },
                { "name": "nothing", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "10", "rewards": [] },
                { "name": "cheaper", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "100", "discount": 0.9,
                  "rewards": [{ "type": "Item", "parameters": { "name": "crumb", "count": 1 } }] },
                { "name": "dearer", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "100000000000000000000", "discount": 1.05,
                  "rewards": [{ "type": "Item", "parameters": { "name": "crumb", "count": 1 } }] },
                { "name": "onSale", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "80",
                  "saleOverride": { "saleCost": "60", "prereqs": [{ "type": "flag", "string": "sale", "bool": true }] },
                  "rewards": [{ "type": "Item", "parameters": { "name": "crumb", "count": 1 } }] },
                { "name": "hourly", "type": "ShopTimedGridItem", "CountdownTimeForTimedItem": 3600, "purchaseType": "Resource", "resourceType": "Premium",
                  "resourceCost": "10", "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1 } }] },
                { "name": "monday", "type": "WeeklyTimedShopGridItem", "activeOnDayOfTheWeek": "Monday", "duration": 50000, "purchaseType": "Resource",
                  "resourceType": "Premium", "resourceCost": "10", "prereqs": [{ "type": "counter", "string": "monday_purchased", "int": 1, "bool": false }],
                  "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1 } }] },
                { "name": "rotating", "type": "ShopScalableGridItem", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "50",
                  "rewards": [
                    { "type": "Item", "parameters": { "name": "hat", "count": 1, "baseCost": "30" } },
                    { "type": "Item", "parameters": { "name": "spoon", "count": 1, "baseCost": "40" } }
                  ] },
                { "name": "fair", "type": "ShopFixedDateGridItem", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "10",
                  "prereqs": [{ "type": "start", "date": "2027-03-02T00:00:00Z" }, { "type": "end", "date": "2027-03-03T00:00:00Z" }],
                  "rewards": [{ "type": "Item", "parameters": { "name": "spoon", "count": 1 } }] },
                { "name": "gift", "type": "CooleableShopGridItem", "cooldownDuration": 7200, "purchaseType": "Free",
                  "rewards": [{ "type": "SurpriseBoxPull", "parameters": { "boxName": "parcel", "pullAmount": 1 } }] }
              ],
              "permanentShopItems": [
                { "name": "mug", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "20", "subGroupPointer": "Kitchen",
                  "rewards": [{ "type": "Item", "parameters": { "name": "mug", "count": 1 } }] },
                { "name": "hat", "purchaseType": "Resource", "resourceType": "Premium", "resourceCost": "30",
                  "rewards": [{ "type": "Item", "parameters": { "name": "hat", "count": 1 } }] }
              ],
              "hardCurrencyShopItems": [
                { "name": "gold", "type": "ShopTimedGridItem", "CountdownTimeForTimedItem": 3600, "purchaseType": "IAP", "iapBundleName": "gold" },
                { "name": "lost", "purchaseType": "IAP", "iapBundleName": "lost" }
              ]
            }
            """,
        ["iap"] = """
            {
              "bundles": [
                { "name": "gold", "androidProductId": "gold", "realMoneyValue": 499,
                  "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "20" } }] },
                { "name": "hats", "androidProductId": "hats", "realMoneyValue": 99, "rewards": [{ "type": "Item", "parameters": { "name": "hat", "count": 1 } }] }
              ]
            }
            """,
        ["spells"] = """
            [
              { "name": "party", "type": "Purchasable", "group": "fun", "duration": 60, "maxStacks": 5 },
              { "name": "picnic", "type": "Purchasable", "group": "fun", "duration": 60, "maxStacks": 5 }
            ]
            """,
    };

    readonly (string name, string text)[] m_more;

    /// <summary>With other configs in the place of those above, or beside them.</summary>
    public SmallShop(params (string name, string text)[] more)
    {
        m_more = more;
        Start();
    }

    public HeadlessGame game { get; } = new();

    public static ShopManager shop => ShopManager.instance;

    public UserManager users => UserManager.instance;

    public ShopItemConfig this[string item] => shop.GetShopItemConfigByName(item)!;

    /// <summary>"gold, hats and crumbs": what can be bought and what pays for it.</summary>
    public string Purse => string.Join(' ', new[] { "Premium", "Contract" }.Select(resource => ResourceManager.instance.GetResourceAmount(resource).ToString())
        .Concat(new[] { "crumb", "mug", "hat", "spoon" }.Select(item => ItemManager.instance.GetItemCount(item).ToString())));

    public void Hold(int gold, int contracts = 0)
    {
        var resources = users.GetUser(GameMode.None)!.resources!;
        (resources[ResourceType.PREMIUM], resources[ResourceType.CONTRACT]) = (gold, contracts);
        game.RunFrame(0.01);
    }

    /// <summary>Kills the game and starts it anew.</summary>
    public void Restart()
    {
        game.Kill();
        Start();
    }

    /// <summary>Answers the question that is open. Answers whether there was one.</summary>
    public bool Answer(bool yes)
    {
        game.Wait(0.5);
        if (!DialogManager.instance.TryGetActiveDialog(out var dialog) || dialog is not ConfirmDialog question)
            return false;
        if (yes)
            question.OnAcceptButtonClick();
        else
            question.OnCancelButtonClick();
        game.Wait(0.5);
        return true;
    }

    public void Dispose() => game.Dispose();

    void Start()
    {
        foreach (var (name, text) in s_configs)
            game.Configs[name] = text;
        foreach (var (name, text) in m_more)
            game.Configs[name] = text;
        game.Start();
    }
}
