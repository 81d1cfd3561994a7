using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Which tutorials begin, which are finished, and what the narrator says in them.</summary>
public sealed class TutorialManagerTests : IDisposable
{
    const string RECORDS = """
        {
          "tutorials": [
            { "name": "hello", "typeName": "NarratorTutorial", "zararOdaSteps": 4, "zararOdaStates": ["CTA_Idle", "Neutral_Idle"] },
            { "name": "on_page", "typeName": "NarratorTutorial", "selectedDialogName": "UpgradesDialog", "delay": 5, "zararOdaStates": ["CTA_Idle"] },
            { "name": "stubborn", "typeName": "BaseTutorial", "ignoreSkipAllFlag": true },
            { "name": "of_event", "typeName": "BaseTutorial", "gameMode": "UserEvent" },
            { "name": "later", "typeName": "BaseTutorial", "prereqs": [{ "type": "flag", "string": "ready", "bool": true }] },
            { "name": "mute", "typeName": "NarratorTutorial" },
            { "name": "odd", "typeName": "JuggleTutorial" }
          ]
        }
        """;

    readonly HeadlessGame m_game = new() { HasTutorials = true, Configs = { ["tutorials"] = RECORDS } };

    public TutorialManagerTests()
    {
        m_game.Start();
        m_game.Wait(1);
    }

    static TutorialManager Tutorials => TutorialManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void One_begins_by_name_unless_it_is_finished_or_not_due()
    {
        Assert.Equal("hello later stubborn", string.Join(' ', new[] { "hello", "odd", "nobody", "stubborn" }
            .Where(name => Tutorials.TryTriggerTutorial(name) != null).Append(Later()).Order(StringComparer.Ordinal)));
        Assert.Contains(m_game.LogEntries, entry => entry.Message == "Invalid tutorial type JuggleTutorial");
        Assert.Contains(m_game.LogEntries, entry => entry.Message == "Missing tutorial config nobody");

        Assert.Equal((3, true), (Tutorials.GetActiveTutorialCount(), Tutorials.IsTutorialActive("stubborn")));
        Tutorials.activeTutorials.Find(tutorial => tutorial.config!.name == "stubborn")!.OnFinished(false);
        Assert.True(Tutorials.IsTutorialFinished("stubborn") && !Tutorials.IsTutorialActive("stubborn"));
        Assert.Null(Tutorials.TryTriggerTutorial("stubborn"));

        string Later()
        {
            Assert.Null(Tutorials.TryTriggerTutorial("later"));
            m_game.SetFlag("ready");
            return Tutorials.TryTriggerTutorial("later")!.config!.name;
        }
    }

    [Fact]
    public void Whoever_skips_all_is_left_alone_but_by_the_stubborn_one()
    {
        Tutorials.TryTriggerTutorial("hello");
        Tutorials.TryTriggerTutorial("stubborn");
        m_game.Wait(1);
        Tutorials.SkipAllTutorials();
        m_game.Wait(1);
        Assert.Equal((0, 0), (Tutorials.GetActiveTutorialCount(), m_game.Dialogs.Length));
        Assert.Equal([true, true, false], new[] { "hello", "later", "stubborn" }.Select(Tutorials.IsTutorialFinished));
        Assert.Equal([false, true], new[] { "hello", "stubborn" }.Select(name => Tutorials.TryTriggerTutorial(name) != null));
    }

    /// <summary>Else every old player would be a new one.</summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData("{}", false)]
    [InlineData("""{ "prereqs": [{ "type": "disabled", "bool": true }] }""", true)]
    public void Without_its_record_the_profile_says_what_is_finished(string? records, bool isAllFinished)
    {
        m_game.SetFlag("ftue_basic");
        m_game.Quit();
        m_game.Configs["tutorials"] = records;
        m_game.Start();
        Assert.True(Tutorials.IsFTUEFinished());
        Assert.Equal(isAllFinished, Tutorials.IsTutorialFinished("hello"));
        Assert.Null(Tutorials.TryTriggerTutorial("hello"));
    }

    [Fact]
    public void The_narrator_says_all_pages_and_then_it_is_finished()
    {
        var events = new List<object>();
        AnalyticsHelper.OnEvent.Add((table, data) => events.AddRange(table == "tutorial_step_ends" ? data.Values : []));
        Tutorials.TryTriggerTutorial("hello");
        m_game.Wait(0.1);
        var narrator = m_game.Dialog<AnnouncementDialog>();
        var pages = new List<string>();
        while (narrator != null)
        {
            pages.Add($"{narrator.state}: {narrator.messageLabel.Value}");
            Assert.True(Tutorials.IsAnyTutorialGuiding());
            m_game.Wait(1.5);
            m_game.Tap(new System.Numerics.Vector2(270, 300));
        }
        Assert.Equal(["CTA_Idle: <hello_1>", "Neutral_Idle: <hello_2>", "Neutral_Idle: <hello_3>", "Neutral_Idle: <hello_4>"], pages);
        Assert.Equal((true, false), (Tutorials.IsTutorialFinished("hello"), Tutorials.IsAnyTutorialGuiding()));
        Assert.Equal(["hello", "finished", 1, true], events);
    }

    [Fact]
    public void He_waits_for_his_page_and_until_nothing_lies_over_it()
    {
        Tutorials.TryTriggerTutorial("on_page");
        m_game.ShowPage("Upgrades");
        Assert.Empty(m_game.Dialogs);
        DialogHelper.DisplayAlert("Not", "now", null);
        m_game.Wait(6);
        Assert.Equal([nameof(AlertDialog)], m_game.Dialogs);
        m_game.CloseDialog();
        m_game.Wait(0.5);
        Assert.Equal([nameof(AnnouncementDialog)], m_game.Dialogs);
    }

    [Fact]
    public void What_was_asked_for_three_times_he_says_once()
    {
        for (var i = 0; i < 3; i++)
            Tutorials.TryTriggerTutorial("on_page");
        m_game.ShowPage("Upgrades");
        m_game.Wait(7).Tap(new System.Numerics.Vector2(270, 300));
        Assert.True(Tutorials.IsTutorialFinished("on_page"));
        m_game.Wait(60);
        Assert.Equal((0, 0), (m_game.Dialogs.Length, Tutorials.GetActiveTutorialCount()));
    }

    /// <summary>Nobody reads more at once.</summary>
    [Fact]
    public void He_never_says_more_than_twelve_words()
    {
        var pages = AssetFiles.ReadText("texts/tutorials.csv")!.Split('\n', StringSplitOptions.RemoveEmptyEntries)[1..];
        Assert.All(pages, page => Assert.InRange(page.Split(' ').Length, 1, 12));
    }

    [Fact]
    public void A_restart_begins_anew_what_was_under_way()
    {
        Tutorials.TryTriggerTutorial("hello");
        m_game.Wait(1);
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        m_game.WaitUntil(GameManager.IsReady);
        Assert.Equal((0, 0, false), (Tutorials.GetActiveTutorialCount(), m_game.Dialogs.Length, Tutorials.IsTutorialFinished("hello")));
    }

    [Fact]
    public void Without_a_pose_he_keeps_silent()
    {
        Tutorials.TryTriggerTutorial("mute");
        m_game.Wait(1);
        Assert.Equal((0, false), (m_game.Dialogs.Length, Tutorials.IsTutorialFinished("mute")));
        Assert.Contains(m_game.LogEntries, entry => entry.Message == "Narrator options are not set.");
    }
}
