using System.Text.Json.Nodes;
using Bandwagon.Platform;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Which of two campaigns goes on: the one that descends from the other, or the one that the player chooses.</summary>
public sealed class DescentTests : DeviceTests
{
    /// <summary>He leaves one device as it is and goes on at another, then comes back.</summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("minimised")]
    [InlineData("left open")]
    public void A_campaign_that_nobody_touches_follows_the_one_that_is_played(string state)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        if (state == "closed")
            game.Quit();
        else if (state == "minimised")
            game.Minimise();
        else
            game.Wait(40);
        Assert.Equal(1, ProgressAt(game));
        PlayElsewhere(game, 50);
        game.Wait(3600).Restore().Wait(1);
        game.Start().Wait(1);
        Assert.Equal((50, 0), (Progress, game.Dialogs.Count(dialog => dialog == nameof(ConfirmDialog))));
        game.Quit();
        Assert.Equal(50, ProgressAt(game));
    }

    /// <summary>The campaign manager wins every office again that was won before.</summary>
    [Fact]
    public void Nor_does_a_helper_touch_the_campaign()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        game.SetLevel(12);
        game.Give("PermanentCandidateAutoElect", 1);
        var candidates = CandidateManager.instance;
        candidates.SelectCandidate(candidates.config!.candidates[0]);
        candidates.SetCandidateLevel(1);
        game.Wait(40);
        PlayElsewhere(game, 50);
        candidates.ModifyElectionProgress(candidates.electionGoal);
        game.Wait(40);
        Assert.Equal(2, candidates.GetCandidateLevel());
        game.Wait(600);
        Assert.Equal((50, 0), (Progress, game.Dialogs.Count(dialog => dialog == nameof(ConfirmDialog))));
    }

    /// <summary>The backend has answered just before, and the game hears of it afterwards.</summary>
    [Fact]
    public void What_was_read_before_a_pause_decides_nothing_after_it()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        game.Quit().Start();
        Progress = 2;
        game.World.Pause(true);
        Bandwagon.Engine.MainThread.AwaitWorkers(TimeSpan.FromSeconds(10));
        PlayElsewhere(game, 50);
        game.World.Pause(false);
        game.Wait(2);
        Assert.Equal((2, nameof(ConfirmDialog)), (Progress, Assert.Single(game.Dialogs)));
        game.Wait(600).Quit();
        Assert.Equal(50, ProgressAt(game));
    }

    [Fact]
    public void What_never_reached_the_account_waits_here_while_somebody_else_plays()
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        var ida = MarravistaManager.instance.publisher.Account!;
        game.SetLevel(3);
        Progress = 1;
        game.Quit().Start();
        Progress = 2;
        way.Expect("UpdateUserData", [.. Enumerable.Repeat(Trouble.Refused, 9)]);
        game.Quit().Start();
        MarravistaManager.instance.publisher.SignUp("Gus");
        way.Expect("UpdateUserData");
        game.Wait(5).Start().Quit();

        var other = Device(game).Start();
        MarravistaManager.instance.publisher.SignIn(ida);
        other.Wait(5).Start();
        Assert.Equal(1, Progress);
        Progress = 3;
        other.Quit();

        game.Start();
        MarravistaManager.instance.publisher.SignIn(ida);
        game.Wait(5).Start().Wait(1);
        Assert.Equal((2, nameof(ConfirmDialog)), (Progress, Assert.Single(game.Dialogs)));
        game.Answer("THE OTHER");
        game.Wait(1).Start();
        Assert.Equal(3, Progress);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("7")]
    [InlineData("rubbish")]
    [InlineData("""{ "user": null }""")]
    [InlineData("""{ "counters": 7, "timers": { "savedAt": 1900000000 } }""")]
    [InlineData("""{ "timers": { "savedAt": 1900000000 } }""")]
    [InlineData("""{ "counters": { "progress": 9 }, "uploads": { "a": 1 }, "resources": { "Poi""")]
    public void A_record_that_makes_no_sense_takes_no_campaigns_place(string record)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 5;
        game.Quit();
        for (var isOpen = false; ; isOpen = true)
        {
            WriteAccount(game, record);
            if (isOpen)
                SessionManager.instance.SaveToAccount(() => { });
            game.Start().Wait(2);
            Assert.Equal((5, 0), (Progress, game.Dialogs.Length));
            Assert.Equal(5, ProgressAt(game));
            if (isOpen)
                break;
        }
        Assert.InRange(Directory.GetFiles(game.Folder, "user.unread*").Length, record.StartsWith("{ \"counters\"") ? 1 : 0, 1);
    }

    /// <summary>On a device that has no save of its own.</summary>
    [Theory]
    [InlineData("""{ "counters": { "progress": 5 }, "gameLogs": 7 }""", 5)]
    [InlineData("""{ "counters": { "progress": 5 }, "uploads": { "a": null } }""", 5)]
    [InlineData("rubbish", 0)]
    public void What_can_be_read_of_the_only_campaign_goes_on(string record, int progress)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        game.Quit();
        WriteAccount(game, record);
        foreach (var file in Directory.GetFiles(game.Folder, "user.json*"))
            File.Delete(file);
        game.Start().Wait(1);
        Assert.Equal(progress, Progress);
        Assert.Equal(record, File.ReadAllText(Assert.Single(Directory.GetFiles(game.Folder, "user.unread*"))).Split('\n', 2)[1]);
        Assert.Equal(progress > 0 ? 1 : 0, game.Dialogs.Count(dialog => dialog == nameof(AlertDialog)));
    }

    /// <summary>Reading tells the truth meanwhile.</summary>
    [Theory]
    [InlineData("nothing")]
    [InlineData("no records")]
    [InlineData("an old state")]
    public void A_login_that_tells_less_than_a_reading_is_not_repeated(string answer)
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        Progress = 5;
        game.Quit();
        var old = ReadAccount(game);
        PlayElsewhere(game, 50);
        AnswerLogin(way, answer == "nothing" ? null : answer == "no records" ? [] : new() { ["user"] = new() { Value = old } });
        way.Calls.Clear();
        game.Start().Wait(700);
        game.Start();
        Assert.Equal((50, 0), (Progress, game.Dialogs.Count(dialog => dialog is nameof(ConfirmDialog) or nameof(AlertDialog))));
        Assert.InRange(way.Calls.Count(call => call == "LoginWithCustomID"), 1, 3);
    }

    /// <summary>The disk has lost what was saved last, but the account has it.</summary>
    [Fact]
    public void An_older_state_of_the_same_play_gives_way_without_a_question()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        game.Quit().Start();
        Progress = 2;
        game.Save();
        var older = File.ReadAllBytes(Path.Combine(game.Folder, "user.json"));
        Progress = 3;
        game.Quit();
        foreach (var file in Directory.GetFiles(game.Folder, "user.json*"))
            File.Delete(file);
        File.WriteAllBytes(Path.Combine(game.Folder, "user.json"), older);
        game.Start().Wait(1);
        Assert.Equal((3, 0), (Progress, game.Dialogs.Length));
    }

    /// <summary>The login tells an old state, so that only the next reading finds it.</summary>
    [Fact]
    public void What_is_found_while_the_game_still_starts_is_asked_once()
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        game.Quit().Start();
        Progress = 2;
        game.Save();
        game.Kill();
        AnswerLogin(way, new() { ["user"] = new() { Value = ReadAccount(game) } });
        PlayElsewhere(game, 50);
        game.Start().Wait(2);
        Assert.Equal((2, nameof(ConfirmDialog)), (Progress, Assert.Single(game.Dialogs)));
    }

    /// <summary>Saves from before uploads had names, by the times at which they were saved.</summary>
    /// <param name="here">The one on this device.</param>
    /// <param name="known">What its device has last seen at the backend.</param>
    /// <param name="there">The one at the backend.</param>
    /// <param name="isNewThere">Another device has brought it to this version already.</param>
    /// <param name="found">The progress that goes on.</param>
    /// <param name="asks">The player is asked about the other.</param>
    [Theory]
    [InlineData(300, 300, 300, false, 1, false)]
    [InlineData(400, 300, 300, false, 1, false)]
    [InlineData(300, 300, 500, false, 2, false)]
    [InlineData(300, 300, 300, true, 2, false)]
    [InlineData(300, 300, 200, false, 1, true)]
    [InlineData(400, 300, 500, false, 2, true)]
    [InlineData(600, 300, 500, false, 1, true)]
    [InlineData(400, 300, 300, true, 1, true)]
    public void Old_saves_go_on_without_a_needless_question(int here, int known, int there, bool isNewThere, int found, bool asks)
    {
        const int Start = 1_800_000_000;
        Take(Road.Embedded);
        var game = Device().Start();
        game.SetLevel(1);
        Progress = 1;
        game.Quit();
        var path = Path.Combine(game.Folder, "user.json");
        var save = JsonNode.Parse(File.ReadAllText(path).Split('\n', 2)[1])!;
        var user = save["user"]!.AsObject();
        user.Remove("uploads");
        user["timers"]!["savedAt"] = Start + there;
        if (there != here || isNewThere)
            user["counters"]!["progress"] = 2;
        if (isNewThere)
            user["uploads"] = new JsonObject { ["savedAt" + (Start + there)] = 1, ["elsewhere"] = 1 };
        WriteAccount(game, user.ToJsonString());
        user.Remove("uploads");
        user["timers"]!["savedAt"] = Start + here;
        user["counters"]!["progress"] = 1;
        var id = save["account"]!["id"]!.DeepClone();
        save["account"] = new JsonObject { ["id"] = id, ["version"] = 3, ["savedAt"] = Start + known, ["sentAt"] = Start + known };
        foreach (var file in Directory.GetFiles(game.Folder, "user.json*"))
            File.Delete(file);
        File.WriteAllText(path, save.ToJsonString());
        game.Start().Wait(1);
        Assert.Equal((found, asks), (Progress, game.Dialogs.Contains(nameof(ConfirmDialog))));
    }

    static void AnswerLogin(CloudRoad way, Dictionary<string, UserDataRecord>? records) => way.Answers["LoginWithCustomID"] = right => new LoginResult
    {
        PlayFabId = ((LoginResult)right).PlayFabId,
        SessionTicket = ((LoginResult)right).SessionTicket,
        InfoResultPayload = new() { UserDataVersion = 7, UserData = records },
    };

    static int ProgressAt(HeadlessGame game) => (int)JsonNode.Parse(ReadAccount(game))!["counters"]!["progress"]!;
}
