/*
 * Plays one live event from its announcement to the opening of the next, with the process killed
 * along the way, and checks that progress survives and the prize is paid just once. The single
 * test drives a HeadlessGame by its clock and taps, and reads the results from the game's
 * managers. Enter and Leave change between the home game and the event, Play earns offices, and
 * TakeOffer buys something and kills the game at once. The amounts in office and gold carry the
 * expectation from one day to the next.
 */
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>A week at a live event, whichever is open, as somebody lives it who comes every day and whose computer can't be trusted.</summary>
[Collection("World")]
public sealed class EventWeekTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    private static bool IsHome => GameManager.instance.gameMode == GameMode.Default;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The place says where the player is when the event ends: with the game shut, in the home game
    /// or still inside the event. Each case starts on a Monday, and the last of these weeks holds a
    /// 29 February.
    /// </summary>
    [Theory]
    [InlineData("closed", "2027-03-01")]
    [InlineData("at home", "2027-03-08")]
    [InlineData("in the event", "2036-02-25")]
    public void An_event_is_entered_played_and_paid_once_wherever_its_end_finds_the_player(string place, string monday)
    {
        _game.Now = DateTime.Parse(monday).AddHours(9);
        _game.Start();
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        _game.SetLevel(12);
        // Fifty of a home investment serve as a marker: they are counted after each restart to
        // show that play in the event leaves the home game alone.
        _game.Set("investment_default_1", 50);
        _game.Set("Premium", 500);
        _game.Wait(2);
        Assert.True(UserEventManager.instance.ShowRedDot());

        Enter();
        _game.Tap("homeButton"); // Just looking, thank you.
        _game.WaitUntil(() => IsHome && GameManager.IsReady());
        Enter();
        // Kept now because its end, its name and its reward group are needed after the event is
        // over.
        var run = UserEventManager.instance.activatedSchedule!;
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        Play(60);
        var price = TakeOffer();
        var (office, gold) = (CandidateManager.instance.GetCandidateLevel(), _game.Amount("Premium"));
        Assert.True(office > 0 && price > 0 && gold == 500 - price);
        for (var day = 2; day < 5; day++)
        {
            // A day passes with the game dead, so what is compared next can only come from what
            // was stored. That is why each round ends with a save, after the new office and gold
            // have been noted.
            _game.Kill().Wait(86400);
            _game.Start();
            Assert.Equal((true, gold, 50), (IsHome, _game.Amount("Premium"), _game.Amount("investment_default_1")));
            Enter();
            Assert.InRange(CandidateManager.instance.GetCandidateLevel(), office, 50);
            Play(30);
            (office, gold) = (CandidateManager.instance.GetCandidateLevel(), _game.Amount("Premium")); // Trophies bring some.
            _game.Save();
        }

        if (place != "in the event")
            Leave();
        if (place == "closed")
            _game.Quit();
        // Five seconds before the end plus a wait of fifteen carries the clock ten seconds past
        // it, in the place chosen above. In the closed case the game has already quit, so it
        // learns of the end only on starting.
        _game.Now = DateTime.UnixEpoch.AddSeconds(run.GetEndTimestamp() - 5);
        _game.Wait(15).Start();
        if (place == "in the event")
        {
            _game.CloseDialogs();
            // Nobody taps the way home here: the game itself must bring the player back once the
            // event is over.
            _game.WaitUntil(() => IsHome && GameManager.IsReady());
        }
        _game.WaitUntil(() => _game.Amount("Premium") > gold);
        gold = _game.Amount("Premium");
        // The tag is read from the home game's data and begins with the reward group of this run,
        // which ties the rise in gold to this event.
        var prize = UserManager.instance.GetTag("EventRewardsApplied_" + run.name, null, GameMode.Default);
        Assert.StartsWith(run.progressionLeaderboardRewardGroup + ";", prize);

        // A second start finds the event already paid, so the gold must stay as it was.
        _game.Kill().Start().Wait(10);
        Calm();
        Assert.Equal(gold, _game.Amount("Premium"));
        var next = UserEventManager.instance.GetNextEventScheduledToStart()!;
        _game.Now = DateTime.UnixEpoch.AddSeconds(next.GetStartTimestamp() - 5);
        _game.Wait(10);
        Assert.True(UserEventManager.instance.ShowRedDot());
        Enter();
        // The next event has to be another schedule and begin at office 0, with nothing carried
        // over.
        Assert.Equal((next.name, 0), (UserEventManager.instance.GetActivatedScheduleName(), CandidateManager.instance.GetCandidateLevel()));
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        Leave();
        Assert.Equal(gold, _game.Amount("Premium"));
        Assert.Empty(_game.Errors);
    }

    private void Enter()
    {
        TapEventButton();
        _game.Answer("goToEventButton");
        _game.WaitUntil(() => !IsHome && GameManager.IsReady());
        Calm();
    }

    private void Leave()
    {
        TapEventButton();
        _game.Answer("backButton");
        _game.WaitUntil(() => IsHome && GameManager.IsReady());
        Calm();
    }

    private void TapEventButton()
    {
        Calm();
        _game.ShowPage("Candidate");
        Calm();
        _game.Tap("UserEventInfoButton");
        _game.Wait(1);
    }

    /// <summary>Closes what comes up by itself, until nothing does.</summary>
    private void Calm()
    {
        // Five quiet looks of 0.3 seconds in a row count as calm. A dialog sets the count to 0,
        // which the loop raises to 1, so four more quiet looks, 1.2 seconds, must follow it.
        for (var calm = 0; calm < 5; calm++)
        {
            _game.Wait(0.3);
            if (_game.WhyNotTap("NO, SURPRISE ME") == "")
                _game.Tap("NO, SURPRISE ME");
            if (!DialogManager.instance.HasActiveDialog())
                continue;
            _game.CloseDialogs();
            calm = 0;
        }
    }

    private void Play(int seconds)
    {
        for (var end = _game.Now.AddSeconds(seconds); _game.Now < end; _game.Wait(2))
        {
            // Goes through the lobbies from the last configured to the first and buys one at a
            // time until each refuses, so the last ones have first call on the money.
            foreach (var lobby in InvestmentManager.instance.investmentConfigsByName.Keys.Reverse())
            {
                while (InvestmentManager.instance.PurchaseInvestment(lobby, 1))
                {
                }
            }
            // The election is finished only when electing the candidate has succeeded, and the
            // order of the two calls matters.
            if (CandidateManager.instance.electionProgressPercent >= 100 && CandidateManager.instance.DoElectCandidate())
                CandidateManager.instance.FinishElection();
        }
    }

    /// <summary>And the power fails at once.</summary>
    /// <summary>Gives the gold that it cost.</summary>
    private BigInteger TakeOffer()
    {
        Calm();
        UserEventSalesManager.instance.OpenSaleDialog();
        // The active item is read before the purchase, because its price is needed at the end and
        // the sale will have moved on by then.
        _game.Wait(1);
        ((UserEventDynamicSaleConfig)_game.World.FindAll<UserEventDynamicSaleGridItem>().First().GetSaleConfig()!).TryGetActiveItem(out var offer);
        _game.Tap("UserEventDynamicSaleGridItem/buttonSale");
        _game.Wait(0.5);
        _game.Answer("acceptButton");
        _game.Kill().Start();
        Enter();
        UserEventSalesManager.instance.OpenSaleDialog();
        _game.Wait(6);
        // After the restart the sale must stand as complete, so the purchase was kept although the
        // game was killed right after it.
        Assert.IsType<UserEventSaleComplete>(_game.World.FindAll<UserEventDynamicSaleGridItem>().First().GetSaleConfig()!.currentState);
        return offer!.resourceCost!.Value;
    }
}
