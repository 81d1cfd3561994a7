/*
 * Plays an hour of game time by taps alone and checks that offices are won at a fair pace, that
 * each feature is found and that no error is logged. The test goes round and round through the
 * pages, buying, campaigning and trying what buttons there are, until the time is up. Before a
 * page is changed, Settle lets the guided player follow the tutorials and closes dialogs. _offices
 * and _firsts gather the times that the final checks read, and Show writes pictures only if a
 * folder is set.
 */
using System.Numerics;
using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>
/// The first hour of somebody who only taps: lobbies, offices, upgrades, missions, gifts, spells and friends. With PICTURES set to a folder, it leaves
/// there what the player saw.
/// </summary>
[Collection("World")]
public sealed class FirstHourTests : IDisposable
{
    private static readonly string s_pictures = Environment.GetEnvironmentVariable("PICTURES") ?? "";

    private readonly HeadlessGame _game = new() { HasTutorials = true };
    private readonly GuidedPlayer _newcomer;
    /// <summary>
    /// Minutes at which the pages are pictured, taken from the front, so they must stay in rising
    /// order.
    /// </summary>
    private readonly Queue<int> _minutesToShow = new([1, 5, 15, 30, 60]);
    /// <summary>
    /// When each chain of buttons first worked, in seconds. Its keys are compared as a whole at the
    /// end, so a new chain in the test needs a new entry there.
    /// </summary>
    private readonly Dictionary<string, double> _firsts = [];
    private readonly List<double> _offices = [];
    private DateTime _start;

    /// <summary>
    /// Seconds on the game's clock, not the computer's, counted from the tap on the start button.
    /// </summary>
    private double Time => (_game.Now - _start).TotalSeconds;

    public FirstHourTests() => _newcomer = new GuidedPlayer(_game);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_newcomer_finds_all_there_is_and_meets_no_error()
    {
        _game.Open().Wait(1).Tap("startButton");
        _start = _game.Now;
        // The last round ends at 3610 seconds or later, so the pictures for minute 60, due at
        // 3600, are still reached.
        for (var round = 0; Time < 3610; round++)
        {
            GoTo("lobbiesNav");
            PushStaff();
            BuyLobbies(20);
            GoTo("candidateNav");
            if (CandidateManager.instance.candidateState == CandidateState.ElectionNotStarted)
                Choose("liberal_female");
            Campaign(15);
            Find("ContractsButton", "collectButton");
            Find("politicianButton", "SelectPoliticianGridItem", "PICK");
            Find("SpellGridItem");
            GoTo("upgradesNav");
            BuyUpgrades();
            // Visits the shop in rounds 5, 15, 25 and so on, and leaves the others free for
            // playing.
            if (round % 10 == 5)
            {
                GoTo("shopNav");
                Find("FREE", "OPEN IT");
            }
            ShowPages();
        }
        Assert.Empty(_game.Errors);
        Assert.True(_offices.Count >= 6, "Won only after " + string.Join(", ", _offices));
        Assert.InRange(_offices[0], 60, 300);
        // Ordinal order puts capitals before small letters, so "politicianButton/PICK" comes last.
        // A feature never reached leaves its key out and fails the test.
        Assert.Equal(["BUY", "ContractsButton/collectButton", "FREE/OPEN IT", "SpellGridItem", "politicianButton/PICK"], _firsts.Keys.Order(StringComparer.Ordinal));
    }

    /// <summary>Whatever came up by itself is looked at and closed first.</summary>
    private void GoTo(string page)
    {
        Settle();
        _game.Tap(page);
        _game.Wait(0.6);
    }

    /// <summary>Whoever wants to show something begins as soon as all is calm.</summary>
    private void Settle()
    {
        // Closing a dialog may let a tutorial begin, and a tutorial may leave a dialog behind, so
        // both are dealt with again until neither is there after a short wait.
        do
        {
            _newcomer.PlayUntil(() => !TutorialManager.instance.IsAnyTutorialGuiding());
            CloseAll();
            _game.Wait(0.2);
        }
        while (DialogManager.instance.HasActiveDialog() || TutorialManager.instance.IsAnyTutorialGuiding());
    }

    private void CloseAll()
    {
        // Stops as soon as a tutorial guides, even with dialogs left, because the guided player
        // has to answer those. Settle then takes over.
        while (_game.Dialogs is [var dialog, ..] && !TutorialManager.instance.IsAnyTutorialGuiding())
        {
            Show(dialog, isNew: true);
            _game.CloseDialog();
            _game.Wait(0.6);
        }
    }

    /// <summary>Taps what is there, one after the other, and notes when it first worked to the end.</summary>
    private void Find(params string[] buttons)
    {
        Settle();
        // A missing button ends the chain, and only the last one makes an entry, under the first
        // and last names: the three politician buttons give "politicianButton/PICK". TryAdd keeps
        // the earliest time.
        foreach (var button in buttons)
        {
            if (!_game.TryTap(button))
                break;
            _game.Wait(1);
            if (button == buttons[^1])
                _firsts.TryAdd(buttons.Length == 1 ? button : $"{buttons[0]}/{button}", Time);
        }
        Settle();
        // The panel for choosing a politician can still be open after the dialogs are closed, and
        // would stay in the way of the next tap.
        if (CandidateDialog.instance.IsSelectPoliticianPanelOpen())
            _game.Press(Key.Escape);
    }

    /// <summary>A lobby that is new and can be had, wherever it is; else the lowest green button in view.</summary>
    private void BuyLobbies(double seconds)
    {
        // The wait stands in the loop's step, so time also passes when nothing can be bought and
        // the loop skips ahead.
        for (var end = Time + seconds; Time < end; _game.Wait(0.25))
        {
            if (DialogManager.instance.HasActiveDialog())
                Settle();
            // Rows are numbered before the filter, so a number is the place among all rows. Names
            // count from 1: the row with index 2 is tapped as InvestmentGridItem[3].
            var green = _game.World.FindAll<InvestmentGridItem>().Index().Where(row => row.Item.IsBuyButtonInteractable())
                .Select(row => (Button: $"InvestmentGridItem[{row.Index + 1}]/buyButton", Lobby: row.Item.investmentConfig.name)).ToArray();
            // When nothing matches, the default pair has a null Button and the next choice is
            // tried: a lobby not yet owned, then one in view, then any that is green.
            var button = green.LastOrDefault(row => InvestmentManager.instance.GetInvestmentAmount(row.Lobby) == 0).Button
                ?? green.LastOrDefault(row => _game.WhyNotTap(row.Button) == "").Button ?? green.LastOrDefault().Button;
            if (button is null)
                continue;
            if (_game.WhyNotTap(button) != "")
                _game.ScrollTo(button);
            _game.Tap(button);
        }
    }

    private void PushStaff()
    {
        if (InvestmentSpeedBoostManager.instance.state != InvestmentSpeedBoostState.Waiting)
            return;
        _game.Wait(1.2); // The strip comes into view.
        // Ends after ten taps, or sooner when the button can no longer be tapped.
        for (var tap = 0; tap < 10 && _game.TryTap("runButton"); tap++)
        {
        }
    }

    private void Choose(string name)
    {
        // Candidates are found by their config and not by a button name, so the tap goes to the
        // middle of the poster on the stage.
        var poster = _game.World.FindAll<SelectCandidateGridItem>().First(item => item.config.name == name).Object.StageRect;
        _game.Tap(new Vector2(poster.MidX, poster.MidY));
        _game.Wait(0.5).Tap("acceptButton");
        _game.Wait(0.5);
    }

    private void Campaign(int taps)
    {
        // Noted before the taps, because a higher level afterwards is the sign of a won office.
        var office = CandidateManager.instance.GetCandidateLevel();
        for (var tap = 0; tap < taps; tap++)
            _game.Tap(new Vector2(270, 480));
        if (CandidateManager.instance.candidateState != CandidateState.Active)
            Show($"election {office + 1}", isNew: true);
        // An election may have begun under the taps; only when the candidate is active again is
        // the new level read and the time noted.
        _game.WaitUntil(() => CandidateManager.instance.candidateState == CandidateState.Active);
        if (CandidateManager.instance.GetCandidateLevel() > office)
            _offices.Add(Math.Round(Time));
        _game.Wait(0.5);
        CloseAll();
    }

    private void BuyUpgrades()
    {
        for (var bought = 0; bought < 6; bought++)
        {
            // The rows are read anew for each purchase, since buying may change them, and the
            // first that can be tapped is taken.
            var green = _game.World.FindAll<UpgradeGridItem>().Index().Select(row => (Button: $"UpgradeGridItem[{row.Index + 1}]/buyButton", row.Item)).ToArray()
                .FirstOrDefault(row => _game.WhyNotTap(row.Button) == "" && row.Item.Object.GetComponentInChildren<Button>()!.IsInteractable).Button;
            if (green is null)
                break;
            _game.Tap(green);
            _firsts.TryAdd("BUY", Time);
            _game.Wait(0.4);
        }
    }

    private void ShowPages()
    {
        // At most one set of pictures is made in a round. Minute 5, for instance, is due at the
        // end of the first round that ends at 300 seconds or later.
        if (!_minutesToShow.TryPeek(out var minute) || Time < minute * 60)
            return;
        _minutesToShow.Dequeue();
        foreach (var page in new[] { "lobbiesNav", "candidateNav", "upgradesNav", "shopNav", "moreNav" })
        {
            GoTo(page);
            _game.Wait(1);
            Show($"{minute:00} {page}");
        }
    }

    private void Show(string name, bool isNew = false)
    {
        var file = Path.Combine(s_pictures, name + ".png");
        // Pictures of dialogs and elections are kept from the first time they are seen, also
        // across runs, while those of pages are written over.
        if (s_pictures == "" || (isNew && File.Exists(file)))
            return;
        Directory.CreateDirectory(s_pictures);
        using var png = _game.Shot().Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, png.ToArray());
    }
}
