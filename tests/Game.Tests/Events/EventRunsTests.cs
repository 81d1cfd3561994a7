using Xunit;

namespace Quillfen.Tests;

/// <summary>Which runs of events there are, when, and for whom.</summary>
public sealed class EventRunsTests : IDisposable
{
    readonly BareEvent m_event = new();

    HeadlessGame game => m_event.game;

    static UserEventManager events => UserEventManager.instance;

    public void Dispose() => m_event.Dispose();

    /// <summary>Of two that are open the first of the list counts. Both bounds belong to a run.</summary>
    [Theory]
    [InlineData("2027-02-19 23:59:59", null, null, "003;rodeo")]
    [InlineData("2027-02-20 00:00:00", "003;rodeo", null, "001;picnic")]
    [InlineData("2027-03-01 00:00:00", "001;picnic", null, "002;picnic")]
    [InlineData("2027-03-08 00:00:00", "001;picnic", null, "002;picnic")]
    [InlineData("2027-03-08 00:00:01", "003;rodeo", "001;picnic", "002;picnic")]
    [InlineData("2027-03-12 00:00:01", "002;picnic", "003;rodeo", null)]
    [InlineData("2027-03-17 00:00:01", null, "002;picnic", null)]
    public void Each_moment_has_its_runs(string time, string? open, string? lastExpired, string? next)
    {
        game.Now = DateTime.Parse(time).AddMilliseconds(500);
        game.RunFrame(0);
        Assert.Equal((open, lastExpired, next), (events.GetEligibleScheduleName(), events.GetLastExpiredScheduleConfig()?.name, events.GetNextEventScheduledToStart()?.name));
    }

    /// <summary>Each run has a name of its own, which saves and boards know. In the week of a line further up the others stay away.</summary>
    [Theory]
    [InlineData("2027-03-01 12:00:00", "007;picnic", null, "001;rodeo", "picnic7", 1)]
    [InlineData("2027-03-15 12:00:00", "001;rodeo", "007;picnic", "011;picnic", "", 1)]
    [InlineData("2036-02-20 12:00:00", "475;picnic", "473;picnic", "469;rodeo", "picnic475", 3)]
    [InlineData("2036-02-29 12:00:00", null, "475;picnic", "469;rodeo", null, 0)]
    [InlineData("2036-03-04 12:00:00", "469;rodeo", "475;picnic", "479;picnic", "", 2)]
    public void Events_come_again_without_an_end(string time, string? open, string? lastExpired, string? next, string? board, int day)
    {
        var text = game.Configs["user_events"]!;
        game.Configs["user_events"] = text[..text.IndexOf("\"schedules\"", StringComparison.Ordinal)] + """
            "schedules": [
              { "name": "001;rodeo", "templateName": "rodeo", "progressionLeaderboardIndex": 1, "repeatWeeks": 6,
                "prereqs": [{ "type": "start", "date": "2027-03-15 00:00:00" }, { "type": "end", "date": "2027-03-21 00:00:00" }] },
              { "name": "007;picnic", "templateName": "picnic", "progressionLeaderboardIndex": 7, "repeatWeeks": 2,
                "prereqs": [{ "type": "start", "date": "2027-03-01 00:00:00" }, { "type": "end", "date": "2027-03-07 00:00:00" }] }
            ] }
            """;
        game.Away(1);
        Each_moment_has_its_runs(time, open, lastExpired, next);
        m_event.Enter(open ?? "nothing");
        Assert.Equal((open, board), (events.activatedSchedule?.name, events.activatedSchedule?.GetProgressionLeaderboardName()));
        Assert.Equal(day, Enumerable.Range(1, 7).FirstOrDefault(number => new ShopItemConfig { fixDayForEventItem = number }.IsInSeason()));
    }

    [Fact]
    public void Events_are_for_those_who_have_come_far_enough()
    {
        using var log = new LogCapture();
        game.SetLevel(0);
        var needed = UserManager.instance.GetAdvancedFeaturesUnlockLevel();
        UserManager.instance.GetSavedStat("candidate_elected", true, GameMode.Default)!.allMax = needed - 1;
        m_event.Enter(BareEvent.Picnic);
        Assert.False(m_event.IsPlayed);
        Assert.Contains("Warning: 001;picnic cannot be activated.", log.Lines);
        events.DisplayFeatureLockedDialog();
        game.Wait(0.1);
        Assert.True(DialogManager.instance.TryGetActiveDialog(out var dialog));
        Assert.Contains($"no. {needed}", ((FancyAlertDialog)dialog).alertMessage.Value);
    }

    [Fact]
    public void The_dot_shows_until_the_player_has_looked()
    {
        game.Wait(2);
        Assert.True(events.ShowRedDot());
        events.TurnOffRedDot();
        game.Wait(2);
        Assert.False(events.ShowRedDot());
    }

    [Fact]
    public void A_run_knows_its_leaderboard()
    {
        var (picnic, rodeo) = (events.GetScheduleConfig(BareEvent.Picnic)!, events.GetScheduleConfig(BareEvent.Rodeo)!);
        Assert.Equal(("picnic7", "EventLeaderboardScore", 2, 1), (picnic.GetProgressionLeaderboardName(), picnic.GetProgressionLeaderboardScoreType(),
            picnic.GetProgressionLeaderboardTierIndexFromPosition(10, false), picnic.GetProgressionLeaderboardTierIndexFromPosition(10, true)));
        Assert.Equal(2, picnic.GetProgressionLeaderboardRewardGroup(false)!.Count);
        Assert.Null(rodeo.GetProgressionLeaderboardRewardGroup(true));
        Assert.Equal(("", "", 0),
            (rodeo.GetProgressionLeaderboardName(), rodeo.GetProgressionLeaderboardScoreType(), rodeo.GetProgressionLeaderboardTierIndexFromPosition(5, true)));
    }

    /// <summary>Ten days after its end a profile goes, and at once if nobody knows its run; never one whose end can't be read.</summary>
    [Theory]
    [InlineData("2027-03-17 23:59:58", true, "001;picnic 003;rodeo 005;endless notes")]
    [InlineData("2027-03-18 00:00:00", false, "003;rodeo 005;endless notes")]
    public void Profiles_of_runs_that_are_long_over_are_thrown_away(string time, bool leapsWhileClosed, string left)
    {
        game.Configs["user_events"] = game.Configs["user_events"]!.Replace("\"schedules\": [",
            """ "schedules": [{ "name": "005;endless", "templateName": "rodeo", "prereqs": [{ "type": "end", "date": "some day" }] }, """);
        foreach (var run in new[] { BareEvent.Picnic, BareEvent.Rodeo, "004;forgotten", "005;endless", "notes" })
            events.GetEventUserModel(run);
        var today = game.Now;
        if (leapsWhileClosed)
            game.Quit();
        game.Now = DateTime.Parse(time).AddYears(1); // The clock is wrong for three starts.
        for (var start = 0; start < 3; start++)
            game.Start().Wait(60).Quit();
        game.Now = today.AddDays(6);
        game.Start().Quit();
        game.Now = DateTime.Parse(time);
        game.Start();
        Assert.Equal(left, string.Join(' ', SessionManager.instance.CollectRecords().Keys.Except(["user", "account"]).Order(StringComparer.Ordinal)));
    }

    [Fact]
    public void A_profile_that_cannot_be_read_is_put_aside_before_a_new_one_takes_its_place()
    {
        SessionManager.instance.SetRecord(BareEvent.NextPicnic, """{ "counters": { "hats": 2 }, "items": 7 }""");
        Assert.Equal(2, events.GetEventUserModel(BareEvent.NextPicnic)!.counters!["hats"]);
        Bandwagon.Engine.SafeFile.FlushAll();
        Assert.Contains("\"items\": 7", File.ReadAllText(Assert.Single(Directory.GetFiles(game.Folder, "event.damaged-*"))));
    }

    [Fact]
    public void Who_begins_anew_begins_every_event_anew()
    {
        events.GetEventUserModel(BareEvent.Picnic)!.counters!["hats"] = 2;
        game.Save();
        SessionManager.instance.ResetUser();
        game.Wait(2);
        game.Start();
        Assert.Equal(0, events.GetEventUserModel(BareEvent.Picnic)!.counters!.GetValueOrDefault("hats"));
    }
}
