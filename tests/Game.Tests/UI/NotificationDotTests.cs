using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class NotificationDotTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly SceneObject m_button = new("button");

    bool HasDot => UIUtil.HasVisibleNotificationDot(m_button);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_dot_follows_its_question_every_five_seconds()
    {
        m_game.Wait(6); // The first look comes when the game has run for longer than that.
        var dot = m_button.AddComponent<AskingDot>();
        m_game.Wait(0.15);
        Assert.Equal((1, false), (dot.asked, HasDot));
        dot.answer = true;
        m_game.Wait(4.5);
        Assert.False(HasDot);
        m_game.Wait(0.7);
        Assert.Equal((2, true), (dot.asked, HasDot));

        dot.answer = false;
        dot.ForceProcess();
        dot.ForceProcess();
        m_game.Wait(0.1);
        Assert.Equal((3, false), (dot.asked, HasDot));

        GameManager.instance.restarting = true;
        m_game.Wait(20);
        Assert.Equal(3, dot.asked);
    }

    [Fact]
    public void Every_kind_of_dot_stands_on_a_template()
    {
        var templates = string.Concat(AssetFiles.List("templates", "*.ui").Select(AssetFiles.ReadText));
        var kinds = typeof(UINotificationDot).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(UINotificationDot)) && !type.IsAbstract);
        Assert.DoesNotContain(kinds, kind => !templates.Contains(kind.Name));
    }

    [Fact]
    public void A_question_that_fails_is_told_of_and_asked_again()
    {
        m_game.Wait(6);
        var dot = m_button.AddComponent<AskingDot>();
        dot.fails = true;
        m_game.Wait(0.2);
        Assert.Single(m_game.Errors, error => error.Contains("no answer"));
        (dot.fails, dot.answer) = (false, true);
        m_game.Wait(5.2);
        Assert.True(HasDot);
    }

    [Fact]
    public void Those_of_a_page_look_again_when_the_last_dialog_is_gone()
    {
        m_game.Wait(6);
        var page = InvestmentsDialog.instance.Object;
        var dot = page.AddComponent<AskingDot>();
        dot.answer = true;
        m_game.Wait(0.2);
        Assert.True(UIUtil.HasVisibleNotificationDot(page));
        DialogHelper.DisplayAlert("", "Nothing new here", null);
        m_game.Wait(0.5);
        dot.answer = false;
        DialogManager.instance.CloseAllActiveDialogs();
        m_game.Wait(0.2);
        Assert.False(UIUtil.HasVisibleNotificationDot(page));
    }

    /// <summary>A dot that nobody can get rid of means nothing.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(8)]
    public void Whoever_has_looked_in_and_can_buy_nothing_has_no_dots(int level)
    {
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        m_game.SetLevel(level);
        m_game.SetTimer("ItemCooldownTime_IAPBundle_FreeDailyGacha", TimeHelper.DAY);
        m_game.Give("CampaignButton", 5);
        foreach (var page in m_game.Pages)
        {
            m_game.ShowPage(page);
            m_game.Wait(7);
            m_game.CloseDialogs();
        }
        m_game.ShowPage("lobbies");
        m_game.Set("Points", 0);
        m_game.Wait(7);
        Assert.Equal("", string.Join(' ', NavigationPanel.instance.Object.GetComponentsInChildren<NavigationGridItem>(true)
            .Where(tab => UIUtil.HasVisibleNotificationDot(tab.redDot!)).Select(tab => tab.Object.Name)));
    }

    [Fact]
    public void The_tab_of_the_upgrades_tells_of_skills_that_can_be_learned()
    {
        ResourceManager.instance.SetResource(ResourceType.POINTS, 0, GameMode.Default);
        m_game.Wait(10);
        Assert.False(UIUtil.HasVisibleNotificationDot(NavigationPanel.instance.upgradesNav!.redDot!));
        m_game.Give(ResourceType.PRESTIGE, 1000);
        m_game.Quit().Start();
        ResourceManager.instance.SetResource(ResourceType.POINTS, 0, GameMode.Default);
        m_game.Wait(10);
        Assert.True(UIUtil.HasVisibleNotificationDot(NavigationPanel.instance.upgradesNav!.redDot!));
    }

    [Fact]
    public void The_tab_of_the_lobbies_and_the_row_tell_of_one_that_can_be_opened()
    {
        static (bool, bool) Dots() => (UIUtil.HasVisibleNotificationDot(NavigationPanel.instance.lobbiesNav!.redDot!),
            UIUtil.HasVisibleNotificationDot(InvestmentsDialog.instance.GetInvestmentGridItem("investment_default_1")!.buyButton.Object));
        ResourceManager.instance.SetResource(ResourceType.POINTS, 0, GameMode.Default);
        m_game.Wait(10);
        Assert.Equal((false, false), Dots());
        ResourceManager.instance.SetResource(ResourceType.POINTS, 10, GameMode.Default);
        m_game.Wait(6);
        Assert.Equal((true, true), Dots());
        InvestmentsDialog.instance.GetInvestmentGridItem("investment_default_1")!.OnBuyInvestmentClick();
        ResourceManager.instance.SetResource(ResourceType.POINTS, 10, GameMode.Default);
        m_game.Wait(6);
        Assert.Equal((false, false), Dots());
    }
}

public sealed class AskingDot : UINotificationDot
{
    public int asked;
    public bool answer;
    public bool fails;

    protected override bool ShouldShowRedDot()
    {
        asked++;
        return fails ? throw new InvalidOperationException("no answer") : answer;
    }
}
