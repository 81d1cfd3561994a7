/*
 * Runs a headless game in a 1600 by 900 window and checks which pages of the dialog grid stand
 * side by side, and when that row moves. The field initializer starts the game and the constructor
 * selects a candidate. The tests then act through the game's ShowPage, Tap, Press and Window and
 * read the outcome from singletons such as DialogGrid and PointsPanel. Changes to the window or to
 * a lock are followed by a Wait or a ShowPage before the row is read.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>A window with room for three pages side by side.</summary>
public sealed class WideWindowTests : IDisposable
{
    /// <summary>
    /// Type names in the order of the row, joined by single spaces just as InView joins them, so
    /// one string comparison checks both the pages and their order.
    /// </summary>
    const string HOME = "InvestmentsDialog CandidateDialog UpgradesDialog";

    readonly HeadlessGame m_game = new HeadlessGame { Window = (1600, 900) }.Start();

    public WideWindowTests()
    {
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        m_game.Wait(1);
    }

    static DialogGrid Pages => DialogGrid.instance;

    /// <summary>
    /// Computed anew at each use, so it tells the row as it stands at that moment.
    /// </summary>
    static string InView => string.Join(' ', Pages.dialogsInView.Select(page => page.GetType().Name));

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Each_tab_brings_its_page_and_the_row_moves_only_when_it_must()
    {
        (string Tab, string InView)[] ways =
        [
            ("campaign", HOME), ("upgrades", HOME), ("shop", "ShopDialog InvestmentsDialog CandidateDialog"), ("lobbies", HOME),
            ("more", "CandidateDialog UpgradesDialog MoreDialog"), ("upgrades", HOME),
        ];
        // The order of the steps matters, since each starts from the row the one before left. The
        // last step expects HOME again, although the upgrades page was already in view beside the
        // "more" page.
        foreach (var (tab, inView) in ways)
        {
            m_game.ShowPage(tab);
            Assert.Equal(inView, InView);
        }
        m_game.ShowPage("more");
        m_game.Press(Key.Escape);
        // Escape leads from "more" to the candidate page, and the row goes back with it.
        Assert.Equal((HOME, nameof(CandidateDialog)), (InView, m_game.Page));
        m_game.ShowPage("lobbies");
        m_game.Press(Key.Escape); // There is no way back from here but out.
        Assert.True(DialogManager.instance.HasActiveDialog());
    }

    [Theory]
    [InlineData(1440, 900, 3)]
    [InlineData(2560, 1080, 3)]
    [InlineData(1280, 960, 1)]
    [InlineData(540, 960, 1)]
    public void As_many_pages_are_in_view_as_the_window_has_room_for(int width, int height, int pages)
    {
        m_game.Window = (width, height);
        m_game.Wait(0.2);
        Assert.Equal(pages, Pages.dialogsInView.Count());
        // A page is 540 wide, so its left edge may lie anywhere from 0 to the stage's width less
        // 540; the 0.1 at both ends allows for rounding.
        Assert.All(Pages.dialogsInView, page => Assert.InRange(page.Object.StageRect.Left, -0.1f, m_game.World.StageSize.X - 539.9f));
    }

    [Fact]
    public void While_a_tab_is_locked_there_is_one_page()
    {
        m_game.ShowPage("upgrades");
        NavigationPanel.instance.ToggleShopNav(false);
        m_game.Wait(0.5);
        Assert.Equal(nameof(UpgradesDialog), InView);
        // A page on its own stands in the middle of the stage.
        Assert.Equal(m_game.World.StageSize.X / 2, UpgradesDialog.instance.Object.StageRect.MidX, 0.1f);
        NavigationPanel.instance.ToggleShopNav(true);
        m_game.Wait(0.5);
        // Unlocking is enough to bring the row of three back; no page has to be asked for.
        Assert.Equal(HOME, InView);
    }

    [Fact]
    public void A_tap_on_a_neighbour_acts_at_once_and_never_moves_the_row()
    {
        m_game.ShowPage("campaign");
        var turns = 0;
        Pages.scrollRectSnap.OnTurned.Add(() => turns++);
        // Opened only so that the tap can be seen to leave it open, while ShowPage further down
        // closes it.
        CandidateDialog.instance.ActiveSelectPolicianPanel(true);
        m_game.Tap("InvestmentGridItem/buyButton");
        // The tap buys at once and makes the neighbour the current page, yet no turn is counted.
        Assert.Equal((1, nameof(InvestmentsDialog)), (InvestmentManager.instance.GetInvestmentAmount("investment_default_1"), m_game.Page));
        Assert.True(CandidateDialog.instance.IsSelectPoliticianPanelOpen());
        Assert.Equal(0, turns);

        m_game.ShowPage("shop");
        Assert.False(CandidateDialog.instance.IsSelectPoliticianPanelOpen());
        // Pays for the second purchase.
        m_game.Give("Points", 1000);
        m_game.Tap("InvestmentGridItem/buyButton");
        m_game.Wait(0.5);
        Assert.Equal((2, nameof(ShopDialog)), (InvestmentManager.instance.GetInvestmentAmount("investment_default_1"), m_game.Page)); // Else it would move away under the pointer.
        // This one turn comes from ShowPage("shop"); the tap after it adds none.
        Assert.Equal(1, turns);
    }

    [Fact]
    public void The_space_bar_shakes_hands_from_every_page_unless_the_keys_have_marked_something_there()
    {
        m_game.ShowPage("upgrades");
        m_game.Press(Key.Space);
        Assert.Equal(1, Taps());
        m_game.Press(Key.Tab);
        // Tab has marked something on the page, so this press goes there and the count of taps
        // stays at 1.
        m_game.Press(Key.Space);
        Assert.Equal(1, Taps());

        static BigInteger Taps() => UserManager.instance.GetSavedStatAllValue(StatConstants.STAT_CLICKS, GameMode.None);
    }

    [Fact]
    public void What_the_bars_have_for_a_page_stands_above_it_and_the_features_beside_the_tabs()
    {
        var bar = PointsPanel.instance;
        m_game.ShowPage("campaign");
        Assert.True(IsAbove(bar.buyAmountContainer, InvestmentsDialog.instance));
        m_game.ShowPage("shop");
        Assert.True(IsAbove(bar.buyAmountContainer, InvestmentsDialog.instance) && IsAbove(ShopDialog.instance.wallet.Object, ShopDialog.instance));
        Assert.True(bar.premiumContainer.IsActive);

        // Held across the change of window below, because the same object moves from the
        // navigation panel's left wing to the candidate page.
        var missions = FeatureHUDButtonsPanel.instance.GetFeatureButton(typeof(ContractsButton))!.Object;
        Assert.True(NavigationPanel.instance.leftWing.Holds(missions) && missions.IsActive);
        m_game.Window = (540, 960);
        m_game.ShowPage("campaign");
        Assert.True(CandidateDialog.instance.Object.Holds(missions) && missions.IsActive);
        Assert.True(IsAbove(bar.premiumContainer, CandidateDialog.instance));

        // Compares the horizontal extent only: the thing must be active and lie between the page's
        // left and right edges.
        static bool IsAbove(SceneObject thing, BaseDialog page) =>
            thing.IsActive && thing.StageRect.Left >= page.Object.StageRect.Left && thing.StageRect.Right <= page.Object.StageRect.Right;
    }

    [Theory]
    [InlineData("shop", true)]
    [InlineData("campaign", false)]
    [InlineData("more", false)]
    public void An_event_counts_its_money_once_and_above_the_middle_page(string page, bool isInBar)
    {
        m_game.SetLevel(12);
        m_game.EnterEvent();
        m_game.CloseDialogs();
        GameplayStatManager.instance.ModifyGameplayStatBase(StatConstants.STAT_STAFFERS, 14);
        m_game.ShowPage(page);
        m_game.Wait(1);
        var bar = PointsPanel.instance;
        // The two values are opposites: the bar has the event's counter just when the upgrades
        // page, which is looked for by type, is out of view.
        Assert.Equal((isInBar, !isInBar), (bar.eventContainer.IsActive, DialogGrid.instance.dialogsInView.Any(dialog => dialog is UpgradesDialog)));
        // The limit is the right edge of a 540 wide page in the middle: half the stage plus 270,
        // so 1080 on a stage 1620 wide.
        Assert.All(bar.counters.Children.Where(counter => counter.IsActive), counter => Assert.InRange(counter.StageRect.Right, 0, (World.Current.StageSize.X + 540) / 2));
    }

    [Fact]
    public void A_newcomer_sees_one_page_until_the_first_steps_are_over()
    {
        using var game = new HeadlessGame { HasTutorials = true, Window = (1600, 900) }.Open();
        game.Tap("startButton");
        game.Wait(3);
        var most = 0;
        new GuidedPlayer(game).PlayUntil(() =>
        {
            // Keeps the highest number of pages seen during the first steps. Once they are
            // finished it adds 0, so the row of three that follows can't spoil the count.
            most = Math.Max(most, TutorialManager.instance.IsFTUEFinished() ? 0 : Pages.dialogsInView.Count());
            return TutorialManager.instance.IsFTUEFinished();
        });
        game.Wait(1);
        Assert.Equal((1, HOME), (most, InView));
        Assert.Empty(game.Errors);
    }
}
