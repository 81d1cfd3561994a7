using System.Text.Json.Nodes;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>One campaign on several devices, whatever happens on the way to the backend.</summary>
public sealed class CloudSaveTests : DeviceTests
{
    [Theory]
    [InlineData(Road.Embedded)]
    [InlineData(Road.Hosted)]
    public void A_campaign_from_before_there_were_accounts_goes_on_and_comes_along_to_another_device(Road road)
    {
        Take(road);
        var phone = Device();
        File.WriteAllText(Path.Combine(phone.Folder, "user.json"),
            """{ "counters": { "progress": 7 }, "resources": { "Points": "50" }, "timers": { "createdAt": 1700000000, "savedAt": 1750000000 } }""");
        phone.Start();
        Assert.Equal((7, true, LoadContext.LocalStorage), (Progress, Backend.newlyCreated, SessionManager.instance.loadContext));
        var account = Backend.playFabId;
        SignIn(phone);
        Progress = 8;
        phone.Quit();

        var tablet = Device(phone);
        tablet.Now = phone.Now;
        tablet.Start();
        Assert.NotEqual(account, Backend.playFabId);
        Progress = 1;
        SignIn(tablet);
        Assert.Equal((account, 8), (Backend.playFabId, Progress));
        Assert.Equal("Ida", SessionManager.instance.GetDisplayName());
        Progress = 9;
        tablet.Quit();

        phone.Now = tablet.Now;
        phone.Start();
        Assert.Equal((account, 9, LoadContext.PlayFab), (Backend.playFabId, Progress, SessionManager.instance.loadContext));
        Assert.Empty(Directory.GetFiles(phone.Folder, "user.other*"));
    }

    [Theory]
    [InlineData(Road.Embedded, Trouble.Refused)]
    [InlineData(Road.Embedded, Trouble.CutOff)]
    [InlineData(Road.Embedded, Trouble.Twice)]
    [InlineData(Road.Embedded, Trouble.ExpiredTicket)]
    [InlineData(Road.Hosted, Trouble.Refused)]
    [InlineData(Road.Hosted, Trouble.CutOff)]
    [InlineData(Road.Hosted, Trouble.Late)]
    [InlineData(Road.Hosted, Trouble.Twice)]
    [InlineData(Road.Hosted, Trouble.Rubbish)]
    [InlineData(Road.Hosted, Trouble.ExpiredTicket)]
    public void Nothing_that_was_played_is_lost_to_trouble_at_a_login_or_a_save(Road road, Trouble trouble)
    {
        var way = Take(road);
        var game = Device().Start();
        Progress = 1;
        var isHarmless = trouble is Trouble.Twice or Trouble.Late;
        var isSilent = isHarmless || trouble == Trouble.ExpiredTicket;

        way.Expect("UpdateUserData", trouble, trouble, trouble);
        SessionManager.instance.SaveUserImmediately(() => { }, forceSave: false, forceUpdate: false);
        game.Wait(20);
        CloseAlert(game, isSilent);
        Assert.Equal(1, Progress);

        Progress = 2;
        game.Quit();
        way.Expect("LoginWithCustomID", trouble, trouble, trouble);
        game.Open().Wait(20);
        CloseAlert(game, isSilent);
        game.Start();
        Assert.Equal(2, Progress);
        Assert.Empty(Directory.GetFiles(game.Folder, "user.other*"));
        Assert.DoesNotContain(game.LogEntries, entry => entry.Message.Contains(SessionManager.instance.GetGuid()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_forced_save_reaches_the_account_at_once(bool forceUpdate)
    {
        Take(Road.Embedded);
        var game = Device().Start().Wait(60);
        Progress = 1;
        SessionManager.instance.SaveUserImmediately(null, forceSave: false, forceUpdate);
        game.Wait(2);
        Assert.Equal(forceUpdate, SessionManager.instance.GetTimeSinceCloudSave() < 5);
    }

    /// <summary>He had signed in at the publisher, and the game ended before the backend knew.</summary>
    [Theory]
    [InlineData("LoginWithCustomID")]
    [InlineData("LoginWithMarravista")]
    [InlineData("LinkMarravista")]
    public void A_guest_takes_his_campaign_along_to_his_account_however_often_the_line_fails(string call)
    {
        var way = Take(Road.Hosted);
        var game = Device().Start();
        Progress = 5;
        game.Wait(15);
        var account = Backend.playFabId;
        MarravistaManager.instance.publisher.SignUp("Ida");
        game.Kill();
        way.Expect(call, Trouble.Refused, Trouble.Refused, Trouble.Refused);
        game.Open().Wait(20);
        CloseAlert(game, isSilent: false);
        Assert.Equal((account, AuthContext.Marravista, 5), (Backend.playFabId, Backend.authContext, Progress));
    }

    /// <summary>It ran a year ahead, and what was saved then seems to be the newest for ever.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_clock_that_is_put_right_costs_nobody_his_progress(bool hasPost)
    {
        var way = Take(Road.Embedded);
        var game = Device().Start();
        var today = game.Now;
        game.Quit().Now = today.AddDays(365);
        game.Start();
        Progress = 1;
        game.Quit();
        game.Now = today.AddMinutes(5);
        game.Start();
        Progress = 2;
        way.Expect("UpdateUserData", [.. Enumerable.Repeat(Trouble.Refused, 9)]);
        game.Save();
        game.Wait(1).Kill();
        way.Expect("UpdateUserData");
        if (hasPost)
            File.WriteAllText(Path.Combine(game.SharedFolder, "cloud/inbox.json"), """{ "items": { "1": { "type": "AdminResource" } } }""");
        game.Start();
        Assert.Equal(2, Progress);
    }

    /// <summary>The other device's clock is slow, so what was played there last seems to be older.</summary>
    [Fact]
    public void Of_two_devices_whose_clocks_differ_the_one_that_was_played_last_counts()
    {
        Take(Road.Embedded);
        var phone = Device().Start();
        SignIn(phone);
        Progress = 1;
        phone.Quit();
        var tablet = Device(phone);
        tablet.Now = phone.Now.AddHours(-1);
        tablet.Start();
        SignIn(tablet);
        Progress = 2;
        tablet.Quit();
        phone.Start();
        Assert.Equal(2, Progress);
        Progress = 3;
        phone.Quit();
        tablet.Start().Wait(1);
        Assert.Equal((3, 0), (Progress, tablet.Dialogs.Length));
    }

    /// <summary>Its disk has lost the last record, and an older copy stands in for it.</summary>
    [Fact]
    public void A_backend_that_was_set_back_takes_nothing_along()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        for (Progress = 1; Progress < 4; Progress++)
            game.Quit().Start();
        game.Quit();
        File.Delete(Assert.Single(Directory.GetFiles(Path.Combine(game.SharedFolder, "cloud/players"), "*.json")));
        game.Start();
        Assert.Equal(4, Progress);
    }

    [Fact]
    public void What_the_player_has_answered_on_one_device_holds_on_all()
    {
        var way = Take(Road.Embedded);
        var phone = Device().Start();
        SignIn(phone);
        phone.Quit();
        var tablet = Device(phone).Start();
        SignIn(tablet);
        tablet.Wait(2);
        way.Expect("UpdateUserData", Trouble.Refused, Trouble.Refused, Trouble.Refused);
        Progress = 5;
        tablet.Quit();

        phone.Now = tablet.Now.AddHours(1);
        phone.Start();
        Progress = 6;
        phone.Quit();
        tablet.Now = phone.Now.AddHours(1);
        tablet.Start();
        Assert.Equal(5, Progress);
        Assert.Contains("\"progress\": 6", File.ReadAllText(Assert.Single(Directory.GetFiles(tablet.Folder, "user.other*"))));
        tablet.Wait(1).Answer("THIS ONE");
        foreach (var device in new[] { tablet, phone, tablet })
        {
            device.Quit().Start().Wait(1);
            Assert.Equal((5, 0), (Progress, device.Dialogs.Length));
        }
    }

    /// <summary>The game was left open here, and played on another device meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_campaign_that_was_played_elsewhere_meanwhile_is_not_written_over(bool isClosed)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        game.Quit().Start().Wait(60);
        PlayElsewhere(game, 50);
        game.Wait(1);
        Progress = 2;
        if (isClosed)
            game.Quit();
        else
            SessionManager.instance.SaveToAccount(() => { });
        game.Wait(5).Start().Wait(1);
        Assert.Equal((2, nameof(ConfirmDialog)), (Progress, Assert.Single(game.Dialogs)));
        game.Answer("THE OTHER");
        game.Wait(1).Start().Wait(1);
        Assert.Equal((50, 0), (Progress, game.Dialogs.Length));
        game.Quit().Start().Wait(1);
        Assert.Equal((50, 0), (Progress, game.Dialogs.Length));
    }

    /// <summary>He closes the game on the first question, and plays elsewhere once more.</summary>
    [Theory]
    [InlineData(2, "THIS ONE", "THIS ONE")]
    [InlineData(60, "THIS ONE", "THE OTHER")]
    [InlineData(60, "THE OTHER")]
    public void Who_played_on_elsewhere_is_asked_again_unless_he_has_chosen_that_campaign(int progress, params string[] answers)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 1;
        game.Quit().Start().Wait(60);
        foreach (var elsewhere in new[] { 50, 60 })
        {
            PlayElsewhere(game, elsewhere);
            game.Wait(1);
            Progress = 2;
            game.Quit().Start().Wait(1);
            Assert.Equal((2, nameof(ConfirmDialog)), (Progress, Assert.Single(game.Dialogs)));
        }
        foreach (var answer in answers)
        {
            game.Answer(answer);
            game.Wait(1).Start().Wait(1);
        }
        Assert.Equal((progress, 0), (Progress, game.Dialogs.Length));
        game.Quit().Start().Wait(1);
        Assert.Equal((progress, 0), (Progress, game.Dialogs.Length));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_with_a_campaign_of_his_own_is_asked_which_goes_on_in_his_account(bool takesOwn)
    {
        Take(Road.Embedded);
        var phone = Device().Start();
        SignIn(phone);
        Progress = 1;
        phone.Quit();

        var tablet = Device(phone);
        tablet.Now = phone.Now;
        tablet.Start();
        tablet.SetLevel(3);
        tablet.Give(ResourceType.PREMIUM, 500);
        Progress = 100;
        SignIn(tablet);
        var account = Backend.playFabId;
        tablet.Wait(1);
        Assert.Equal((1, nameof(ConfirmDialog)), (Progress, Assert.Single(tablet.Dialogs)));
        tablet.Kill().Start().Wait(1);
        Assert.Contains("running for Library Board", tablet.Dialog<ConfirmDialog>().messageText.Value);
        tablet.Answer(takesOwn ? "THE OTHER" : "THIS ONE");
        tablet.Wait(1);
        tablet.Start().Wait(1);
        (int, BigInteger, string, int) expected = takesOwn ? (100, 500, account, 0) : (1, 0, account, 0);
        Assert.Equal(expected, (Progress, tablet.Amount(ResourceType.PREMIUM), Backend.playFabId, tablet.Dialogs.Length));
        tablet.Quit();

        phone.Now = tablet.Now;
        phone.Start().Wait(1);
        Assert.Equal(expected, (Progress, phone.Amount(ResourceType.PREMIUM), Backend.playFabId, phone.Dialogs.Length));
        Assert.Empty(tablet.Errors);
    }

    [Fact]
    public void Whoever_plays_on_the_same_device_finds_his_own_campaign_again()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        Progress = 1;
        var first = MarravistaManager.instance.publisher.Account!;
        MarravistaManager.instance.publisher.SignUp("Gus");
        game.Wait(5);
        game.Start();
        Assert.Equal(0, Progress);
        Progress = 2;
        MarravistaManager.instance.publisher.SignIn(first);
        game.Wait(5);
        game.Start();
        Assert.Equal(1, Progress);
    }

    [Fact]
    public void A_lost_save_comes_back_from_the_account()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Progress = 3;
        game.Quit();
        foreach (var file in Directory.GetFiles(game.Folder, "user.json*"))
            File.Delete(file);
        game.Start();
        Assert.Equal((3, LoadContext.PlayFab), (Progress, SessionManager.instance.loadContext));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lost_account_is_made_anew_from_the_save(bool isMember)
    {
        Take(Road.Embedded);
        var game = Device().Start();
        if (isMember)
            SignIn(game);
        Progress = 3;
        game.Quit();
        Directory.Delete(Path.Combine(game.SharedFolder, "cloud"), recursive: true);
        game.Start();
        Assert.Equal((3, true), (Progress, Backend.newlyCreated));
        game.Quit().Start();
        Assert.Equal((3, false), (Progress, Backend.newlyCreated));
    }

    [Theory]
    [InlineData(Road.Embedded)]
    [InlineData(Road.Hosted)]
    public void An_operator_closes_the_game_and_opens_it_again_and_asks_for_a_new_version(Road road)
    {
        Take(road);
        var game = Device().Start();
        var title = Path.Combine(game.SharedFolder, "cloud/title.json");
        File.WriteAllText(title, """{ "AppDown": true }""");
        game.Wait(2 * SessionManager.instance.config!.pollTitleDataPeriod);
        AssertTold("AppDown");
        File.WriteAllText(title, """{ "AppDown": "perhaps", "ClientVersion": { "Android": { "version": "x" } } }""");
        DialogManager.instance.CloseActiveDialog();
        game.Wait(5);
        game.Start();

        File.WriteAllText(title, """{ "ClientVersion": { "Android": { "version": "999.1", "url": "https://example.org/new" } } }""");
        game.Quit().Open().Wait(5);
        AssertTold("AppUpdate");
        DialogManager.instance.CloseActiveDialog();
        game.Wait(1);
        Assert.Equal("https://example.org/new", Desktop.LastPage);
        AssertTold("AppUpdate");
    }

    [Theory]
    [InlineData(Road.Embedded)]
    [InlineData(Road.Hosted)]
    public void What_an_operator_sends_is_there_at_the_next_start_and_gone_once_it_is_claimed(Road road)
    {
        Take(road);
        var game = Device().Start();
        void Send(string file, string text) => File.WriteAllText(Path.Combine(game.SharedFolder, "cloud", file), text);
        const string Gift = """{ "type": "AdminResource", "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "10" } }] }""";
        Send($"inbox-{Backend.playFabId}.json", $$"""{ "items": { "1": {{Gift}}, "2": {{Gift}} } }""");
        Send($"readonly-{Backend.playFabId}.json", """{ "isCheater": true }""");
        game.Quit().Start();
        Assert.True(UserManager.instance.IsCheater());
        Assert.Equal(["1", "2"], InboxManager.instance.GetInboxItems(GameMode.Default)!.Keys);

        // One more comes while the game runs.
        Send($"inbox-{Backend.playFabId}.json", $$"""{ "items": { "1": {{Gift}}, "2": {{Gift}}, "3": {{Gift}} } }""");
        Assert.True(InboxManager.instance.ClaimInboxItem("1"));
        game.Wait(2).Kill().Start();
        Assert.Equal(["2", "3"], InboxManager.instance.GetInboxItems(GameMode.Default)!.Keys);
        Assert.Equal(10, ResourceManager.instance.GetResourceAmount("Premium"));

        // What he mistypes hides nothing else, and comes as soon as he has mended it.
        Send($"inbox-{Backend.playFabId}.json", $$"""{ "items": { "4": {{Gift.Replace("\"Resource\"", "\"Resorce\"")}} } }""");
        game.Quit().Start();
        Assert.True(InboxManager.instance.ClaimInboxItem("2"));
        Assert.Equal(["3"], InboxManager.instance.GetInboxItems(GameMode.Default)!.Keys);
        game.Save();
        Send($"inbox-{Backend.playFabId}.json", $$"""{ "items": { "2": {{Gift.Replace("10", "20")}}, "4": {{Gift}} } }""");
        game.Quit().Start();
        Assert.Equal(["3", "4"], InboxManager.instance.GetInboxItems(GameMode.Default)!.Keys);
    }

    /// <summary>A save from a time when each part of a profile was a record of its own.</summary>
    [Fact]
    public void Old_records_become_one()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        Backend.StartStep(Backend.UpdateUserData(new Dictionary<string, string> { ["counters"] = """{ "progress": 4 }""", ["flags"] = "{}" }, ["user"], false));
        game.Wait(1).Kill();
        foreach (var file in Directory.GetFiles(game.Folder, "user.json*"))
            File.Delete(file);
        game.Start();
        Assert.Equal(4, Progress);
        Progress = 5;
        game.Quit().Start();
        Assert.Equal(["user"], Backend.userData!.Keys);
    }

    /// <summary>The publisher tells of it just while the login looks after it.</summary>
    [Fact]
    public void A_new_name_is_told_once()
    {
        Take(Road.Embedded);
        var game = Device().Start();
        SignIn(game);
        Backend.accountInfo!.TitleInfo!.DisplayName = "";
        SessionManager.instance.UpdateDisplayName();
        SessionManager.instance.UpdateDisplayName();
        game.Wait(1);
        Assert.Equal("Ida", SessionManager.instance.GetDisplayName());
        Assert.Empty(game.Errors);
    }

    static void CloseAlert(HeadlessGame game, bool isSilent)
    {
        if (isSilent)
            Assert.False(DialogManager.instance.TryGetQueuedDialog<AlertDialog>(out _));
        else
            AssertTold("ConnectionError");
        DialogManager.instance.CloseActiveDialog();
        game.Wait(5);
        game.Start();
    }
}
