/*
 * Plays fifteen minutes of game time without tutorials, and checks that at least three offices are
 * won, the first after one to five minutes, with no error logged. Each round buys lobbies for 25
 * seconds, campaigns with ten taps and returns to the lobbies, where the staff may be pushed on.
 * The methods act through HeadlessGame and read the managers only to decide what to do and to note
 * the time of each office.
 */
using System.Numerics;
using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>The first quarter of an hour of somebody who only taps: lobbies, a candidate, won offices and a chief of staff.</summary>
[Collection("World")]
public sealed class FirstQuarterTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly List<double> _offices = [];
    private DateTime _start;

    private double Time => (_game.Now - _start).TotalSeconds;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_newcomer_wins_office_after_office_and_meets_no_error()
    {
        _game.Open().Tap("startButton");
        _start = _game.Now;
        for (var round = 0; Time < 900; round++)
        {
            BuyLobbies(25);
            _game.Tap("candidateNav");
            // Only before a first election is there a candidate to choose; in later rounds the
            // tapping goes on with the same one.
            if (CandidateManager.instance.candidateState == CandidateState.ElectionNotStarted)
                Choose("liberal_female");
            Campaign(10);
            _game.Tap("lobbiesNav");
            // The first round never pushes, even if the boost is already waiting.
            if (InvestmentSpeedBoostManager.instance.state == InvestmentSpeedBoostState.Waiting && round > 0)
                Push();
        }
        Assert.Empty(_game.Errors);
        Assert.True(_offices.Count >= 3, "Won only after " + string.Join(", ", _offices));
        Assert.InRange(_offices[0], 60, 300);
    }

    /// <summary>A lobby that is new and can be had, wherever it is; else the lowest green button in view.</summary>
    private void BuyLobbies(double seconds)
    {
        for (var end = Time + seconds; Time < end; _game.Wait(0.2))
        {
            // The index is taken before the filter, so the number in the name still fits the whole
            // list: index 0 becomes InvestmentGridItem[1].
            var green = _game.World.FindAll<InvestmentGridItem>().Index().Where(row => row.Item.IsBuyButtonInteractable())
                .Select(row => (Button: $"InvestmentGridItem[{row.Index + 1}]/buyButton", Lobby: row.Item.investmentConfig.name)).ToArray();
            // An empty search yields a pair with a null Button, which passes the choice on to the
            // next search.
            var button = green.LastOrDefault(row => InvestmentManager.instance.GetInvestmentAmount(row.Lobby) == 0).Button
                ?? green.LastOrDefault(row => _game.WhyNotTap(row.Button) == "").Button ?? green.LastOrDefault().Button;
            if (button is null)
                continue;
            if (_game.WhyNotTap(button) != "")
                _game.ScrollTo(button);
            _game.Tap(button);
        }
    }

    private void Choose(string name)
    {
        var poster = _game.World.FindAll<SelectCandidateGridItem>().First(item => item.config.name == name).Object.StageRect;
        _game.Wait(0.5).Tap(new Vector2(poster.MidX, poster.MidY));
        _game.Wait(0.5).Tap("acceptButton");
        _game.Wait(0.5);
    }

    private void Campaign(int taps)
    {
        var office = CandidateManager.instance.GetCandidateLevel();
        for (var tap = 0; tap < taps; tap++)
            _game.Tap(new Vector2(270, 480));
        // The level is compared only once the candidate is active, so an election set off by the
        // taps is over by then.
        _game.WaitUntil(() => CandidateManager.instance.candidateState == CandidateState.Active);
        if (CandidateManager.instance.GetCandidateLevel() > office)
            _offices.Add(Math.Round(Time));
    }

    private void Push()
    {
        _game.Wait(1.2); // The strip comes into view.
        for (var tap = 0; tap < 10; tap++)
            _game.Tap("runButton");
    }
}
