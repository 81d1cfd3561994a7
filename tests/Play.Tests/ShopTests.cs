using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>Shopping trips, tap by tap. All that the player pays and gets is told to analytics too: the ledger, which must agree with the purse.</summary>
[Collection("World")]
public sealed class ShopTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private int _ledger;

    public ShopTests() => AnalyticsHelper.OnEvent.Add(Note);

    private static int Gold => int.Parse(ResourceManager.instance.GetResourceAmount(ResourceType.PREMIUM).ToString());

    public void Dispose()
    {
        AnalyticsHelper.OnEvent.Remove(Note);
        _game.Dispose();
    }

    /// <summary>By banner, and first those on the wall. What brings gold says how much.</summary>
    [Fact]
    public void One_of_every_kind_can_be_bought_by_hand_for_the_price_on_its_button()
    {
        (string Banner, string Items)[] trip =
        [
            ("", "BackRoom SpellAllInvestmentBonusX1 RadioMarathon"),
            ("FeaturedGroupPanel", "WeeklyMonday SecondOpinion IAPBundle_FreeDailyGacha+15"),
            ("ConsumableGroupPanel", "AllInvestmentSpeed TimeWarp4h ButtonBag"),
            ("PoliticianGroupPanel", "PoliticianHandshake PoliticianDeal PoliticianPull1"),
            ("PermanentGroupPanel", "Desk ChiefOfStaff"),
            ("HardCurrencyGroupPanel", "pocket_money+5"),
        ];
        Enter();
        _game.Buy("investment_default_1");
        _game.SetAlignment("liberal");
        UserManager.instance.ModifySavedStat("candidate_elected", 5, GameMode.Default);
        _game.Give(ResourceType.PREMIUM, 1000);
        _game.Wait(2);
        BuyWatched("landslide_case", GoldIn("landslide_case"));
        BuyWatched("WelcomeWagon", 0); // For newcomers only.
        UserManager.instance.ModifySavedStat("retire", 1, GameMode.Default);
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false)); // As after a retirement: new posters are hung.
        _game.WaitUntil(GameManager.IsReady).ShowPage("shop");
        _game.Wait(2);
        foreach (var (banner, items) in trip)
        {
            if (banner != "")
                Open(banner);
            foreach (var (item, gain) in items.Split(' ').Select(entry => entry.Split('+')).Select(entry => (entry[0], int.Parse(entry.ElementAtOrDefault(1) ?? "0"))))
                BuyWatched(item, gain);
        }
        Assert.Equal(Gold, 1000 + _ledger);
        Assert.Empty(_game.Errors);

        _game.Set(ResourceType.POINTS, 12_500); // What the lobby earns until the next look doesn't count then.
        var kept = Goods();
        _game.Quit();
        Enter();
        Assert.Equal(kept, Goods());
    }

    [Fact]
    public void A_player_thinks_better_of_things()
    {
        Enter();
        Open("HardCurrencyGroupPanel");
        foreach (var (answer, gold) in new[] { ("failButton", 0), ("cancelButton", 0), ("storeBuyButton", GoldIn("war_chest")) })
        {
            Press("war_chest");
            Tap("StoreSheet/" + answer);
            Assert.Equal(gold, Gold);
            Assert.Equal(answer == "failButton", _game.Dialogs.Contains(nameof(FancyAlertDialog))); // A rehearsal gets its applause.
            _game.CloseDialogs();
            _game.Wait(0.5);
        }
        Press("war_chest"); // It rests.
        Assert.True(StoreSheet.instance == null);

        Open("PermanentGroupPanel");
        _game.Set(ResourceType.PREMIUM, 100);
        _ledger = 100;
        foreach (var (answer, gold) in new[] { ("cancelButton", 100), ("acceptButton", 100 - GoldFor("Desk")) })
        {
            Press("Desk");
            Tap("FancyConfirmDialog/" + answer);
            Assert.Equal((gold, answer == "acceptButton"), (Gold, ItemManager.instance.HasItem("Desk")));
        }
        Assert.Equal(Gold, _ledger);
        Assert.Empty(_game.Errors);
    }

    /// <summary>Killed in the middle: before the question is answered, and right after.</summary>
    [Fact]
    public void Who_is_killed_while_buying_has_the_gold_or_the_goods()
    {
        Enter();
        _game.Give(ResourceType.PREMIUM, 100);
        _game.Save();
        Open("HardCurrencyGroupPanel");
        Press("pocket_money");
        Die();
        Assert.Equal(100, Gold);
        Open("PermanentGroupPanel");
        Press("Desk");
        Die();
        Assert.Equal((100, false), (Gold, ItemManager.instance.HasItem("Desk")));

        Open("PermanentGroupPanel");
        Press("Desk");
        _game.Tap("FancyConfirmDialog/acceptButton");
        Die();
        Assert.Equal((100 - GoldFor("Desk"), true), (Gold, ItemManager.instance.HasItem("Desk")));
        Open("HardCurrencyGroupPanel");
        Press("pocket_money");
        _game.Tap("StoreSheet/storeBuyButton");
        Die();
        _game.Wait(3); // What was paid for arrives now at the latest.
        Assert.Equal(100 - GoldFor("Desk") + GoldIn("pocket_money"), Gold);
        Assert.Empty(_game.Errors);
    }

    /// <summary>Boxes until it is complete; then spare pieces are traded, one more is made in the workshop, and a retirement leaves everything in the wardrobe.</summary>
    [Fact]
    public void A_costume_is_won_worn_and_outlives_a_career()
    {
        Enter();
        _game.Buy("investment_default_1");
        _game.SetAlignment("conservative");
        UserManager.instance.ModifySavedStat("candidate_elected", 12, GameMode.Default);
        _game.Give(ResourceType.PREMIUM, 3000);
        _game.Give(ResourceType.CONTRACT, 100);
        _game.Wait(2);
        Open("NewGearGroupPanel");
        Buy("Tutorial_Box_Conservative");
        var (gear, boxes) = (GearSystemManager.instance, 0);
        var set = gear.config!.gearSets[0];
        for (; !gear.IsGearSetComplete(set, out _) || gear.GetExtraItemsAmountByRarity(GearRarity.common) < 5; boxes++)
            Buy("Closet_Premium");
        Assert.Equal((3000 - (GoldFor("Closet_Premium") * boxes), 2 + (10 * boxes)), (Gold, Pieces()));
        Assert.Equal(Gold, 3000 + _ledger);

        var bare = Income();
        set.items.ForEach(GearSystemManager.Events.EquipItem);
        _game.Wait(0.1);
        Assert.True(HelpsNow());

        var spares = gear.GetExtraItemsAmountByRarity(GearRarity.common);
        Buy("HandMeUp_uncommon");
        Assert.Equal((spares - 5, 2 + (10 * boxes) - 4), (gear.GetExtraItemsAmountByRarity(GearRarity.common), Pieces()));
        _game.Give("CampaignButton", 5);
        DialogHelper.Open<CraftingDialog>(dialog => dialog.Populate());
        _game.Wait(1);
        _game.Tap("CraftingGridItem[1]/craftButton");
        _game.Wait(1);
        Assert.Equal(("94", "0", 2 + (10 * boxes) - 3), ($"{_game.Amount("Contract")}", $"{_game.Amount("CampaignButton")}", Pieces()));
        _game.CloseDialogs();

        var owned = Pieces();
        Assert.True(RetirementManager.instance.Retire());
        _game.WaitUntil(GameManager.IsReady);
        Assert.Equal((owned, 0, false), (Pieces(), gear.Model!.equiped!.Count, HelpsNow()));
        _game.Kill();
        Enter();
        Assert.Equal((owned, false), (Pieces(), HelpsNow()));
        Assert.Empty(_game.Errors);

        static int Pieces() => GearSystemManager.instance.Model!.items!.Values.Sum();
        static BigInteger Income() =>
            ((InvestmentBonusStat)GameplayStatManager.instance.GetGameplayStat(StatConstants.PRE_INVESTMENT_BONUS + "investment_default_1")!).GetArbitraryStatValue(1000);
        bool HelpsNow() => Income() > bare * 130 / 100; // A career brings a little, too.
    }

    private static int GoldFor(string good)
    {
        var item = ShopManager.instance.GetShopItemConfigByName(good) ?? ShopManager.instance.gearConfig!.items.First(box => box.name == good);
        return int.Parse(item.resourceCost.ToString());
    }

    private static int GoldIn(string pack) => IAPManager.instance.GetBundleConfig(pack)!.rewards.Where(reward => reward.type == RewardType.Resource)
        .Sum(reward => int.Parse($"{reward.parameters!["resourceAmount"]}"));

    /// <summary>All that one can have, and as money what no lobby earns meanwhile.</summary>
    private static string Goods()
    {
        var user = UserManager.instance.GetUser(GameMode.None)!;
        var money = user.resources![ResourceType.POINTS] / 5000;
        var others = user.resources.Where(amount => amount.Key != ResourceType.POINTS).ToDictionary();
        return JsonUtil.Serialize(new object?[] { user.items, others, money, user.spells, user.gachaBoxes });
    }

    private void Enter()
    {
        _game.Start().Wait(1);
        _game.CloseDialogs();
        _game.ShowPage("shop");
    }

    private void Die()
    {
        _game.Kill();
        Enter();
    }

    private void Open(string banner)
    {
        var header = ShopDialog.instance.GetShopGroupGridItemByName(banner)!;
        if (!header.IsOpen())
            Tap(header.buttonEnter);
    }

    /// <summary>Presses its price and says yes to everything, until what was bought has been seen.</summary>
    private void Buy(string item)
    {
        Press(item);
        foreach (var yes in new[] { "StoreSheet/storeBuyButton", "FancyConfirmDialog/acceptButton", "FreePullDialog/claimButton" })
        {
            if (_game.Find(yes) is { IsActive: true })
                Tap(yes);
        }
        _game.Wait(3);
        _game.CloseDialogs();
        _game.Wait(0.5);
    }

    /// <param name="gain">Gold that it brings, for what costs none.</param>
    private void BuyWatched(string item, int gain)
    {
        var (gold, goods, price) = (Gold, Goods(), gain > 0 ? -gain : int.Parse(PriceOf(item).priceText.Words));
        Buy(item);
        Assert.True(gold - price == Gold, $"{item}: {gold} gold became {Gold}");
        Assert.True(goods != Goods(), item + " brought nothing");
    }

    private void Press(string item) => Tap(PriceOf(item));

    private PriceButton PriceOf(string item) => _game.World.FindAll<ShopGridItem>().Where(poster => poster.shopItemConfig.name == item).Select(poster => poster.buyButton)
        .Concat(_game.World.FindAll<ShopOfferGridItem>().Where(cell => cell.GetUniqueName() == item).Select(cell => cell.buttonBuy)).FirstOrDefault()
        ?? throw new InvalidOperationException(item + " isn't in the shop.");

    private void Tap(Component button)
    {
        for (var o = button.Object.Parent; o is not null; o = o.Parent)
            o.GetComponent<ScrollView>()?.Show(button.Object);
        _game.Wait(2);
        _game.Tap(new System.Numerics.Vector2(button.Object.StageRect.MidX, button.Object.StageRect.MidY));
        _game.Wait(0.7);
    }

    private void Tap(string name)
    {
        _game.Tap(name);
        _game.Wait(0.7);
    }

    private void Note(string table, Dictionary<string, object> values)
    {
        if (table == "economy_transactions" && values.TryGetValue("hard_currency_change", out var change))
            _ledger += int.Parse((string)change);
    }
}
