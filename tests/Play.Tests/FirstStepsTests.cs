/*
 * Follows a newcomer through the tutorial from the title to the open game, in several windows,
 * with repeated kills, with keys alone and with an office won too early. A GuidedPlayer does what
 * the game points at and reports each sight, which the tests picture, count or compare. HopOn
 * opens the game, starts the clock and listens for finished tutorial steps. Most tests end in
 * ExpectOpenGame, which checks that nothing is left locked.
 */
using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>
/// The first minutes of somebody who has never played and does just what the game shows. With PICTURES set to a folder, it leaves the storyboard there.
/// </summary>
[Collection("World")]
public sealed class FirstStepsTests : IDisposable
{
    private static readonly string s_pictures = Environment.GetEnvironmentVariable("PICTURES") ?? "";

    private readonly HeadlessGame _game = new() { HasTutorials = true };
    /// <summary>
    /// Numbers of the finished steps. As a set it takes a repeated report only once, and nothing is
    /// removed, so joining it shows the steps in the order they came.
    /// </summary>
    private readonly HashSet<string> _steps = [];
    private DateTime _start;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Window width and height, and the words read in a second: slower readers take longer, yet all
    /// must be done in 90 to 240 seconds.
    /// </summary>
    [Theory]
    [InlineData(540, 960, 3)]
    [InlineData(1080, 1920, 2.5)]
    [InlineData(1280, 800, 1.5)]
    public void A_newcomer_is_led_from_the_title_to_the_open_game(int width, int height, double wordsASecond)
    {
        _game.Window = (width, height);
        HopOn();
        var player = new GuidedPlayer(_game, wordsASecond);
        // Set after the player is made, because the check needs to ask that same player where the
        // hand points.
        player.OnSight = sight =>
        {
            Show(sight);
            Assert.True(player.Finger is null || !DialogManager.instance.HasActiveDialog(), $"The hand points while a tap only leads on from: {sight}");
        };
        player.PlayUntil(TutorialManager.instance.IsFTUEFinished);
        Assert.InRange((_game.Now - _start).TotalSeconds, 90, 240);
        Assert.Equal("1 2 3 4 5 6 7", string.Join(' ', _steps));
        // What is logged while starting up is passed over; from "Ready to play." onwards only
        // plain information is allowed.
        Assert.DoesNotContain(_game.LogEntries.SkipWhile(entry => entry.Message != "Ready to play."), entry => entry.Kind != LogKind.Info);
        ExpectOpenGame();
    }

    /// <summary>Once at everything that there is to see on the way.</summary>
    [Fact]
    public void Whoever_is_killed_again_and_again_goes_on_and_comes_through()
    {
        HopOn();
        var seen = new HashSet<string>();
        var isNew = false;
        // Each round plays up to one sight not met before, then kills the game and starts again.
        // The set of sights outlives the kills, so known ones are passed by and the player gets
        // further each time.
        for (var kills = 0; !TutorialManager.instance.IsFTUEFinished(); kills++)
        {
            Assert.InRange(kills, 0, 40);
            isNew = false;
            // Add answers false for a sight already known, and the "or" keeps a true once it is
            // set.
            new GuidedPlayer(_game) { OnSight = sight => isNew |= seen.Add(sight) }.PlayUntil(() => isNew || TutorialManager.instance.IsFTUEFinished());
            // Nothing new before the end means the tutorial was finished in this round, so there
            // is no need for another kill.
            if (!isNew)
                break;
            _game.Wait(4); // What was bought is on the disk.
            _game.Kill();
            HopOn();
        }
        Assert.InRange(seen.Count, 20, 40);
        Assert.Empty(_game.Errors);
        ExpectOpenGame();
        _game.Away(60);
        // A short absence must not bring the finished tutorial back.
        Assert.Equal((true, 0), (GameManager.IsReady(), TutorialManager.instance.activeTutorials.Count(tutorial => tutorial is FTUETutorial)));
    }

    /// <summary>The mark goes where the hand points, so Enter is enough; Space where there is no button but a candidate.</summary>
    [Fact]
    public void Whoever_has_only_keys_comes_through_too()
    {
        _game.Open().Wait(1).Press(Key.Tab);
        _game.Press(Key.Enter);
        var player = new GuidedPlayer(_game);
        // Allows 600 presses, with 0.4 seconds after each, so at least 240 seconds of game time
        // before the player counts as stuck.
        for (var left = 600; !TutorialManager.instance.IsFTUEFinished(); left--)
        {
            Assert.True(left > 0, $"Stuck on {_game.Page}.");
            // True only if something is selected and the finger lies within its bounds; with no
            // finger or no selection it is false.
            var isMarked = player.Finger is { } finger && _game.World.Input.Selected?.StageRect.Contains(finger.X, finger.Y) == true;
            _game.Press(isMarked || DialogManager.instance.HasActiveDialog() ? Key.Enter : Key.Space);
            _game.Wait(0.4);
        }
        Assert.Empty(_game.Errors);
        ExpectOpenGame();
    }

    /// <summary>Whoever takes a long break has enough money for an office before shaking a single hand.</summary>
    [Fact]
    public void An_office_won_within_the_first_steps_is_explained_after_them()
    {
        HopOn();
        var isFinished = false;
        var heard = new List<string>();
        // Sights heard once the flag is set get "after " in front, which later tells an
        // explanation given in time from one given too early.
        var player = new GuidedPlayer(_game) { OnSight = sight => heard.Add((isFinished ? "after " : "") + sight) };
        player.PlayUntil(() => UserManager.instance.GetSavedStatAllValue("alignment_select_any", GameMode.Default) > 0);
        // Gives the whole goal of the election as soon as an alignment has been chosen, so the
        // first office comes while the tutorial is still running.
        _game.Give("Points", CandidateManager.instance.electionGoal);
        player.PlayUntil(TutorialManager.instance.IsFTUEFinished);
        Assert.Equal(1, CandidateManager.instance.GetCandidateLevel());
        isFinished = true;
        _game.ShowPage("campaign");
        player.PlayUntil(() => heard[^1].Contains("volunteer"));
        // The explanation is due exactly once, so one given already during the first steps would
        // fail here.
        Assert.Single(heard, sight => sight.Contains("volunteer"));
        Assert.StartsWith("after ", heard[^1]);
        Assert.False(CandidateDialog.instance.disableSpells);
        Assert.Empty(_game.Errors);
    }

    private static void ExpectOpenGame()
    {
        // Inactive tabs are asked for as well; without them a tab still hidden would be left out
        // and the check would pass.
        Assert.All(NavigationPanel.instance.Object.GetComponentsInChildren<NavigationGridItem>(includeInactive: true), tab => Assert.True(tab.button.IsActive));
        Assert.All(InvestmentsDialog.instance.investmentGridItemsByName.Values, row => Assert.False(row.isPurchaseLocked));
        Assert.Equal((true, true, false), (PointsPanel.instance.m_adsVisible, PointsPanel.instance.m_buyAmountVisible, CandidateDialog.instance.disableSpells));
    }

    private void HopOn()
    {
        _game.Open().Wait(1);
        Show("title");
        _game.Tap("startButton");
        _start = _game.Now;
        AnalyticsHelper.OnEvent.Add(NoteStep);
    }

    private void NoteStep(string table, Dictionary<string, object> data)
    {
        if (table == "tutorial_step_ends")
            _steps.Add($"{data["step_number"]}");
    }

    private void Show(string sight)
    {
        if (s_pictures == "")
            return;
        // Lets movement settle before the picture. This wait passes game time only when pictures
        // are wanted, and it counts towards the limits on the newcomer's time.
        _game.Wait(0.4);
        var (width, height) = _game.Window;
        var name = string.Concat(sight.Where(letter => char.IsLetterOrDigit(letter) || letter == ' '));
        var folder = Directory.CreateDirectory(Path.Combine(s_pictures, $"{width}x{height}"));
        // The count of files already there gives the number, so pictures sort in the order seen:
        // with 12 in the folder the next begins with "12". A used folder is added to, not emptied.
        var file = Path.Combine(folder.FullName, $"{folder.GetFiles().Length:00} {name}.png");
        using var png = _game.Shot(width, height).Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(file, png.ToArray());
    }
}
