using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The raffle and the wardrobe of an event.</summary>
public sealed class FairTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public FairTests()
    {
        LiveEvent.EnterFair(m_game);
        Chance.Seed(3);
    }

    static EnchantmentManager wardrobe => EnchantmentManager.instance;

    static GachaBoxConfig trunk => GachaBoxManager.instance.GetGachaBoxConfig(0)!;

    public void Dispose() => m_game.Dispose();

    /// <summary>Rarity and level; what the next level costs by the fair's recipes.</summary>
    [Theory]
    [InlineData("lemonade", 1, "2 Event")]
    [InlineData("lemonade", 4, "16 Event")]
    [InlineData("pie_judge", 1, "3 Event")]
    [InlineData("pie_judge", 3, "19 Event")]
    [InlineData("magician", 5, "32 EventUncommon")]
    [InlineData("ringmaster", 99, "2147483647 EventRare")]
    public void Each_level_costs_more(string item, int level, string cost)
    {
        UserManager.instance.SetCounter(item + "_level", level, GameMode.UserEvent);
        wardrobe.EquipItem(trunk.GetBoxItemConfig(item) ?? trunk.completionItem!);
        var price = Assert.Single(wardrobe.CalculateCost()).parameters!;
        Assert.Equal(cost, $"{price["resourceAmount"]} {price["resourceType"]}");
    }

    [Fact]
    public void What_is_worn_counts_more_and_rises_only_when_it_is_paid()
    {
        m_game.Set("lemonade", 3); // +1% each
        m_game.Set("ticket_booth", 2);
        Assert.Equal((3, 2), (Stacks("lemonade"), Stacks("ticket_booth")));

        wardrobe.EquipItem(trunk.GetBoxItemConfig("lemonade")!);
        Assert.Equal((9, 2), (Stacks("lemonade"), Stacks("ticket_booth")));

        m_game.Set("Event", 1);
        Assert.False(wardrobe.LevelUpItem(wardrobe.CalculateCost()));
        m_game.Set("Event", 5);
        Assert.True(wardrobe.LevelUpItem(wardrobe.CalculateCost()));
        Assert.Equal((18, 2, "3"), (Stacks("lemonade"), wardrobe.GetLevelForEquippedItem(), m_game.Amount("Event").ToString()));

        wardrobe.EquipItem(trunk.GetBoxItemConfig("ticket_booth")!);
        Assert.Equal((6, 6), (Stacks("lemonade"), Stacks("ticket_booth")));

        // A retirement takes it off; the level stays sewn on.
        wardrobe.OnRetire!();
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.WaitUntil(GameManager.IsReady);
        Assert.Equal((null, 6, 2), (wardrobe.equipedItem, Stacks("lemonade"), Stacks("ticket_booth")));

        LiveEvent.Leave(m_game);
        Assert.False(wardrobe.IsEnabled());
    }

    /// <summary>In the campaign the games stand among the recipes of the workshop. Recipes alone make no raffle.</summary>
    [Theory]
    [InlineData("""{ "type": "Item", "parameters": { "name": "CampaignButton" } }""", false)]
    [InlineData("""{ "type": "ResourceGambling", "parameters": { "resourceType": "Premium", "amountOptions": 1, "probability_1": "1", "resourceAmount_1": "7" } }""", true)]
    public void The_campaign_may_have_a_raffle_too(string reward, bool isGame)
    {
        m_game.Configs["crafting"] = $$"""{ "recipes": [{ "name": "gamble_wheel", "costs": [], "rewards": [{{reward}}] }] }""";
        m_game.Kill();
        m_game.Start();
        LiveEvent.EnterFair(m_game);
        LiveEvent.Leave(m_game);
        var before = m_game.Amount("Premium");
        Assert.Equal(isGame, GamblingManager.instance.HasGames());
        Assert.True(GamblingManager.instance.CraftRecipe(GamblingManager.instance.craftingRecipeConfigsByName["gamble_wheel"], 2));
        Assert.Equal(before + (isGame ? 14 : 0), m_game.Amount("Premium"));
    }

    [Theory]
    [InlineData("blue_rosette", "liberal", true)]
    [InlineData("blue_rosette", "conservative", false)]
    [InlineData("beekeeper", "conservative", true)]
    public void Not_everything_suits_everybody(string item, string side, bool suits)
    {
        m_game.SetAlignment(side);
        GachaBoxManager.instance.GetGachaBox(trunk.name)!.pulledItems![item] = 1;
        GachaBoxInfoDialog.Open(trunk.name, item);
        m_game.Wait(1);
        var cell = m_game.FindAll(nameof(EnchantmentInfoGridItem)).Select(o => o.GetComponent<EnchantmentInfoGridItem>()!)
            .First(cell => cell.nameLabel.Value == LocalizationManager.instance.GetItemName(item));
        cell.EquipItem();
        Assert.Equal((suits, !suits), (wardrobe.equipedItem?.name == item, m_game.Dialogs[0] == nameof(AlertDialog)));
    }

    [Fact]
    public void The_button_leads_to_what_can_be_worn()
    {
        Run();
        var last = trunk.boxItems[^1].name;
        GachaBoxManager.instance.GetGachaBox(trunk.name)!.pulledItems![last] = 1;
        FeatureHUDButtonsPanel.instance.GetFeatureButton(typeof(EnchantmentButton))!.OnClick();
        m_game.Wait(2);
        m_game.Tap("equipButton"); // Only what one has can be put on, and it must be in view.
        Assert.Equal(last, wardrobe.equipedItem?.name);
    }

    /// <summary>Only what can't be worn there is shown alone, as the lemonade is.</summary>
    [Fact]
    public void A_costume_comes_out_of_the_trunk_on_whoever_runs()
    {
        Run();
        Assert.Equal(("", true), Reveal("lemonade"));
        foreach (var template in UserEventManager.instance.config!.templates)
        {
            LiveEvent.Leave(m_game);
            LiveEvent.Enter(m_game, template);
            Run();
            Assert.All(trunk.boxItems, item => Assert.Equal((item.name, false), Reveal(item.name)));
        }
    }

    /// <summary>The odds on the tile, best prize first, and what fifty thousand rolls give.</summary>
    [Fact]
    public void The_stall_rolls_by_the_odds_that_it_shows()
    {
        var recipe = GamblingManager.instance.craftingRecipeConfigsByName["gamble_duck_pond"];
        DialogManager.instance.StackDialog<GamblingDialog>()!.Populate();
        m_game.Wait(0.5);
        Assert.Equal(["5% TO WIN 40", "25% TO WIN 18", "70% TO WIN 5"], Enumerable.Range(0, 3).Select(i => m_game.Read($"GamblingGridItem[1]/probability{i}")));

        const int rolls = 50_000;
        m_game.Set("Event", 10 * rolls);
        Assert.True(GamblingManager.instance.CraftRecipe(recipe, rolls));
        Assert.Equal(10, double.Parse(m_game.Amount("Event").ToString()) / rolls, tolerance: 0.15); // 70% of 5, 25% of 18 and 5% of 40.
        Assert.False(GamblingManager.instance.CraftRecipe(recipe, int.MaxValue));
    }

    [Fact]
    public void A_press_rolls_once_and_what_is_won_flies_up()
    {
        Chance.Roll = () => 0.01f;
        m_game.Set("Event", 60);
        var listeners = ResourceManager.instance.eventResourceModifiedCallbacks.Count;
        DialogManager.instance.StackDialog<GamblingDialog>()!.Populate();
        m_game.Wait(0.5);
        m_game.Tap("GamblingDialog/x1"); // Prices for 5
        m_game.Wait(0.5);
        Assert.Equal("50", m_game.Read("GamblingGridItem[1]/CostGridItem/label"));
        m_game.Tap("GamblingGridItem[1]/craftButton");
        Assert.Equal("90", m_game.Amount("Event").ToString());
        Assert.Equal("+40", m_game.Read("TextFlyUp/textLabel"));
        Assert.Equal(listeners, ResourceManager.instance.eventResourceModifiedCallbacks.Count); // Later gains are somebody else's.
    }

    static void Run() => CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);

    /// <summary>What the figure on the card wears, or "" if there is none, and whether there is a picture.</summary>
    (string Skin, bool HasPicture) Reveal(string item)
    {
        GachaBoxRevealDialog.Show(trunk, new() { [item] = 1 }, boxCompleted: false);
        m_game.Wait(0.5);
        var card = Assert.Single(m_game.World.FindAll<PrizeCard>());
        var skins = card.figurePlace.GetComponentsInChildren<Figure>().Select(figure => figure.Skin);
        var seen = (string.Concat(skins), card.icon.Object.ActiveSelf);
        m_game.CloseDialogs();
        m_game.Wait(0.5);
        return seen;
    }

    /// <summary>How often the effects of an item count now.</summary>
    static int Stacks(string item) => ItemManager.instance.appliedEffects.GetValueOrDefault(item)?.Sum(effect => effect.count) ?? 0;
}
