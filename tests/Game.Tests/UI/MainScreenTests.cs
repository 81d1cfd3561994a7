using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The pages, their tabs, and the way back.</summary>
public sealed class MainScreenTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    public MainScreenTests() => m_game.Wait(0.3); // Till then the loading screen fades away.

    static DialogGrid Pages => DialogGrid.instance;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData("", 1)]
    [InlineData("left", 2)]
    [InlineData("right right right", 0)]
    [InlineData("short", 1)]
    [InlineData("down", 1)]
    [InlineData("tab4", 4)]
    [InlineData("tab4 left", 4)]
    [InlineData("lock2 left", 1)]
    [InlineData("lock2 tab3 right", 3)]
    [InlineData("lock4 tab4", 1)]
    [InlineData("lock4 unlock4 tab4", 4)]
    [InlineData("dialog left", 1)]
    [InlineData("noswipe left", 1)]
    [InlineData("noswipe tab2", 2)]
    [InlineData("escape", 2)]
    [InlineData("tab4 escape", 2)]
    public void Swipes_tabs_and_escape_lead_to_a_page(string script, int page)
    {
        foreach (var word in script.Split(' '))
            Do(word);
        m_game.Wait(1.5);
        Assert.Equal(page, Pages.GetSelectedIndex());
        Assert.Equal(0, Pages.GetSelectedDialog()!.Object.StageRect.Left, 0.01f);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_page_is_announced_once_and_asked_for_again_only_answers()
    {
        var log = new List<string>();
        Pages.onIndexChangedEvent.Add(index => log.Add($"page {index}"));
        Pages.ShowDialog<UpgradesDialog>(true, () => log.Add("arrived"));
        Assert.Equal(["page 3"], log);
        m_game.Wait(1.5);
        Pages.ShowDialog<UpgradesDialog>(false, () => log.Add("here already"));
        Pages.BlacklistIndex(0);
        Pages.ShowDialog<ShopDialog>(false, () => log.Add("locked"));
        Assert.Equal(["page 3", "arrived", "here already"], log);
    }

    [Fact]
    public void Pages_out_of_view_are_filled_after_the_start_or_when_somebody_turns_to_them()
    {
        m_game.Kill().Open();
        ShopManager.instance.OpenHardCurrencyPanel();
        Assert.True(ShopDialog.instance.GetShopGroupGridItemByName("HardCurrencyGroupPanel")!.IsOpen());
        m_game.Wait(0.2);
        Assert.True(UpgradesDialog.instance.populated);
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void At_home_escape_asks_whether_to_leave_and_takes_it_back()
    {
        Do("tab2");
        Do("escape");
        Assert.True(DialogManager.instance.TryGetQueuedDialog<ConfirmDialog>(out var question) && question.IsActive);
        Do("escape");
        Assert.False(DialogManager.instance.HasActiveDialog());
        Assert.False(Desktop.IsClosing);
    }

    [Fact]
    public void Escape_closes_the_politicians_before_it_asks()
    {
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        Do("tab2");
        m_game.Wait(1);
        CandidateDialog.instance.ActiveSelectPolicianPanel(true);
        Do("escape");
        Assert.False(CandidateDialog.instance.IsSelectPoliticianPanelOpen());
        Assert.False(DialogManager.instance.HasActiveDialog());
        Do("escape");
        Assert.True(DialogManager.instance.HasActiveDialog());
    }

    [Fact]
    public void In_a_tutorial_escape_asks_in_front_of_the_narrator_and_only_the_question_goes_again()
    {
        TutorialManager.instance.SetSkipAllFlag(false);
        TutorialManager.instance.TryTriggerTutorial("ftue_endorsements");
        m_game.Wait(0.1);
        Assert.True(DialogManager.instance.TryGetQueuedDialog<AnnouncementDialog>(out var narrator));
        Do("escape");
        Assert.True(DialogManager.instance.TryGetActiveDialog(out var question) && question is ConfirmDialog { IsActive: true });
        Do("escape");
        Assert.True(DialogManager.instance.IsActiveDialog(narrator) && narrator.IsActive);
        Do("escape");
        Assert.True(DialogManager.instance.TryGetActiveDialog(out question) && question is ConfirmDialog { IsActive: true });
    }

    [Fact]
    public void The_pages_are_made_anew_after_a_restart_and_the_start_page_shows()
    {
        Do("tab3");
        var before = Pages.GetSelectedDialog();
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.Wait(10);
        Assert.True(before == null);
        Assert.True(Pages.IsSelectedDialog(nameof(InvestmentsDialog)));
        Assert.Equal(0, Pages.GetSelectedDialog()!.Object.StageRect.Left, 0.01f);

        LiveEvent.Open("county_fair");
        GameManager.instance.StartStep(GameManager.instance.SwitchModeToUserEvent("county_fair"));
        m_game.Wait(10);
        Assert.True(Pages.IsSelectedDialog(nameof(CandidateDialog))); // An event begins with the choice of a candidate.
    }

    void Do(string word)
    {
        var panel = NavigationPanel.instance;
        switch (word)
        {
            case "left" or "right" or "short" or "down":
                var way = word switch { "left" => new Vector2(-200, 0), "right" => new Vector2(200, 0), "short" => new Vector2(-60, 0), _ => new Vector2(-90, 200) };
                m_game.Drag(new Vector2(270, 400), way);
                break;
            case "dialog":
                DialogHelper.DisplayAlert("title", "message", null)!.forceClose = true;
                break;
            case "noswipe":
                UserGameSettingsManager.instance.disableSwipe = true;
                break;
            case "escape":
                m_game.Press(Key.Escape);
                break;
            case ['t', 'a', 'b', var number]:
                m_game.Tap(new Vector2(54 + (108 * (number - '0')), 930));
                break;
            case "lock2":
                panel.ToggleCandidateNav(false);
                break;
            case "lock4":
                panel.ToggleMoreNav(false);
                break;
            case "unlock4":
                panel.ToggleMoreNav(true);
                break;
        }
        m_game.Wait(1);
    }
}
