using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>The publisher's account, and what he is told of the game.</summary>
public sealed class PublisherTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    static MarravistaManager Publisher => MarravistaManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_guest_signs_in_gets_the_gift_once_and_meets_the_account_on_another_device()
    {
        m_game.Start().Buy("investment_default_1");
        var heard = 0;
        Publisher.GameAuthChangedListeners.Add(() => heard++);
        Assert.Equal((true, 0L, null, false), (Publisher.isGuest, Publisher.userId, Publisher.authToken, Publisher.HasLoginBonusItem()));
        OpenAccount();
        m_game.Tap("chooseNameButton");
        m_game.Type("Ida <b>");
        m_game.Tap("nameDoneButton");
        m_game.Tap("signInButton");
        m_game.Wait(0.2);
        Assert.Equal((false, "Ida <b>", 1, "Ida <b>"), (Publisher.isGuest, Publisher.username, heard, m_game.Read("AccountWindow/nameText")));
        Assert.Equal(1, ItemManager.instance.GetItemCount("GoldenNameTag"));
        var id = Publisher.userId;

        m_game.Tap("signOutButton");
        m_game.Wait(1);
        Assert.Equal((true, true), (Publisher.isGuest, Publisher.HasLoginBonusItem()));
        m_game.Tap("signInButton");
        m_game.Tap("AccountRow");
        m_game.Wait(1);
        Assert.Equal((id, 1), (Publisher.userId, ItemManager.instance.GetItemCount("GoldenNameTag")));
        m_game.Tap("AccountWindow/closeButton");
        Assert.DoesNotContain(m_game.LogEntries, entry => entry.Message.Contains(Publisher.authToken!));
        m_game.Away(10);
        Assert.Equal(id, Publisher.userId);
        m_game.Quit();

        using var other = new HeadlessGame { SharedFolder = m_game.SharedFolder };
        other.Start();
        Assert.True(Publisher.isGuest);
        Publisher.ShowRegistrationBox();
        other.Wait(0.2);
        other.Tap("signInButton");
        other.Tap("AccountRow");
        other.Wait(1);
        Assert.Equal((id, "Ida <b>", true), (Publisher.userId, Publisher.username, PublisherFiles.MakeAccounts().IsToken(id, Publisher.authToken)));
    }

    [Fact]
    public void The_name_tag_shows_who_runs_at_home_also_during_an_event()
    {
        m_game.Start();
        CandidateManager.instance.SelectCandidate(new() { name = "conservative_female", alignment = "conservative", gender = "female" });
        m_game.SetLevel(14);
        m_game.Wait(1);
        m_game.EnterEvent();
        Publisher.ShowRegistrationBox();
        m_game.Wait(0.2);
        Assert.Equal(("contender", "conservative_female"), (AccountWindow.instance.figure.Rig, AccountWindow.instance.figure.Skin));
    }

    [Fact]
    public void Games_that_sign_somebody_up_in_the_same_instant_keep_all_accounts()
    {
        string[][] names = [["Ann", "Ben", "Cleo", "Dan", "Eve"], ["Fay", "Gus", "Hal", "Ida", "Joe"]];
        Parallel.ForEach(names, own =>
        {
            var accounts = PublisherFiles.MakeAccounts();
            foreach (var name in own)
                Assert.NotNull(accounts.GetToken(accounts.Create(name)!.Id));
        });
        Assert.Equal(names.SelectMany(own => own), PublisherFiles.MakeAccounts().All.Select(account => account.Name).Order());
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void A_publisher_who_is_silent_for_too_long_knows_nobody_and_gives_nothing()
    {
        m_game.StartOnly(typeof(ItemManager));
        Publisher.Reset();
        Publisher.publisher.IsReachable = false;
        var step = Publisher.StartStep(Publisher.Initialize());
        m_game.Wait(4.9);
        Assert.False(step.IsDone);
        m_game.Wait(0.3);
        Assert.Equal((true, true, false, false), (step.IsDone, Publisher.initialized, Publisher.IsReady(), Publisher.TryGrantLoginBonusItem()));
        Assert.Contains(m_game.Errors, error => error.StartsWith("Marravista API connection timed out after waiting for 5 seconds.", StringComparison.Ordinal));
    }

    [Fact]
    public void Events_arrive_in_order_also_from_before_there_was_a_session_and_none_of_who_is_left_out()
    {
        m_game.Open();
        AnalyticsHelper.TrackErrorEvent("test", "1");
        m_game.Start();
        AnalyticsHelper.TrackTutorialEvent("hats", "on", 2, true);
        UserManager.instance.SetFlag("skipMetrics", true, GameMode.Default);
        AnalyticsHelper.TrackErrorEvent("test", "3");
        AnalyticsHelper.TrackFailedPurchase("no change");
        UserManager.instance.SetFlag("skipMetrics", false, GameMode.Default);
        AnalyticsHelper.TrackErrorEvent("test", "4");
        m_game.Quit();
        var events = File.ReadLines(DataFolder.File("events.jsonl")).Select(line => JsonNode.Parse(line)!).ToList();
        Assert.Equal(["error 1", "tutorial_step_ends 2", "purchase no change", "error 4"], events
            .Select(line => $"{line["event"]} {line["data"]!["message"] ?? line["data"]!["step_number"] ?? line["data"]!["game"]?["fail_reason"]}")
            .Where(line => line.StartsWith("error", StringComparison.Ordinal) || line.Contains("step") || line.StartsWith("purchase", StringComparison.Ordinal)));
        Assert.Equal("regular", (string?)events[^1]["player"]!["game_mode"]);
    }

    [Fact]
    public void A_film_that_opens_is_told_by_its_token()
    {
        using var game = new HeadlessGame(addScenes: world =>
        {
            Scenes.Register(world);
            world.AddScene(Scenes.Main, () =>
            {
                new SceneObject("GameManager").AddComponent<GameManager>();
                EnvironmentManager.instance.config!["marravista"]!["adjust"] = JsonNode.Parse("""{ "rewardvideo": "film42" }""");
            });
        });
        game.Start();
        AdManager.instance.PlayVideoAd(AdType.Welcome, _ => { });
        game.Wait(1).Quit();
        Assert.Single(File.ReadLines(Path.Combine(game.Folder, "events.jsonl")), line => line.Contains("film42"));
    }

    [Fact]
    public void What_the_player_is_like_fits_into_the_tables_and_outlasts_a_restart()
    {
        using var profile = new ProfileFixture();
        var props = MarravistaCommonPropsHelper.GetCommonProps();
        Assert.Equal((int.MaxValue, "liberal", 5, "regular"), (props["soft_currency_2_balance"], props["candidate_alignment"], props["candidate_level"], props["game_mode"]));
        Assert.Equal(9, props.Count(entry => entry.Key.StartsWith("event_currency", StringComparison.Ordinal) && entry.Value == null));
        Assert.Equal("device_quality", props.Keys.Last());

        GameManager.instance.restarting = true;
        Assert.Equal(5L, MarravistaCommonPropsHelper.GetCommonProps()["candidate_level"]);
        LocalStorage.Set("commonProps", "{ rubbish");
        Assert.Equal(["device_quality"], MarravistaCommonPropsHelper.GetCommonProps().Keys);
        GameManager.instance.restarting = false;
    }

    void OpenAccount()
    {
        m_game.ShowPage("more");
        m_game.ScrollTo("m_marravistaButton");
        m_game.Tap("m_marravistaButton");
        m_game.Wait(0.2);
    }
}
