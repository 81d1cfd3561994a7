using System.Numerics;
using Bandwagon.Engine;
using SkiaSharp;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The page of the lobbies and its rows, in the running game.</summary>
public sealed class LobbyPageTests : IDisposable
{
    const string First = "investment_default_1";

    readonly HeadlessGame m_game = new HeadlessGame().Start();

    static InvestmentManager Lobbies => InvestmentManager.instance;

    static InvestmentsDialog Page => InvestmentsDialog.instance;

    static InvestmentGridItem Row => Page.GetInvestmentGridItem(First)!;

    public void Dispose() => m_game.Dispose();

    /// <summary>The first lobby has ranks at 25, 30, 40 and, after many more, at its maximum of 1000 units.</summary>
    [Theory]
    [InlineData(1, 0, "0", 1, false, "BUY x1")]
    [InlineData(10, 3, "1e9", 10, true, "BUY x10")]
    [InlineData(100, 950, "1e99", 50, true, "BUY x50")]
    [InlineData(100, 1000, "1e99", 0, false, "ALL YOURS")]
    [InlineData(ResourceManager.BUY_MAX, 0, "3", 1, false, "BUY x1")]
    [InlineData(ResourceManager.BUY_MAX, 0, "17", 3, true, "BUY x3")]
    [InlineData(ResourceManager.BUY_UNTIL_RANK_UP, 0, "1e9", 1, true, "BUY x1")]
    [InlineData(ResourceManager.BUY_UNTIL_RANK_UP, 30, "1e9", 10, true, "BUY x10")]
    [InlineData(ResourceManager.BUY_UNTIL_RANK_UP, 1000, "1e99", 1, false, "ALL YOURS")]
    public void The_button_offers_what_the_player_chose_and_can_have(int buyAmount, int owned, string points, int quantity, bool canBuy, string label)
    {
        Own(owned, points);
        while (ResourceManager.instance.buyAmount != buyAmount)
            ResourceManager.instance.ChangeBuyAmount();
        m_game.Wait(0.3);
        Assert.Equal((quantity, canBuy), (Row.GetPurchaseQuantity(owned < 1), Row.IsBuyButtonInteractable()));
        Assert.Contains(label, Row.investmentCostLabel.Value);
        Row.buyButton.Click();
        Assert.Equal(canBuy ? owned + quantity : owned, Lobbies.GetInvestmentAmount(First));
    }

    /// <summary>Rows rest while nobody sees them, but the tab asks all of them.</summary>
    [Fact]
    public void A_row_out_of_view_knows_that_it_can_be_bought()
    {
        Own(0, "0");
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        var renderer = new StageRenderer();
        for (var second = 0; second < 3; second++)
            renderer.Draw(m_game.Wait(1).World, surface.Canvas, 540, 960);
        var last = Page.GetInvestmentGridItem("investment_default_9")!;
        Assert.Equal((true, false), (Row.investmentBackgroundImage.IsSeen, last.investmentBackgroundImage.IsSeen));
        Own(0, "1e99");
        m_game.Wait(0.3);
        Assert.True(last.IsBuyButtonInteractable());
    }

    [Fact]
    public void The_tab_leads_to_the_first_lobby_that_is_new()
    {
        string[] lobbies = [.. Page.investmentGridItemsByName.Keys];
        Array.ForEach(lobbies[..7], lobby => m_game.Set(lobby, 1));
        m_game.Set("Points", Lobbies.GetInvestmentPurchaseCost(lobbies[^1], 1));
        m_game.Wait(1);
        var row = Page.GetInvestmentGridItem(lobbies[7])!.buyButton.Object;
        Assert.True(row.StageRect.Top > m_game.Find("lobbiesNav")!.StageRect.Top, "It was in view already.");
        m_game.Tap("lobbiesNav/button");
        m_game.Wait(1).Tap(new Vector2(row.StageRect.MidX, row.StageRect.MidY));
        Assert.Equal(1, Lobbies.GetInvestmentAmount(lobbies[7]));
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1600, 900)]
    public void An_arrow_tells_of_a_new_lobby_further_down_and_leads_there(int width, int height)
    {
        bool IsThere()
        {
            m_game.Wait(1);
            return Page.newBelow.Object.IsActive;
        }

        m_game.Window = (width, height);
        m_game.ShowPage("lobbies");
        string[] lobbies = [.. Page.investmentGridItemsByName.Keys];
        Array.ForEach(lobbies[..^1], lobby => m_game.Set(lobby, 1));
        m_game.Set("Points", 0);
        Assert.False(IsThere());
        m_game.Set("Points", Lobbies.GetInvestmentPurchaseCost(lobbies[^1], 1));
        Assert.True(IsThere());
        for (var press = 0; press < 5 && IsThere(); press++)
            m_game.Tap("newBelow");
        Assert.False(IsThere());
        var button = Page.GetInvestmentGridItem(lobbies[^1])!.buyButton.Object.StageRect;
        m_game.Tap(new Vector2(button.MidX, button.MidY));
        Assert.Equal(1, Lobbies.GetInvestmentAmount(lobbies[^1]));
        Page.lobbiesView.NormalizedPosition = 1;
        Assert.False(IsThere());
    }

    [Fact]
    public void A_tap_on_the_rank_opens_the_ledger()
    {
        Own(30, "0");
        m_game.Wait(1);
        var rank = Row.rankProgressBarLabel.Object.StageRect;
        m_game.Tap(new Vector2(rank.MidX, rank.MidY));
        m_game.Wait(0.5);
        Assert.StartsWith("2 / ", m_game.Dialog<InvestmentRankDialog>().Object.GetComponentInChildren<InvestmentRankGridItem>()!.investmentRank.Value);
    }

    [Fact]
    public void A_rank_beyond_the_maximum_is_bought_up_to_the_maximum()
    {
        Row.investmentConfig.ranks = [new() { requiredAmount = 1500, bonusPercent = 100 }];
        Own(990, "1e99");
        while (ResourceManager.instance.buyAmount != ResourceManager.BUY_UNTIL_RANK_UP)
            ResourceManager.instance.ChangeBuyAmount();
        m_game.Wait(0.1);
        Row.buyButton.Click();
        Assert.Equal(1000, Lobbies.GetInvestmentAmount(First));
    }

    /// <param name="left">Seconds until the next money.</param>
    [Theory]
    [InlineData(0, 12, 12, false, "$3", "12s")]
    [InlineData(2, 12, 10.5, false, "$6", "10s")]
    [InlineData(2, 12, 9.96, false, "$6", "10.0s")]
    [InlineData(2, 12, 0.34, false, "$6", "0.3s")]
    [InlineData(4, 2, 1, true, "$12 <size=25>($6/s)</size>", "1.0s")]
    [InlineData(4, 0.1f, 0.1, false, "$120/s", "")]
    public void A_row_says_what_comes_and_when(int owned, float cycle, double left, bool perSecond, string income, string timer)
    {
        var lobby = Row.investmentConfig;
        (lobby.time, lobby.bonus) = (cycle, 3);
        Lobbies.GetBonusStat(First)!.ModifyBase(2);
        Own(owned, "0");
        Lobbies.ModifyInvestmentProductionTime(First, cycle - left - Lobbies.GetInvestmentProductionTime(First));
        if (perSecond)
            Page.ToggleForceShowPerSec();
        IdleManager.instance.Pause();
        m_game.RunFrame(0.05);
        Row.Populate(lobby);
        Assert.Equal((income, timer), (Row.productionProgressBarLabel.Value, Row.investmentTimerLabel.Value));
        Assert.Equal(owned == 0 ? 0 : timer == "" ? 1 : (cycle - left) / cycle, Row.productionProgressBar!.Value / Row.productionProgressBar.Max, 0.01);
    }

    [Fact]
    public void Ranks_crossed_at_once_are_celebrated_once()
    {
        Own(20, "1e30");
        while (ResourceManager.instance.buyAmount != 100)
            ResourceManager.instance.ChangeBuyAmount();
        m_game.Wait(0.1);
        Row.buyButton.Click();
        m_game.Wait(0.3);
        Assert.Equal(12, Lobbies.GetCurrentRank(First));
        Assert.Equal(1, UserManager.instance.GetSavedStatAllValue("rank_up_lobby", GameMode.Default));
        Assert.Equal("INCOME +50%", Row.rankupDescriptionLabel.Value);
        Assert.Equal("RANK 12", Row.rankProgressBarLabel.Value);
        Assert.Equal("Rankup animation", Row.rankupAnimation!.State);
    }

    [Fact]
    public void A_lobby_that_opens_later_gets_its_row_in_its_place_and_the_others_stay()
    {
        var before = Row;
        Assert.Null(Page.GetInvestmentGridItem("investment_liberal_1"));
        UserManager.instance.GetUser(GameMode.None)!.selectedCandidate = new CandidateModel { alignment = "liberal" };
        m_game.Wait(1.2);
        Assert.Same(before, Row);
        Assert.Equal(Lobbies.GetUnlockedInvestmentConfigs().Select(lobby => lobby.name),
            Page.investmentsGridLayoutGroup.Object.Children.Select(row => row.GetComponent<InvestmentGridItem>()!.investmentConfig.name));
        Assert.Contains("investment_liberal_6", Lobbies.GetUnlockedInvestmentConfigs().Select(lobby => lobby.name));
        Assert.Null(Page.GetInvestmentGridItem("investment_conservative_1"));
    }

    [Fact]
    public void A_second_page_leaves_the_first_one_in_charge()
    {
        var first = Page;
        Template.Get(nameof(InvestmentsDialog)).Build(new SceneObject("second")).DestroyNow();
        Assert.Contains(Log.Entries, entry => entry.Message == "Multiple instances of InvestmentsDialog detected.");
        Assert.Same(first, Page);
    }

    /// <summary>
    /// A newcomer who buys a new lobby when it can be had, waits for it when it is near, and else presses the green button that brings most.
    /// Beside that, a candidate is tapped once a second. There is always something to do, and somebody new to meet every few minutes.
    /// </summary>
    [Fact]
    public void The_first_half_hour_is_never_dull()
    {
        var met = new List<double>();
        double lastPurchase = 0, longestPause = 0;
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        for (double time = 0; time < 1800; time++)
        {
            m_game.Wait(1);
            CandidateDialog.instance.OnCandidatePress();
            if (Choose() is not { } row)
                continue;
            if (Lobbies.GetInvestmentAmount(row.investmentConfig.name) == 0)
                met.Add(time);
            row.buyButton.Click();
            longestPause = Math.Max(longestPause, time - lastPurchase);
            lastPurchase = time;
        }
        Assert.Empty(m_game.Errors);
        Assert.True(met.Count >= 8, "Only met at " + string.Join(", ", met));
        Assert.InRange(met[0], 0, 3);
        Assert.InRange(met[2], 0, 120);
        Assert.InRange(met.Zip(met.Skip(1), (one, next) => next - one).Max(), 0, 10 * 60);
        Assert.InRange(longestPause, 0, 90);
    }

    static void Own(int amount, string points)
    {
        Lobbies.SetInvestmentAmount(First, amount);
        Lobbies.GetCostStat(First)!.OnInvestmentPurchased();
        ResourceManager.instance.SetResource(ResourceType.POINTS, new BigInteger(points), GameMode.None);
    }

    /// <summary>The row to press now, or null for waiting.</summary>
    static InvestmentGridItem? Choose()
    {
        const int Patience = 40;
        var rows = Lobbies.GetUnlockedInvestmentConfigs().Select(lobby => Page.GetInvestmentGridItem(lobby.name)!).ToArray();
        var next = Array.Find(rows, row => Lobbies.GetInvestmentAmount(row.investmentConfig.name) == 0);
        if (next != null && next.IsBuyButtonInteractable())
            return next;
        var soon = ResourceManager.instance.GetResourceAmount(ResourceType.POINTS);
        foreach (var row in rows)
            soon += Lobbies.GetBonusStat(row.investmentConfig.name)!.perSecStatValue * Patience;
        if (next != null && soon >= Lobbies.GetInvestmentPurchaseCost(next.investmentConfig.name, 1))
            return null;
        return rows.Where(row => row.IsBuyButtonInteractable()).MaxBy(row => GainPerCoin(row.investmentConfig));
    }

    static double GainPerCoin(InvestmentItemConfig lobby)
    {
        var owned = Lobbies.GetInvestmentAmount(lobby.name);
        double Income(int amount) => double.Parse(Lobbies.GetBonusStat(lobby.name)!.GetArbitraryStatValue(amount).ToString()) / Lobbies.GetProductionInterval(lobby, amount);
        return (Income(owned + 1) - Income(owned)) / double.Parse(Lobbies.GetInvestmentPurchaseCost(lobby.name, 1).ToString());
    }
}
