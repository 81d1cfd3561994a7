using Bandwagon.Engine;
using Bandwagon.Platform;
using Xunit;

namespace Quillfen.Tests;

/// <summary>How often, and how, the game asks its backend.</summary>
public sealed class BackendPolicyTests : IDisposable
{
    readonly CloudRoad m_road = new(Road.Embedded);
    readonly HeadlessGame m_game = new();

    static PlayFabManager Backend => PlayFabManager.instance;

    public void Dispose()
    {
        m_game.Dispose();
        m_road.Dispose();
    }

    /// <summary>Waits 1.5 and 4 seconds between the attempts.</summary>
    [Theory]
    [InlineData(3, "ConnectionError", 2, 3, 5.5)]
    [InlineData(3, "2", 9, 3, 5.5)]
    [InlineData(4, "ConnectionError", 9, 4, 9.5)]
    [InlineData(1, "ConnectionError", 9, 1, 0)]
    [InlineData(5, "InvalidParams", 9, 1, 0)]
    public void What_may_be_over_soon_is_asked_again_after_a_while(int maxAttempts, string retryable, int failures, int attempts, double seconds)
    {
        m_game.Configs["playfab"] = $$"""{ "maxAttempts": {{maxAttempts}}, "retryAttemptWaitPeriods": [1.5, 4], "retryableErrorCodes": ["{{retryable}}"] }""";
        m_game.StartOnly();
        m_road.Expect("GetTitleData", [.. Enumerable.Repeat(Trouble.Refused, failures)]);
        var start = GameTime.RealNow;
        var step = Backend.StartStep(Backend.GetTitleData());
        m_game.WaitUntil(() => step.IsDone);
        Assert.InRange(GameTime.RealNow - start, seconds, seconds + 0.2);
        Assert.Equal((attempts, failures < attempts), (Backend.getTitleDataAttempt, Backend.getTitleDataError == null));
        Assert.Equal(Math.Min(failures, attempts), m_game.LogEntries.Count(entry => entry.Message.StartsWith("PlayFabError Code:2 Name:ConnectionError")));
    }

    [Fact]
    public void A_second_question_of_a_kind_is_refused_and_disturbs_no_other()
    {
        m_game.StartOnly();
        var heard = new List<string>();
        void Ask(string board) => Backend.StartStep(Backend.GetLeaderboard(board, 0, 3, (name, page) => heard.Add($"{name} {page.Leaderboard.Count}")));
        Ask("offices");
        Assert.Equal("offices", Backend.getLeaderboardPendingRequest?.StatisticName);
        Ask("ascensions");
        Backend.StartStep(Backend.GetLeaderboardAroundPlayer("offices", 7, (name, page) => heard.Add("around")));
        m_game.Wait(1);
        Assert.Equal(["around", "offices 3"], heard.Order());
        Assert.Null(Backend.getLeaderboardPendingRequest);
        Assert.Contains(m_game.Errors, error => error.StartsWith("Get leaderboard request is already pending for statistic offices"));
        Ask("ascensions");
        m_game.Wait(1);
        Assert.Equal("ascensions 3", heard[^1]);
    }

    [Fact]
    public void An_event_tells_who_sent_it_and_leaves_the_senders_facts_alone()
    {
        m_game.StartOnly();
        var facts = new Dictionary<string, object?> { ["Platform"] = "toaster", ["gameMode"] = GameMode.Default };
        Backend.WritePlayerEvent("player_ascended", facts, default);
        m_game.Wait(1).Quit();
        Assert.Equal("toaster", facts["Platform"]);
        var line = File.ReadLines(Path.Combine(m_game.SharedFolder, "cloud/events.jsonl")).Single(line => line.Contains("player_ascended"));
        Assert.Contains("\"Platform\":\"Android\"", line);
        Assert.Contains($"\"SessionId\":\"{SessionManager.sessionId}\"", line);
    }

    [Fact]
    public void A_function_answers_with_what_it_returns_or_with_an_error_and_also_after_a_new_login()
    {
        m_game.StartOnly();
        var heard = new List<string>();
        void Run(string function) => Backend.ExecuteCloudScript(function, null, result => heard.Add($"{result?.Count}"), error => heard.Add($"{error.Error}"));
        Run("getServerTime");
        Run("fly");
        Assert.Empty(heard);
        m_game.Wait(1);
        Assert.Equal(["1", "InvalidParams"], heard.Order());
        Run("getServerTime");
        Backend.Reset();
        m_game.Wait(1);
        Assert.Equal("ConnectionError", heard[^1]);
    }

    [Theory]
    [InlineData(259_200, false, false)]
    [InlineData(259_201, true, false)]
    [InlineData(604_801, true, true)]
    public void Whoever_stays_is_told_of_once(int seconds, bool three, bool seven)
    {
        m_game.StartOnly();
        m_game.Wait(1);
        var first = LocalStorage.Get("playerFirstLoginTimestamp", 0);
        Assert.InRange(first, 1_803_902_400, 1_803_902_402);
        m_game.Wait(3600);
        Backend.StartStep(Backend.GetServerTime());
        m_game.Quit();
        m_game.Now = DateTimeOffset.FromUnixTimeSeconds(first + seconds).UtcDateTime;
        m_game.StartOnly().RunFrame(0);
        m_game.RunFrame(0);
        Assert.Equal((first, three, seven), (LocalStorage.Get("playerFirstLoginTimestamp", 0),
            LocalStorage.Get("playerHasSentD3AdjustEvent", false), LocalStorage.Get("playerHasSentD7AdjustEvent", false)));
    }
}
