using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Upgrades and their page, with a small catalogue.</summary>
public sealed class UpgradeTests : IDisposable
{
    const string First = "investment_default_1";

    const string Shelf = """
        [
          { "name": "megaphone", "cost": { "Points": "100" }, "effectType": "MultiplyInvestmentBonus", "effectOptions": { "investment": "investment_default_1", "percent": 100 } },
          { "name": "Zeppelin", "cost": { "Points": "10" }, "effectType": "MultiplyGameplayStat", "effectOptions": { "stat": "click_bonus", "percent": 200 } },
          { "name": "anvil", "cost": { "Points": "10" }, "permanent": true, "effectType": "MultiplyGameplayStat", "effectOptions": { "stat": "click_bonus", "percent": 100 } },
          { "name": "statue", "cost": { "Points": "0", "Premium": "5" }, "effectType": "AddStaffers", "effectOptions": { "amount": 1 } },
          { "name": "bell", "cost": { "Points": "50" }, "prereqs": [{ "type": "investmentAmount", "investment": "investment_default_1", "int": 30 }],
            "effectType": "AddStaffers", "effectOptions": { "amount": 1 } },
          { "name": "idea", "cost": { "Points": "1" } },
          { "name": "gavel", "cost": { "Premium": "2", "Points": "60" }, "prereqs": [{ "type": "candidateLevel", "int": 1 }],
            "effectType": "AddStaffers", "effectOptions": { "amount": 1 } }
        ]
        """;

    readonly HeadlessGame m_game = new();

    public UpgradeTests()
    {
        m_game.Configs["upgrades"] = """{ "buyAllUnlockLevel": 0, "postAscensionCostMultiplier": "5", "upgrades": ["shelf", "back_room"] }""";
        m_game.Configs["shelf"] = Shelf;
        m_game.Configs["back_room"] = """[{ "name": "megaphone", "cost": { "Points": "1" }, "effectType": "AddStaffers" }]""";
        m_game.Start();
        m_game.Set(First, 10);
        m_game.RunFrame();
    }

    static UpgradeManager Upgrades => UpgradeManager.instance;

    static UpgradesDialog Page => UpgradesDialog.instance;

    static BigInteger Income => InvestmentManager.instance.GetBonusStat(First)!.statValue;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void An_upgrade_is_paid_once_and_works_until_the_next_retirement()
    {
        var before = Income;
        m_game.Set("Points", 250);
        Assert.True(Upgrades.PurchaseUpgrade("megaphone"));
        Assert.True(Upgrades.PurchaseUpgrade("anvil"));
        Assert.False(Upgrades.PurchaseUpgrade("megaphone"));
        Assert.Equal((before * 2, new BigInteger("140")), (Income, m_game.Amount("Points")));
        Assert.Equal(2, UserManager.instance.GetSavedStatAllValue("upgrades_purchased", GameMode.Default));

        m_game.Save();
        m_game.Kill().Start();
        Assert.Equal(before * 2, Income);

        var taps = GameplayStatManager.instance.GetClickBonus();
        foreach (var upgrade in Upgrades.GetUpgrades()!.Keys.Where(name => !Upgrades.IsPermanent(name)).ToArray())
            Upgrades.GetUpgrades()!.Remove(upgrade);
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.WaitUntil(GameManager.IsReady);
        Assert.Equal((before, taps), (Income, GameplayStatManager.instance.GetClickBonus()));
        m_game.ShowPage("Upgrades");
        Assert.True(Page.IsUpgradeGridItem("megaphone"));
        Assert.False(Page.IsUpgradeGridItem("anvil"));
    }

    [Theory]
    [InlineData("megaphone", "99", "0", "not enough resources for megaphone.")]
    [InlineData("statue", "1000", "4", "not enough resources for statue.")]
    [InlineData("unicorn", "1000", "9", "upgrade config for unicorn is null.")]
    public void What_cannot_be_bought_takes_nothing(string upgrade, string points, string gold, string reason)
    {
        m_game.Set("Points", points);
        m_game.Set("Premium", gold);
        Assert.False(Upgrades.PurchaseUpgrade(upgrade));
        Assert.Contains(m_game.Errors, error => error.StartsWith(reason));
        Assert.Equal((new BigInteger(points), new BigInteger(gold), 0), (m_game.Amount("Points"), m_game.Amount("Premium"), Upgrades.GetCurrentUpgradesCount()));
    }

    [Fact]
    public void On_offer_is_what_has_an_effect_and_is_open_and_the_first_of_a_name_counts()
    {
        Assert.Equal(["megaphone", "Zeppelin", "anvil", "statue"], Upgrades.GetPurchasableUpgradeItemConfigs()!.Select(upgrade => upgrade.name));
        Assert.Contains(m_game.LogEntries, entry => entry.Message == "Duplicate upgrade megaphone");
        Assert.Equal((true, false), (Upgrades.HasUnpurchasedUpgradeWithCostType("Premium"), Upgrades.HasUnpurchasedUpgradeWithCostType("Event")));
        m_game.Set("Points", 1000);
        m_game.Set("Premium", 5);
        foreach (var upgrade in Upgrades.GetPurchasableUpgradeItemConfigs()!)
        {
            Assert.False(Upgrades.BoughtAllUpgrades());
            Upgrades.PurchaseUpgrade(upgrade.name);
        }
        Assert.True(Upgrades.BoughtAllUpgrades());
        m_game.Set(First, 30);
        Assert.False(Upgrades.BoughtAllUpgrades());
    }

    [Fact]
    public void What_an_ascension_gives_for_nothing_is_there_without_a_tap()
    {
        m_game.Configs["shelf"] = """
            [
              { "name": "ladder", "permanent": true, "prereqs": [{ "type": "ascensionLevel", "int": 1 }], "effectType": "AddStaffers", "effectOptions": { "amount": 7 } },
              { "name": "longer_ladder", "permanent": true, "prereqs": [{ "type": "ascensionLevel", "int": 2 }], "effectType": "AddStaffers", "effectOptions": { "amount": 70 } }
            ]
            """;
        m_game.Away(1);
        Assert.False(Upgrades.HasCompletedUpgrade("ladder"));
        var before = GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_STAFFERS);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        for (var visit = 0; visit < 2; visit++)
        {
            m_game.Away(1);
            Assert.Equal(["ladder"], Upgrades.GetUpgrades()!.Keys);
            Assert.DoesNotContain(Upgrades.GetPurchasableUpgradeItemConfigs()!, upgrade => upgrade.permanent);
            Assert.Equal(before + 7, GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_STAFFERS));
        }
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void After_an_ascension_all_prices_are_higher()
    {
        var upgrade = Upgrades.GetUpgradeItemConfig("megaphone")!;
        Assert.Equal(100, upgrade.adjustedCost!["Points"]);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        Upgrades.ResetAllUpgraesAdjustedCost();
        Assert.Equal(500, upgrade.adjustedCost!["Points"]);
    }

    [Fact]
    public void The_page_puts_first_what_can_be_paid_and_buys_it_all_at_once()
    {
        m_game.ShowPage("Upgrades");
        m_game.Set(First, 0);
        m_game.Set("Points", 99);
        m_game.Wait(2);
        Assert.Equal(["anvil", "Zeppelin", "statue", "megaphone"], Rows());
        m_game.Set("Points", 115);
        m_game.Set("Premium", 5);
        m_game.Wait(2);
        Assert.Equal(["statue", "anvil", "Zeppelin", "megaphone"], Rows());

        // Gold is only spent after a question, and the third of those for money would be one too many.
        m_game.Tap("buyAllUpgradesContainer");
        Assert.Equal(["statue", "megaphone"], Rows());
        m_game.Wait(1.1);
        Assert.Equal("buyAllUpgradesContainer is switched off.", m_game.WhyNotTap("buyAllUpgradesContainer"));
        Assert.False(Page.GetUpgradeGridItem("megaphone")!.buyButton.IsInteractable);
        Page.GetUpgradeGridItem("statue")!.buyButton.Click();
        m_game.Wait(1);
        m_game.Answer("5");
        Assert.Equal(["megaphone"], Rows());
        Assert.Equal((new BigInteger("95"), new BigInteger("0")), (m_game.Amount("Points"), m_game.Amount("Premium")));
    }

    /// <summary>The best gift of an ascension costs no dollars: the second one here costs gold instead.</summary>
    [Fact]
    public void All_that_is_free_comes_with_one_press()
    {
        m_game.Configs["shelf"] = """
            [
              { "name": "gift", "cost": { "Points": "0" }, "effectType": "AddStaffers" },
              { "name": "statue", "cost": { "Points": "0", "Premium": "5" }, "effectType": "AddStaffers" }
            ]
            """;
        m_game.Away(1).ShowPage("Upgrades");
        m_game.Set(First, 0);
        m_game.Set("Points", 0);
        m_game.Set("Premium", 5);
        m_game.Wait(2).Tap("buyAllUpgradesContainer");
        Assert.Equal(["statue", "megaphone"], Rows());
    }

    [Fact]
    public void An_empty_page_says_so_from_the_start()
    {
        m_game.Quit();
        m_game.Configs["shelf"] = m_game.Configs["back_room"] = "[]";
        m_game.Start().ShowPage("Upgrades");
        Assert.Empty(Rows());
        Assert.True(m_game.Find("upgradesGridLayout/emptyNote")!.IsActive);
    }

    [Fact]
    public void The_note_below_few_upgrades_gives_way_to_them()
    {
        m_game.ShowPage("Upgrades");
        m_game.Wait(1);
        Assert.True(Page.fewNote.IsActive);
        TutorialManager.instance.SetSkipAllFlag(false); // In the first steps the narrator stands there.
        Page.RefreshUpgrades();
        Assert.False(Page.fewNote.IsActive);
        TutorialManager.instance.SetSkipAllFlag(true);
        m_game.Give("Prestige", 1000); // They open the endorsements, which stand above the rows.
        m_game.Away(60).CloseDialogs();
        m_game.ShowPage("Upgrades");
        m_game.Wait(1);
        Assert.Equal((4, true, false), (Rows().Length, Page.endorsementsContainer.IsActive, Page.fewNote.IsActive));
    }

    /// <summary>The celebration of an election is cut short, so the level rises with the first frame of the next day. The new upgrade costs gold, too.</summary>
    [Fact]
    public void What_comes_on_offer_in_the_first_moment_is_on_the_page_and_among_all()
    {
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        m_game.Give("Points", CandidateManager.instance.electionGoal);
        m_game.RunFrame();
        CandidateManager.instance.DoElectCandidate();
        m_game.Save();
        m_game.Kill().Start().Wait(3);
        Assert.True(Page.IsUpgradeGridItem("gavel"));
        m_game.Set(First, 0);
        m_game.Set("Points", 80);
        m_game.Set("Premium", 3);
        m_game.Wait(1.1);
        Page.PurchaseAllAvailableUpgrades();
        Assert.Equal((new BigInteger("0"), new BigInteger("1")), (m_game.Amount("Points"), m_game.Amount("Premium")));
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void What_comes_on_offer_appears_and_what_is_bought_is_cheered_by_its_lobby()
    {
        m_game.Wait(2);
        m_game.Set(First, 30);
        m_game.Set("Points", 100);
        m_game.ShowPage("Upgrades");
        m_game.Wait(2);
        Assert.True(Page.IsUpgradeGridItem("bell"));

        m_game.Set("Points", 100);
        Page.GetUpgradeGridItem("megaphone")!.OnClick();
        Assert.False(Page.IsUpgradeGridItem("megaphone"));
        var row = InvestmentsDialog.instance.GetInvestmentGridItem(First)!;
        m_game.Wait(2);
        Assert.Equal("Rest", row.rankupAnimation.State);
        m_game.ShowPage("Investments");
        Assert.Equal("Rankup animation", row.rankupAnimation.State);
        Assert.Contains("megaphone", row.rankupDescriptionLabel.Value, StringComparison.OrdinalIgnoreCase);
    }

    static string[] Rows() => [.. Page.upgradesGridLayout.Content!.Children.Select(cell => cell.GetComponent<UpgradeGridItem>())
        .OfType<UpgradeGridItem>().Select(row => row.upgradeConfig.name)];
}
