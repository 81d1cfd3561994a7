/*
 * Checks the leaderboard of a live event from the score that is sent to the prize that is shown.
 * Each test has a BareEvent of its own; most enter the picnic, reach a level with Reach and, where
 * they need the board, request it with Ask. Answers arrive later through callbacks, so both
 * helpers let the game run on before anything is checked.
 */
using Xunit;

namespace Quillfen.Tests;

/// <summary>The board of a live event, with the rivals that the game's own backend puts on it.</summary>
public sealed class EventLeaderboardTests : IDisposable
{
    readonly BareEvent m_event = new();

    static LeaderboardV2Manager board => LeaderboardV2Manager.instance;

    HeadlessGame game => m_event.game;

    public void Dispose() => m_event.Dispose();

    [Fact]
    public void A_new_office_brings_a_place_among_others_and_the_next_one_a_better()
    {
        m_event.Enter(BareEvent.Picnic);
        var boards = new List<EventLeaderboardModel?>();
        LeaderboardV2Manager.Events.OnEventLeaderboardPulled.Add(boards.Add);
        Reach(1);
        Ask();
        var first = boards[^1]!;
        // The name is the config's "picnic" followed by the run's index 7, and the first value in
        // the score is the level reached.
        Assert.Equal(("picnic7", true, 1), (first.LeaderboardName, first.IsUserBucketed, board.DecryptScore(first.CurrentUser!.StatValue, null)!.GetDecryptedValue(0)));
        Assert.True(first.Entries.Count > 5);

        Ask(); // Too soon for a new one.
        Assert.Same(first, boards[^1]);
        Reach(40);
        game.Wait(30);
        Ask();
        // Places count from 0, so this is the top. The place before it is kept as the last
        // position, to compare with.
        Assert.Equal(0, boards[^1]!.CurrentUser!.Position);
        Assert.Equal(first.CurrentUser.Position, LeaderboardV2Manager.GetLastPositionForEventLeaderboard());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_campaign_has_no_such_board_and_sends_nothing_to_one()
    {
        Reach(20);
        Assert.Equal((LeaderboardV2Manager.State.IDLE, false), (board.currentState, board.IsEventLeaderboardEnable()));
        m_event.Enter(BareEvent.Picnic).Leave();
        Reach(21);
        Assert.Equal(LeaderboardV2Manager.State.IDLE, board.currentState);
    }

    /// <summary>Player and place of each entry; the player of the game is B.</summary>
    [Theory]
    [InlineData("EMPTY", "")]
    [InlineData("""["A|Ann","120","B","110"]""", "A Ann 0, B  1")]
    [InlineData("""["A|Ann","many","B|Bo|x"," +110 "]""", "B Bo 1")]
    [InlineData("""["A|Ann","120","|nobody","110","B"]""", "A Ann 0")]
    [InlineData("""["A|Ann","99999999999"]""", null)]
    [InlineData("[]", null)]
    [InlineData("", null)]
    [InlineData("soon", null)]
    public void What_cannot_be_read_is_left_out(string text, string? entries)
    {
        // The text is a flat list of player and score in turn. An entry without an id, without a
        // score or with a score that isn't a number is dropped, but the others keep their places:
        // Bo stays at 1 when Ann goes. A number too large, an empty list or text that isn't JSON
        // spoils the whole, while "EMPTY" is a valid board without entries.
        var isRead = board.TryCreateLeaderboardModelForEvent(text, out var model);
        Assert.Equal(entries != null, isRead);
        Assert.Equal(entries, model == null ? null : string.Join(", ", model.Entries.Select(entry => $"{entry.PlayFabId} {entry.DisplayName} {entry.Position}")));
    }

    [Theory]
    [InlineData(5, 3600, 52_588_400, "5 3600")]
    [InlineData(213, 0, 2_132_592_000, "213 0")]
    [InlineData(400, 0, 2_132_592_000, "213 0")]
    [InlineData(5, 3_000_000, 50_000_000, "5 2592000")]
    public void The_sooner_one_goes_first_in_an_event_too(int level, int secondsAfterStart, int packed, string unpacked)
    {
        var run = UserEventManager.instance.GetScheduleConfig(BareEvent.Picnic)!;
        game.Now = DateTime.UnixEpoch.AddSeconds(run.GetStartTimestamp() + secondsAfterStart);
        // A frame of no length lets the game take over the new time.
        game.RunFrame(0);
        var score = (EventScore)LeaderboardManager.CreateLeaderboardScore(nameof(EventLeaderboardScore), run)!;
        // Only the level is put in; Encrypt adds the seconds since the run's start itself.
        score.decryptedValues.Add(level);
        score.Encrypt();
        score.Decrypt();
        // The value is level times 10,000,000 plus what is left of 2,592,000 seconds: level 5
        // after 3600 gives 50,000,000 + 2,588,400. So a higher level wins first, then the earlier
        // time. Levels stop at 213, which keeps the value within an int, and later times count as
        // 2,592,000.
        Assert.Equal((packed, unpacked), (score.encryptedValue, string.Join(' ', score.decryptedValues)));
    }

    [Fact]
    public void The_prize_of_ones_own_place_glows()
    {
        m_event.Enter(BareEvent.Picnic);
        Reach(40);
        game.Wait(1);
        DialogHelper.Open<EventLeaderboardDialog>(dialog => dialog.Populate("test"));
        game.Wait(3);
        Assert.Equal("1", game.Read("playerInfoPanel/positionLabel"));
        game.Tap("rewardsButton");
        game.Wait(2);
        var steps = game.Dialog<EventLeaderboardRewardsDialog>().gridItemsContainer.Cells<EventLeaderboardRewardGridItem>().ToList();
        // The 50 is the Premium of the first place in picnic_board; the empty second list gets no
        // cell.
        Assert.Equal(("card-race-on", "50"), (Assert.Single(steps).imageBackgound.Sprite, steps[0].rewardComponents[0].text.Value));
    }

    /// <summary>A level that nobody reached before; until its score has arrived.</summary>
    void Reach(int level)
    {
        game.SetLevel(level);
        // Raised by hand, since it is this callback, not the level alone, that stands for reaching
        // it the first time.
        CandidateManager.instance.onFirstTimeProgressLevelCallbacks.Raise(level);
        game.Wait(0.5);
    }

    void Ask()
    {
        board.GetActiveEventLeaderboardModel();
        game.Wait(0.5);
    }
}
