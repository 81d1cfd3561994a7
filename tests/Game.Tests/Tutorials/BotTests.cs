using System.Text;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The automated player: how it plays a profile, and what it thinks is worth buying.</summary>
public sealed class BotTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    public BotTests()
    {
        m_game.Configs["investments"] = """
            {
              "investmentCostMultiplier": 1.5, "maxInvestmentAmount": 100,
              "investments": [
                { "name": "investment_default_1", "alignment": "neutral", "bonus": "5", "cost": "100", "time": 1 },
                { "name": "investment_default_2", "alignment": "neutral", "bonus": "100", "cost": "900", "time": 1 }
              ]
            }
            """;
        m_game.Configs["upgrades"] = """{ "upgrades": ["shelf"] }""";
        m_game.Configs["shelf"] = """[{ "name": "megaphone", "cost": { "Points": "600" }, "effectType": "AddStaffers", "effectOptions": { "amount": 1 } }]""";
        m_game.Start();
    }

    public void Dispose()
    {
        MrBotController.instance.StopMrBot();
        AssetFiles.Bundles = [];
        m_game.Dispose();
    }

    /// <summary>Two units cost 250 and the third 225 more.</summary>
    [Theory]
    [InlineData("1000", "megaphone x1, investment_default_1 x2")]
    [InlineData("599", "investment_default_1 x3")]
    [InlineData("1500", "megaphone x1, investment_default_2 x1")]
    [InlineData("99", "")]
    public void All_money_goes_to_upgrades_and_then_to_the_last_lobby_that_it_reaches(string points, string bought)
    {
        m_game.Set("Points", points);
        Assert.Equal(bought, string.Join(", ", GetBotBuyMax.GetBuyList().Select(option => $"{option.name} x{option.amount}")));
    }

    [Theory]
    [InlineData(0, 5, true)]
    [InlineData(0, 4, false)]
    [InlineData(92, 0.4, false)]
    [InlineData(100, 0, true)]
    public void It_waits_twenty_seconds_for_a_lobby(double money, double income, bool canAfford) =>
        Assert.Equal(canAfford, GetBotPurchaseOptions.CanAffordInvestment(income, money, InvestmentManager.instance.GetInvestmentConfig("investment_default_1")!));

    [Fact]
    public void The_best_purchase_is_an_upgrade_or_else_the_lobby_that_earns_most_for_its_price()
    {
        Assert.Equal("", GetBotPurchaseOptions.GetBestPurchase().name);
        m_game.Set("Points", "950");
        Assert.Equal("megaphone", GetBotPurchaseOptions.GetBestPurchase().name);
        UpgradeManager.instance.PurchaseUpgrade("megaphone");
        Assert.Equal("investment_default_1", GetBotPurchaseOptions.GetBestPurchase().name);
        m_game.Set("Points", "900");
        Assert.Equal("investment_default_2", GetBotPurchaseOptions.GetBestPurchase().name);
    }

    [Fact]
    public void States_come_in_their_order_and_those_of_a_trigger_first()
    {
        var gold = new List<string>();
        Play("""
            {
              "main": { "loopsToRun": 2, "states": [{ "runState": "a", "loopAmount": 3 }, { "runState": "b", "loopAmount": 1 }, { "runState": "c", "loopAmount": 0 }] },
              "triggers": { "onBotStart": [{ "runState": "c", "loopAmount": 2 }] },
              "stateDescriptions": {
                "a": { "actions": [{ "name": "modify_resource", "resourceType": "Premium", "bigIntValue": "1" }, { "name": "dance" }] },
                "b": { "actions": [{ "name": "modify_resource", "resourceType": "Premium", "bigIntValue": "10" }] },
                "c": { "actions": [{ "name": "modify_resource", "resourceType": "Premium", "bigIntValue": "100" }, { "name": "timewarp", "time": 3600 }] }
              }
            }
            """);
        var ended = false;
        EventCallback end = () => ended = true;
        EventBus.instance.AddListener(BotEventKeys.BOT_COMPLETE, end);
        for (var frame = 0; frame < 100 && !ended; frame++)
        {
            gold.Add(m_game.Amount("Premium").ToString());
            m_game.RunFrame();
        }
        EventBus.instance.RemoveListener(BotEventKeys.BOT_COMPLETE, end);

        // The run ends with the first state of the third round.
        Assert.Equal(["100", "200", "201", "202", "203", "213", "214", "215", "216", "226"], gold);
        Assert.Equal("227", m_game.Amount("Premium").ToString());
        Assert.Equal((false, false), (MrBotController.instance.IsRunning(), BotController.instance!.IsRunning()));
        Assert.Contains(m_game.LogEntries, entry => entry.Message == "Time advanced 2 hours");
        Assert.Contains(m_game.Errors, error => error.StartsWith("NO ACTION MAPPING for dance"));
    }

    /// <summary>Whoever sends it out again means a new run: two at once would hear everything twice.</summary>
    [Fact]
    public void There_is_one_automated_player_at_a_time()
    {
        const string Endless = """
            {
              "main": { "loopsToRun": 1000000, "states": [{ "runState": "a", "loopAmount": 1 }] },
              "triggers": { "onPostElection": [{ "runState": "b", "loopAmount": 1 }] },
              "stateDescriptions": { "a": {}, "b": { "actions": [{ "name": "modify_resource", "resourceType": "Premium", "bigIntValue": "1" }] } }
            }
            """;
        Play(Endless);
        m_game.RunFrame();
        Play(Endless);
        EventBus.instance.DispatchEvent("PostElectionComplete");
        for (var frame = 0; frame < 5; frame++)
            m_game.RunFrame();
        Assert.Equal("1", m_game.Amount("Premium").ToString());
        Assert.Single(World.Current.Roots, root => root.Name == nameof(MrBot));
        MrBotController.instance.StopMrBot();
        Assert.False(BotController.instance!.IsRunning());
    }

    [Theory]
    [InlineData("{", "can't be read")]
    [InlineData("""{ "main": { "states": [{ "runState": "nap", "loopAmount": 1 }] } }""", "doesn't describe nap")]
    [InlineData("""{ "main": { "states": [{ "runState": "nap", "loopAmount": 1 }] }, "stateDescriptions": { "nap": null } }""", "doesn't describe nap")]
    public void A_bad_profile_ends_the_run_and_not_the_game(string profile, string reason)
    {
        Play(profile);
        Assert.Contains(m_game.Errors, error => error.Contains(reason));
        Assert.False(MrBotController.instance.IsRunning());
        m_game.Wait(1);
    }

    static void Play(string profile)
    {
        AssetFiles.Bundles = [AssetBundle.Open(new MemoryStream(AssetBundle.Pack([new("mrBot/botprofile.test.json", Encoding.UTF8.GetBytes(profile))])))!];
        MrBotController.instance.StartMrBot(new() { profileName = "test" });
    }
}
