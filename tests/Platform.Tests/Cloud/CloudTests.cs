/*
 * Holds one set of tests that each way to the backend must pass. CloudTests has the shared tests
 * and asks only through ICloud; LocalCloudTests hands it the LocalCloud itself, while
 * HostedCloudTests puts a CloudServer and a HostedCloud in between. The backend keeps its data in
 * _files and takes its time from _now, so a test can start a second backend on the same data,
 * write an operator's files or move the clock. Tickets come from LogIn, and ErrorOf gives the code
 * of a request that must fail.
 */
using System.Text.Json.Nodes;
using Bandwagon.Drive;
using Xunit;

namespace Bandwagon.Platform.Tests;

/// <summary>What every backend answers, whether it is asked directly or over the network.</summary>
public abstract class CloudTests
{
    private readonly MemoryFiles _files = new();
    private DateTime _now = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Calls the overridden Reach before a derived constructor body has run. This works because C#
    /// runs the field initializers of derived classes before the base constructor, so _open in
    /// HostedCloudTests exists by now.
    /// </summary>
    protected CloudTests() => Cloud = Reach(MakeBackend());

    protected ICloud Cloud { get; private set; }

    [Fact]
    public void An_account_is_reached_by_each_id_that_leads_to_it_and_by_no_other()
    {
        var guest = LogIn("phone", create: true);
        Assert.True(guest.NewlyCreated);
        Assert.Equal(guest.PlayFabId, LogIn("phone").PlayFabId);
        // Without the wish to create an account, an unknown id is an error and leaves nothing
        // behind.
        Assert.Equal(CloudErrorCode.AccountNotFound, ErrorOf(new LoginWithCustomID("", "tablet", false), ""));

        Cloud.Answer(new LinkCustomID("tablet"), guest.SessionTicket);
        Cloud.Answer(new LinkMarravista("7", "token of 7"), guest.SessionTicket);
        Assert.Equal(guest.PlayFabId, LogIn("tablet").PlayFabId);
        var signedIn = Cloud.Answer(new LoginWithMarravista("", "7", "token of 7", false), "");
        Assert.Equal((guest.PlayFabId, "Seven"), (signedIn.PlayFabId, signedIn.InfoResultPayload.AccountInfo!.MarravistaInfo!.MarravistaName));

        var other = LogIn("other", create: true).SessionTicket;
        // An id that already leads to one account can't be taken over by another; the two kinds of
        // id have error codes of their own.
        Assert.Equal(CloudErrorCode.LinkedIdentifierAlreadyClaimed, ErrorOf(new LinkCustomID("tablet"), other));
        Assert.Equal(CloudErrorCode.LinkedAccountAlreadyClaimed, ErrorOf(new LinkMarravista("7", "token of 7"), other));
        // The token belongs to another id, so FindMarravistaName returns null, and the wish to
        // create an account doesn't help.
        Assert.Equal(CloudErrorCode.InvalidMarravistaToken, ErrorOf(new LoginWithMarravista("", "7", "token of 8", true), ""));

        Cloud.Answer(new UnlinkCustomID("tablet"), guest.SessionTicket);
        Assert.Equal(CloudErrorCode.AccountNotFound, ErrorOf(new LoginWithCustomID("", "tablet", false), ""));
    }

    [Fact]
    public void Records_are_there_for_the_next_login_and_their_version_rises_with_each_writing()
    {
        var first = LogIn("phone", create: true);
        Assert.Equal((0u, 0), (first.InfoResultPayload.UserDataVersion, first.InfoResultPayload.UserData!.Count));
        // Line breaks, escaped quotes and a letter beyond ASCII have to come back character for
        // character.
        var odd = "{\n \"money\": \"1e30\", \"quote\": \"\\\"ü\\\"\" }";
        var written = Cloud.Answer(new UpdateUserData(new Dictionary<string, string> { ["user"] = odd, ["fair"] = "{}" }, null), first.SessionTicket).DataVersion;
        var removed = Cloud.Answer(new UpdateUserData(null, ["fair"]), first.SessionTicket).DataVersion;
        // Removing a record raises the version just as writing one does.
        Assert.True(first.InfoResultPayload.UserDataVersion < written && written < removed);

        // The backend itself may be started anew meanwhile.
        Cloud = Reach(MakeBackend());
        // Tickets end with the backend that gave them, while accounts and records live on in
        // _files.
        Assert.Equal(CloudErrorCode.InvalidTicket, ErrorOf(new GetUserData(), first.SessionTicket));
        var next = LogIn("phone");
        Assert.Equal((removed, odd), (next.InfoResultPayload.UserDataVersion, Assert.Single(next.InfoResultPayload.UserData!).Value.Value));

        var many = Enumerable.Range(0, 9).ToDictionary(i => $"{i}", _ => "");
        // Nine records to write and two to remove count together, and 11 are too many. The nine
        // alone are accepted below and fail only at the full disk.
        Assert.Equal(CloudErrorCode.InvalidParams, ErrorOf(new UpdateUserData(many, ["a", "b"]), next.SessionTicket));
        _files.IsDiskFull = true;
        Assert.Equal(CloudErrorCode.Unknown, ErrorOf(new UpdateUserData(many, null), next.SessionTicket));
        // The writing that failed has left the version where it was.
        Assert.Equal(removed, Cloud.Answer(new GetUserData(), next.SessionTicket).DataVersion);
    }

    [Fact]
    public void What_an_operator_writes_holds_at_once_and_his_slips_change_nothing()
    {
        var ticket = LogIn("phone", create: true).SessionTicket;
        // Asks anew at each call with the same ticket, so a change by the operator shows without
        // another login.
        Dictionary<string, string> Title() => Cloud.Answer(new GetTitleData(), ticket).Data;
        // Comes from the TitleData in the settings, as no file has been written yet. Values that
        // aren't strings arrive as their JSON text.
        Assert.Equal("false", Title()["AppDown"]);
        _files.Handwritten["title.json"] = """{ "AppDown": true, "ClientVersion": { "Android": { "version": "2.0" } } }""";
        Assert.Equal(("true", """{"Android":{"version":"2.0"}}"""), (Title()["AppDown"], Title()["ClientVersion"]));
        _files.Handwritten["title.json"] = """{ "AppDown": fal""";
        // The file now breaks off in the middle of a value, so the last one that could be read
        // stays in force.
        Assert.Equal("true", Title()["AppDown"]);
    }

    [Theory]
    [InlineData("""{ "v2": { "maxUsersPerleaderboard": 20 } }""", 20)]
    [InlineData("""{ "v2": { "maxUsersPerleaderboard": 2147483647 } }""", 1000)]
    [InlineData("""{ "v2": { "maxUsersPerleaderboard": "many" } }""", 50)]
    [InlineData("\"v2\"", 50)]
    public void A_board_is_as_long_as_he_says_if_that_makes_sense(string system, int length)
    {
        var ticket = LogIn("phone", create: true).SessionTicket;
        _files.Handwritten["title.json"] = $$"""{ "LeaderboardSystem": {{system}} }""";
        // Level 3 reached five hours after the start, put together in the way that Push does in
        // the test of an event's board.
        var arguments = new JsonObject { ["leaderboard_name"] = "fair1", ["value"] = 32_574_000 };
        Cloud.Answer(new ExecuteCloudScript("PushEventScore", arguments), ticket);
        // Two days give the board time to fill up to its length.
        _now = _now.AddDays(2);
        var board = Cloud.Answer(new ExecuteCloudScript("PullEventLeaderboard", arguments), ticket).FunctionResult!["value"]!;
        // The result is a string that holds a JSON array with two entries for each player, hence
        // the half. A number that is too large is cut to 1000, and one that can't be used gives
        // way to 50.
        Assert.Equal(length, JsonNode.Parse((string)board!)!.AsArray().Count / 2);
    }

    /// <summary>What cannot be read may still be mended by hand.</summary>
    [Fact]
    public void A_gift_waits_while_the_players_inbox_is_damaged()
    {
        LogIn("phone", create: true);
        const string Damaged = """{ "items": { "1": """;
        Cloud.Answer(new UpdateUserData(new Dictionary<string, string> { ["inbox"] = Damaged }, null), LogIn("phone").SessionTicket);
        _files.Handwritten["inbox.json"] = """{ "items": { "100": { "type": "AdminItem" } } }""";
        // The login hands back the damaged text as it is; adding the gift would have meant
        // overwriting it.
        Assert.Equal(Damaged, LogIn("phone").InfoResultPayload.UserData!["inbox"].Value);
        Cloud.Answer(new UpdateUserData(null, ["inbox"]), LogIn("phone").SessionTicket);
        // With the damaged record gone, the next login starts a new inbox and puts the waiting
        // gift in.
        Assert.Contains("100", LogIn("phone").InfoResultPayload.UserData!["inbox"].Value);
    }

    [Fact]
    public void A_gift_arrives_once_however_often_the_player_logs_in_and_only_where_it_was_sent()
    {
        var mine = LogIn("mine", create: true);
        _files.Handwritten["inbox.json"] = """{ "items": { "100": { "type": "AdminItem" } } }""";
        _files.Handwritten[$"inbox-{mine.PlayFabId}.json"] = """{ "items": { "200": { "type": "AdminResource" } } }""";
        // Each call is a login, and it is at login that gifts are put into the inbox.
        JsonObject Inbox(string who) => JsonNode.Parse(LogIn(who, create: true).InfoResultPayload.UserData!["inbox"].Value!)!["items"]!.AsObject();
        Assert.Equal(["100", "200"], Inbox("mine").Select(item => item.Key));
        Assert.Equal(["100"], Inbox("other").Select(item => item.Key));

        // One is claimed, and a new one comes.
        Cloud.Answer(new UpdateUserData(new Dictionary<string, string> { ["inbox"] = """{ "items": { "200": { "type": "AdminResource" } } }""" }, null),
            LogIn("mine").SessionTicket);
        _files.Handwritten["inbox.json"] = """{ "items": { "100": { "type": "AdminItem" }, "300": { "type": "AdminItem" } } }""";
        // Gift 100 is still in the operator's file but doesn't return, so what has been delivered
        // is remembered apart from what the inbox holds. Gift 200, which the player kept, isn't
        // doubled.
        Assert.Equal(["200", "300"], Inbox("mine").Select(item => item.Key));
    }

    [Fact]
    public void Functions_and_names_answer_and_unknown_ones_are_refused()
    {
        var ticket = LogIn("phone", create: true).SessionTicket;
        // The start of the fixed clock in Unix seconds.
        Assert.Equal(1_803_902_400, (int)Cloud.Answer(new ExecuteCloudScript("getServerTime", null), ticket).FunctionResult!["serverTime"]!);
        Assert.Equal(CloudErrorCode.InvalidParams, ErrorOf(new ExecuteCloudScript("giveMoney", new JsonObject()), ticket));
        Assert.Equal("Gus", Cloud.Answer(new UpdateUserTitleDisplayName("Gus"), ticket).DisplayName);
        Assert.Equal("Gus", LogIn("phone").InfoResultPayload.AccountInfo!.TitleInfo!.DisplayName);
        Cloud.Answer(new WritePlayerEvent("player_retired_game", new JsonObject { ["candidateLevel"] = 12 }, null), ticket);
        // Events is filled through WriteEvent in the settings, one text for each event.
        Assert.Contains("\"candidateLevel\":12", Assert.Single(Events));
    }

    [Fact]
    public void Whoever_gets_further_passes_others_and_whoever_stops_playing_is_passed()
    {
        var me = LogIn("phone", create: true);
        // Within this test the name means this local function and not the method that leads to the
        // backend.
        void Reach(int office) => Cloud.Answer(new UpdatePlayerStatistics([new() { StatisticName = "offices", Value = office }]), me.SessionTicket);
        List<PlayerLeaderboardEntry> Around() => Cloud.Answer(new GetLeaderboardAroundPlayer("offices", 7), me.SessionTicket).Leaderboard;
        int Place() => Around().Single(entry => entry.PlayFabId == me.PlayFabId).Position;
        // Until the player has reported a value there is no board around him.
        Assert.Empty(Around());

        Reach(20);
        var before = Place();
        Reach(47);
        var place = Place();
        // Positions count from the top, so a smaller one is better.
        Assert.True(place < before);
        // The player is in the middle of the seven, with three before him and three behind: at
        // place 40 the positions run from 37 to 43.
        Assert.Equal(Enumerable.Range(place - 3, 7), Around().Select(entry => entry.Position));
        var best = Cloud.Answer(new GetLeaderboard("offices", 0, 100), me.SessionTicket).Leaderboard;
        // The sort is stable, so the comparison also holds where neighbours have equal values.
        Assert.Equal(best.OrderByDescending(entry => entry.StatValue), best);
        Assert.Equal(100, best.Select(entry => entry.DisplayName).Distinct().Count());
        // Even the last of the first hundred is ahead of 47, so the player's climb took place
        // further down.
        Assert.True(best[^1].StatValue > 47);

        _now = _now.AddDays(30);
        // A month without progress costs at least ten places, but at most doubles the position.
        Assert.InRange(Place(), place + 10, 2 * place);
        // Nobody has to have looked in between, and a clock that was wrong for a while changes nothing.
        var (month, then) = (_now, Place());
        _now = _now.AddDays(400);
        Assert.True(Place() > then);
        _now = month;
        // Places follow from the clock alone: after a look 400 days ahead, the same moment gives
        // the same place again.
        Assert.Equal(then, Place());
    }

    [Fact]
    public void An_events_board_fills_with_people_who_began_with_the_player_and_stands_still_at_its_end()
    {
        var me = LogIn("phone", create: true);
        JsonNode Run(string function, JsonObject arguments) => Cloud.Answer(new ExecuteCloudScript(function, arguments), me.SessionTicket).FunctionResult!;
        string Pull() => (string)Run("PullEventLeaderboard", new JsonObject { ["leaderboard_name"] = "fair1", ["readOnly"] = true })["value"]!;
        // The array has a player and his score in turn, so the scores are at the odd indexes.
        // Before the first score is pushed Pull returns "EMPTY", which isn't JSON, so this can
        // only be called afterwards.
        int[] Scores() => [.. JsonNode.Parse(Pull())!.AsArray().Where((_, i) => i % 2 == 1).Select(score => int.Parse((string)score!))];
        Assert.Equal("EMPTY", Pull());

        var start = _now.AddHours(-5);
        // A level weighs ten million and each second since the start takes one off, so a higher
        // level wins and, within a level, the earlier player. Level 3 after five hours gives
        // 30,000,000 + 2,592,000 - 18,000 = 32,574,000.
        void Push(int level) => Run("PushEventScore", new JsonObject
        {
            ["leaderboard_name"] = "fair1", ["value"] = level * 10_000_000 + 2_592_000 - (int)(_now - start).TotalSeconds,
        });
        Push(3);
        // The others arrive little by little: some are there at once, but not yet the full 50.
        Assert.InRange(Scores().Length, 2, 49);
        _now = _now.AddHours(8);
        Assert.Equal(50, Scores().Length);
        Push(2);
        // The lower score didn't replace the better one: the player's score still begins with 3.
        Assert.Contains($"\"{me.PlayFabId}|\",\"3", Pull());
        // Also where the operator has chosen the other kind of board.
        var best = Cloud.Answer(new GetLeaderboard("fair1", 0, 10), me.SessionTicket).Leaderboard;
        Assert.Equal(Enumerable.Range(0, 10), best.Select(entry => entry.Position));
        Assert.Equal(Scores()[..10], best.Select(entry => entry.StatValue));
        var near = Cloud.Answer(new GetLeaderboardAroundPlayer("fair1", 3), me.SessionTicket).Leaderboard;
        // Of three rows the player's is the middle one.
        Assert.Equal((3, me.PlayFabId), (near.Count, near[1].PlayFabId));
        _now = start.AddDays(6);
        var beforeTheEnd = Scores();
        Assert.Equal(beforeTheEnd.OrderDescending(), beforeTheEnd);
        _now = start.AddDays(7);
        var end = Scores();
        // The board was still moving on the sixth day; what stands on the seventh is final, as the
        // look at day 20 shows.
        Assert.NotEqual(beforeTheEnd, end);
        _now = start.AddDays(20);
        Assert.Equal(end, Scores());
    }

    protected List<string> Events { get; } = [];

    /// <summary>The way to the backend.</summary>
    protected abstract ICloud Reach(ICloud backend);

    protected LoginResult LogIn(string customId, bool create = false) => Cloud.Answer(new LoginWithCustomID("", customId, create), "");

    /// <summary>
    /// Fails the test if the request is answered, or if anything but a CloudException comes out.
    /// </summary>
    protected CloudErrorCode ErrorOf<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class =>
        Assert.Throws<CloudException>(() => Cloud.Answer(request, ticket)).Error.Error;

    /// <summary>
    /// Each backend made here shares _files, and UtcNow reads the field at each call, so a test
    /// that sets _now moves the time of a backend that is already running.
    /// </summary>
    private LocalCloud MakeBackend() => new(_files, new LocalCloudSettings
    {
        TitleData = """{ "AppDown": false }""",
        Rivals = File.ReadAllText("rivals.json"),
        UtcNow = () => _now,
        FindMarravistaName = (id, ticket) => id == "7" && ticket == "token of 7" ? "Seven" : null,
        WriteEvent = Events.Add,
    });
}

/// <summary>
/// Asks the backend with nothing in between, so a test that fails only in HostedCloudTests points
/// to the way there and not to the answers.
/// </summary>
public sealed class LocalCloudTests : CloudTests
{
    protected override ICloud Reach(ICloud backend) => backend;
}

public sealed class HostedCloudTests : CloudTests, IDisposable
{
    /// <summary>
    /// Long enough that a slow answer isn't taken for a lost one; the test of a silent server uses
    /// 0.1 instead.
    /// </summary>
    private const double Patience = 60;

    /// <summary>
    /// Servers are added at the end and clients put in at the front, so that Dispose closes the
    /// clients before the servers they talk to.
    /// </summary>
    private readonly List<IDisposable> _open = [];

    /// <summary>
    /// The latest one: a test that starts the backend anew has two, and Cloud talks to the last.
    /// </summary>
    private CloudServer Server => _open.OfType<CloudServer>().Last();

    [Fact]
    public void A_null_in_an_answer_is_as_if_it_werent_there()
    {
        var ticket = LogIn("phone", create: true).SessionTicket;
        // Changes the answers to this request before they leave the server.
        Server.Slips["LoginWithCustomID"] = answer =>
        {
            answer["InfoResultPayload"]!["UserData"] = JsonNode.Parse("""{ "user": null, "inbox": { "Value": "{}" } }""");
            answer["InfoResultPayload"]!["TitleData"]!["AppDown"] = null;
        };
        var login = LogIn("phone").InfoResultPayload;
        Assert.Equal("inbox", Assert.Single(login.UserData!).Key);
        // AppDown is the one title value in the settings, so without it nothing is left.
        Assert.Empty(login.TitleData!);
        Server.Slips["GetLeaderboard"] = answer => answer["Leaderboard"] = JsonNode.Parse("""[null, { "PlayFabId": null, "StatValue": 3 }, null]""");
        // Of the three rows the two nulls are dropped. The row that stays has an empty id in place
        // of its null and keeps its value of 3.
        var row = Assert.Single(Cloud.Answer(new GetLeaderboard("offices", 0, 10), ticket).Leaderboard);
        Assert.Equal(("", 3), (row.PlayFabId, row.StatValue));
    }

    /// <summary>A lost answer doesn't undo what was asked; the next question finds the backend as if nothing had been.</summary>
    [Theory]
    [InlineData(Trouble.Late, CloudErrorCode.None)]
    [InlineData(Trouble.Twice, CloudErrorCode.None)]
    [InlineData(Trouble.Silent, CloudErrorCode.ConnectionError)]
    [InlineData(Trouble.CutOff, CloudErrorCode.ConnectionError)]
    [InlineData(Trouble.Rubbish, CloudErrorCode.ConnectionError)]
    [InlineData(Trouble.Refused, (CloudErrorCode)1123)]
    [InlineData(Trouble.ExpiredTicket, CloudErrorCode.ExpiredAuthToken)]
    public void Trouble_on_the_way_is_told_and_over_with_the_next_question(Trouble trouble, CloudErrorCode error)
    {
        var ticket = LogIn("phone", create: true).SessionTicket;
        // Meant for the next renaming only; the one at the end of the test has to succeed.
        Server.Expect("UpdateUserTitleDisplayName", trouble);
        using var impatient = new HostedCloud(Server.Address, 0.1);
        // A silent server never answers, and Cloud would wait out its whole Patience, so a client
        // with a short limit asks instead.
        string Rename() => (trouble == Trouble.Silent ? impatient : Cloud).Answer(new UpdateUserTitleDisplayName("Gus"), ticket).DisplayName;
        if (error == CloudErrorCode.None)
            Assert.Equal("Gus", Rename());
        else
            Assert.Equal(error, Assert.Throws<CloudException>(Rename).Error.Error);
        // The ticket still holds and the way is clear again, whatever the trouble was.
        Assert.Equal("false", Cloud.Answer(new GetTitleData(), ticket).Data["AppDown"]);
        Assert.Equal("Ann", Cloud.Answer(new UpdateUserTitleDisplayName("Ann"), ticket).DisplayName);
    }

    [Fact]
    public void Nobody_there_is_an_error_and_only_web_addresses_are_asked()
    {
        // Dispose goes over _open again after the test, so the server must bear being closed
        // twice.
        Server.Dispose();
        Assert.Equal(CloudErrorCode.ConnectionError, ErrorOf(new GetTitleData(), ""));
        // The address is judged in the constructor, before anything has been asked.
        Assert.Throws<ArgumentException>(() => new HostedCloud("file:///etc", Patience));
    }

    public void Dispose() => _open.ForEach(thing => thing.Dispose());

    /// <summary>
    /// Runs once from the base constructor and again when a test starts the backend anew. The
    /// earlier server and client stay open until Dispose.
    /// </summary>
    protected override ICloud Reach(ICloud backend)
    {
        var server = new CloudServer(backend);
        _open.Add(server);
        var road = new HostedCloud(server.Address, Patience);
        _open.Insert(0, road);
        return road;
    }
}
