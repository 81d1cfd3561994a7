using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Bandwagon.Platform;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Accounts that are lost, damaged, closed or taken by somebody else, and backends that answer nonsense. The campaign outlives them all.</summary>
public sealed class AccountTests : DeviceTests
{
    /// <summary>Whatever says too little of who has logged in would make him a new player, here and there.</summary>
    [Theory]
    [InlineData("no id")]
    [InlineData("no payload")]
    public void A_login_that_makes_no_sense_is_a_failed_one(string answer)
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        Progress = 5;
        game.Quit();
        way.Answers["LoginWithCustomID"] = right => new LoginResult
        {
            PlayFabId = answer == "no id" ? "" : ((LoginResult)right).PlayFabId,
            SessionTicket = ((LoginResult)right).SessionTicket,
            InfoResultPayload = answer == "no payload" ? null! : new() { UserDataVersion = ((LoginResult)right).InfoResultPayload.UserDataVersion },
        };
        game.Open().Wait(20);
        AssertTold("ConnectionError");
        way.Answers.Clear();
        DialogManager.instance.CloseActiveDialog();
        game.Wait(5).Start();
        Assert.Equal(5, Progress);
        Assert.Contains("\"progress\": 5", Backend.userData!["user"].Value);
        Assert.Empty(Directory.GetFiles(game.Folder, "user*other*"));
    }

    /// <summary>The folder of the saves came to another computer alone, or the disk has lost something.</summary>
    [Theory]
    [InlineData("shared", "all accounts")]
    [InlineData("shared/cloud", "those of the backend")]
    [InlineData("shared/accounts.json", "those of the publisher")]
    [InlineData("preferences", "who has signed in")]
    public void A_member_goes_on_with_the_campaign_that_lies_here(string lost, string what)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        game.SetLevel(3);
        Progress = 5;
        game.Quit();
        var path = Path.Combine(game.Folder, lost);
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
        foreach (var file in Directory.GetFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path) + "*"))
            File.WriteAllText(file, "rubbish");
        game.Start().Wait(1);
        Assert.True(Progress == 5, $"Without {what} a new game began.");
        Assert.Empty(game.Dialogs);
        game.Quit().Start();
        Assert.Equal(5, Progress);
        SignIn(game);
        Assert.Equal((5, false), (Progress, MarravistaManager.instance.isGuest));
    }

    [Fact]
    public void Whoever_comes_back_after_the_accounts_were_lost_finds_his_own_campaign()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        Progress = 1;
        var publisher = MarravistaManager.instance.publisher;
        var ida = publisher.Account!;
        publisher.SignUp("Gus");
        game.Wait(5).Start();
        Progress = 2;
        game.Quit();
        Directory.Delete(Path.Combine(game.SharedFolder, "cloud"), recursive: true);
        game.Start();
        Assert.Equal(2, Progress);
        MarravistaManager.instance.publisher.SignIn(ida);
        game.Wait(5).Start();
        Assert.Equal(1, Progress);
    }

    /// <summary>He had it already, or the power failed after he had paid. He comes back once more, and also gets it but once.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_guest_has_paid_for_comes_along_when_he_signs_in(bool hadIt)
    {
        Take(Road.Embedded);
        var home = Device().Start();
        SignIn(home);
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 3, GameMode.Default);
        Progress = 1;
        home.Quit();
        var game = Device(home);
        game.Now = home.Now.AddHours(1);
        game.Start().Wait(1);
        new SafeFile(DataFolder.File("store")).Write($"t1 {IAPManager.GetFullBundleName("war_chest")} 0 {UserManager.instance.payerNote}\n");
        if (hadIt)
        {
            game.Kill().Start().Wait(3);
            Assert.Equal((0, 25), (Progress, game.Amount(ResourceType.PREMIUM)));
        }
        Preferences.SetText("publisherAccount", $"{MarravistaManager.instance.publisher.Accounts[0].Id}"); // As signing in does.
        game.Kill().Start().Wait(3);
        Assert.Equal((1, 25), (Progress, game.Amount(ResourceType.PREMIUM)));
        game.Quit().Start().Wait(3);
        Assert.Equal((1, 25), (Progress, game.Amount(ResourceType.PREMIUM)));
    }

    /// <summary>A hosted backend may not know whom this computer has signed up.</summary>
    [Fact]
    public void Whoever_the_backend_does_not_know_is_told_and_signs_out_again()
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        game.SetLevel(3);
        Progress = 5;
        way.Answers["LoginWithMarravista"] = way.Answers["LinkMarravista"] = _ => throw new CloudException(CloudErrorCode.InvalidMarravistaToken, "Who?");
        MarravistaManager.instance.ShowRegistrationBox();
        game.Wait(1).Tap("SIGN IN");
        game.Wait(5);
        AssertTold("NameUnknown");
        game.Quit().Open().Wait(20);
        AssertTold("NameUnknown");
        AccountWindow.instance.OnSignOutClick();
        AccountWindow.instance.OnCloseClick();
        game.Wait(1);
        DialogManager.instance.CloseActiveDialog();
        game.Wait(5).Start();
        Assert.Equal((5, true), (Progress, MarravistaManager.instance.isGuest));
    }

    [Fact]
    public void What_the_sponsors_owe_somebody_reaches_nobody_else()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        var ida = MarravistaManager.instance.publisher.Account!;
        AdManager.instance.DisplayOfferWall(null);
        game.Wait(1).Tap("AdWallOffer/watchButton");
        game.Wait(14).Tap("closeButton");
        game.Wait(1);
        game.Kill().Start();
        Assert.Equal(0, GoldAfter(() => MarravistaManager.instance.publisher.SignUp("Gus")));
        Assert.Equal(6, GoldAfter(() => MarravistaManager.instance.publisher.SignIn(ida)));

        BigInteger GoldAfter(Action signIn)
        {
            signIn();
            game.Wait(5).Start().Wait(100);
            game.CloseDialogs();
            return game.Wait(1).Amount(ResourceType.PREMIUM);
        }
    }

    [Fact]
    public void Who_has_no_account_gets_nothing_that_others_have_paid_for()
    {
        var game = Device();
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(game.SharedFolder).FullName, "cloud"), "Nobody can keep accounts here.");
        game.Start();
        Assert.Equal((false, true), (UserManager.IsPayer("1800000000/SOMEBODY"), UserManager.IsPayer(UserManager.instance.payerNote)));
        Assert.EndsWith("/", UserManager.instance.payerNote);
    }

    /// <summary>It began without the backend, and seems to be the newer one.</summary>
    [Fact]
    public void A_new_game_gives_way_to_the_campaign_of_the_account()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 3, GameMode.Default);
        Progress = 5;
        game.Quit();
        var save = JsonNode.Parse(File.ReadAllText(Path.Combine(game.Folder, "user.json")).Split('\n', 2)[1])!;
        foreach (var file in Directory.GetFiles(game.Folder, "user.json*"))
            File.Delete(file);
        save["user"] = new JsonObject { ["timers"] = new JsonObject { [TimerKey.SAVED_AT] = 1_900_000_000 } };
        save["account"] = new JsonObject();
        File.WriteAllText(Path.Combine(game.Folder, "user.json"), save.ToJsonString());
        game.Start();
        Assert.Equal(5, Progress);
        Assert.Contains("\"progress\": 5", Backend.userData!["user"].Value);
    }

    [Fact]
    public void A_campaign_that_the_disk_refuses_to_keep_gives_way_to_no_other()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        var ida = MarravistaManager.instance.publisher.Account!;
        Progress = 1;
        game.Quit();
        var other = Device(game).Start();
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CANDIDATE_ELECTED, 3, GameMode.Default);
        Progress = 2;
        var waiting = Directory.CreateDirectory(Path.Combine(other.Folder, $"user-{Backend.playFabId}.json.new")).FullName;
        MarravistaManager.instance.publisher.SignIn(ida);
        other.Wait(10);
        AssertTold("SaveFailed");
        Assert.Equal(2, Progress);
        Directory.Delete(waiting);
        DialogManager.instance.CloseActiveDialog();
        other.Wait(5).Start().Wait(1);
        Assert.Equal((1, nameof(ConfirmDialog)), (Progress, Assert.Single(other.Dialogs)));
    }

    [Fact]
    public void The_backend_keeps_what_this_game_does_not_know()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Backend.StartStep(Backend.UpdateUserData(new Dictionary<string, string>
        {
            ["season_pass"] = """{ "level": 3 }""", ["note"] = "plain text", ["inbox"] = """{ "items": { "1": """, ["001;fair"] = "{}", ["counters"] = "{}",
        }, null, false));
        game.Wait(1).Quit();
        for (var start = 0; start < 3; start++)
        {
            game.Start();
            SessionManager.instance.SetRecord("inbox", """{ "items": { "7": { "type": "AdminResource" } } }""");
            Progress++;
            game.Quit();
            game.Now = game.Now.AddHours(-1); // Then the moments in all profiles are moved.
            foreach (var file in start == 0 ? Directory.GetFiles(game.Folder, "user.json*") : [])
                File.Delete(file); // Then the backend's records are read.
        }
        game.Start();
        string[] known = ["inbox", "note", "season_pass", "user", "001;fair", "counters"];
        Assert.Equal(known[..4], known.Intersect(Backend.userData!.Keys));
        Assert.Equal(("""{ "items": { "1": """, """{ "level": 3 }"""), (Backend.userData["inbox"].Value, Backend.userData["season_pass"].Value));
    }

    [Fact]
    public void The_backend_hears_of_a_claim_at_once_in_its_own_words()
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        const string Gift = """{ "type": "AdminResource", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "10" } }] }""";
        File.WriteAllText(Path.Combine(game.SharedFolder, "cloud/inbox.json"), $$"""{ "items": { "1": {{Gift}}, "2": {{Gift}} } }""");
        game.Quit().Start().Wait(20);
        way.Calls.Clear();
        Assert.True(InboxManager.instance.ClaimInboxItem("1"));
        game.Wait(1);
        Assert.Contains("UpdateUserData", way.Calls);
        Backend.StartStep(Backend.GetUserData());
        game.Wait(1);
        var left = JsonNode.Parse(Backend.userData!["inbox"].Value!)!["items"]!.AsObject();
        Assert.Equal(("2", (int)RewardType.Resource), (Assert.Single(left).Key, (int)left["2"]!["rewards"]![0]!["type"]!));
    }

    [Theory]
    [InlineData(1_803_902_400_000)]
    [InlineData(12)]
    [InlineData(-1)]
    public void What_can_be_no_time_sets_no_clock(long time)
    {
        var way = Take(Road.Embedded);
        way.Answers["ExecuteCloudScript"] = _ => new ExecuteCloudScriptResult { FunctionResult = new JsonObject { ["serverTime"] = time } };
        var game = Device().Open().Wait(20);
        AssertTold("ConnectionError");
        way.Answers.Clear();
        DialogManager.instance.CloseActiveDialog();
        game.Wait(5).Start();
        Assert.InRange(TimeManager.instance.serverTime, 1_803_902_400, 1_803_902_500);
        Assert.True(game.Amount(ResourceType.POINTS) < 1000, "Income was paid for a time that never passed.");
    }

    [Theory]
    [InlineData("UpdateUserData", true)]
    [InlineData("ExecuteCloudScript", false)]
    public void Tickets_that_are_never_accepted_are_told_of_once_and_asked_for_ever_less(string call, bool canPlay)
    {
        var way = Take(Road.Embedded);
        way.Expect(call, [.. Enumerable.Repeat(Trouble.ExpiredTicket, 1000)]);
        var game = Device().Open();
        SessionManager.instance.Touch();
        game.Wait(60);
        AssertTold("ConnectionError");
        Assert.InRange(way.Calls.Count(asked => asked == "LoginWithCustomID"), 3, 5);
        DialogManager.instance.CloseActiveDialog();
        way.Calls.Clear();
        game.Wait(3600);
        Assert.InRange(way.Calls.Count(asked => asked == "LoginWithCustomID"), 1, 8);
        Assert.Equal(canPlay, GameManager.IsReady() && !DialogManager.instance.TryGetQueuedDialog<AlertDialog>(out _));
        way.Expect(call);
        DialogManager.instance.CloseActiveDialog();
        game.Wait(3600);
        Assert.True(GameManager.IsReady());
    }

    [Fact]
    public void Without_a_folder_for_accounts_the_game_goes_on_and_says_which()
    {
        var game = Device();
        File.WriteAllText(game.SharedFolder, "in the way");
        game.Start().Wait(1);
        Assert.Contains(game.SharedFolder, game.Read("alertMessage"));
        game.Answer("OK");
        Progress = 3;
        game.Quit();
        File.Delete(game.SharedFolder);
        game.Start().Wait(1);
        Assert.Equal((3, true, 0), (Progress, Backend.IsClientLoggedIn(), game.Dialogs.Length));

        // It may also go while somebody plays.
        Directory.Delete(game.SharedFolder, recursive: true);
        File.WriteAllText(game.SharedFolder, "in the way");
        SessionManager.instance.SaveToAccount(() => { });
        game.Wait(20);
        Assert.Equal((true, nameof(AlertDialog)), (GameManager.IsReady(), Assert.Single(game.Dialogs)));
    }

    [Fact]
    public void Save_now_brings_the_account_up_to_date()
    {
        var way = Take(Road.Embedded);
        var game = Device().Start().Wait(60);
        game.ShowPage("more");
        game.Wait(2);
        Progress = 7;
        way.Calls.Clear();
        game.Tap("SAVE NOW");
        game.Wait(2);
        Assert.Contains("UpdateUserData", way.Calls);
        Backend.StartStep(Backend.GetUserData());
        game.Wait(1);
        Assert.Contains("\"progress\": 7", Backend.userData!["user"].Value);
        Assert.False(Button.Interactable);
        game.Wait(12);
        Assert.True(Button.Interactable);
    }

    /// <summary>Also when the game starts anew right after the first login, and when another campaign takes the place of the guest's.</summary>
    [Fact]
    public void The_operators_hear_once_that_somebody_plays_and_that_a_guest_has_signed_in()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        var ida = MarravistaManager.instance.publisher.Account!;
        game.Quit();
        File.Delete(Path.Combine(game.SharedFolder, "cloud/events.jsonl"));

        var other = Device(game).Open();
        GameManager.instance.StartStep(GameManager.instance.HardRestart(false));
        other.Start().Wait(1);
        MarravistaManager.instance.publisher.SignIn(ida);
        other.Wait(5).Start().Wait(1).Quit();
        var events = File.ReadAllLines(Path.Combine(game.SharedFolder, "cloud/events.jsonl"));
        Assert.Single(events, line => line.Contains("player_started_session"));
        Assert.Single(events, line => line.Contains("player_migrated_anon_account"));
    }

    static Button Button => World.Current.Find<MoreDialog>()!.m_cloudSaveButton;
}
