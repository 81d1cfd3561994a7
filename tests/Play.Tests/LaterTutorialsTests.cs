using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>
/// Each later feature explains itself once, to somebody who comes to it and does what is shown, and never again. With PICTURES set to a folder, it leaves there what
/// the player saw.
/// </summary>
[Collection("World")]
public sealed class LaterTutorialsTests : IDisposable
{
    private static readonly string s_pictures = Environment.GetEnvironmentVariable("PICTURES") ?? "";

    /// <summary>What brings a player to each.</summary>
    internal static readonly Dictionary<string, Action<HeadlessGame>> s_ways = new()
    {
        [TutorialName.ELECTIONS] = Win,
        [TutorialName.PRESIDENT] = game =>
        {
            game.SetLevel(19);
            Win(game);
        },
        [TutorialName.SPELLS] = game =>
        {
            game.SetLevel(1);
            game.ShowPage("campaign");
        },
        [TutorialName.SHOP] = game => game.SetLevel(2),
        [TutorialName.FREE_DAILY_ITEM] = game => game.SetLevel(3),
        [TutorialName.ADS] = game =>
        {
            game.SetLevel(7);
            game.ShowPage("lobbies");
        },
        [TutorialName.UPGRADES] = game =>
        {
            game.SetLevel(9);
            game.ShowPage("upgrades");
        },
        [TutorialName.ENDORSEMENTS] = game =>
        {
            game.Give("Prestige", "1e6");
            game.Away(60).CloseDialogs();
            game.ShowPage("upgrades");
            game.Wait(1.5).Tap("endorsementsContainer");
        },
        [TutorialName.CONTRACTS] = game => OpenBesideCandidate(game, "ContractsButton"),
        [TutorialName.BANK_ACCOUNT] = game => OpenBesideCandidate(game, "BankAccountButton"),
        [TutorialName.EPIC_BADGES] = _ => DialogHelper.Open<EpicBadgesDialog>(dialog => dialog.Populate("")),
        [TutorialName.GACHA_BOX] = _ => DialogHelper.Open<GachaBoxDialog>(dialog => dialog.Populate(GachaBoxManager.instance.GetGachaBoxConfig(0))),
        [TutorialName.RETIREMENT] = game =>
        {
            game.Give("Prestige", 1000);
            game.ShowPage("more");
            game.Tap("m_retireButton");
        },
        [TutorialName.ASCENSION] = game =>
        {
            game.SetLevel(46);
            game.ShowPage("more");
            game.Tap("m_ascendButton");
        },
        [TutorialName.MARRAVISTA] = game =>
        {
            game.ShowPage("more");
            game.Tap("m_marravistaButton");
        },
        [TutorialName.GEAR] = game => OpenBesideCandidate(game, "GearSystemButton"),
        [TutorialName.GEARSHOP] = game =>
        {
            OpenBesideCandidate(game, "GearSystemButton");
            game.Wait(1).CloseDialogs();
            game.Tap("GearSystemButton");
        },
        [TutorialName.POLITICIAN_SYSTEM_ACTIVE] = game =>
        {
            game.SetLevel(5);
            game.ShowPage("campaign");
        },
        [TutorialName.POLITICIAN_SELECTION_PANEL] = OpenPoliticians,
        [TutorialName.POLITICIAN_UPDATE] = game =>
        {
            game.SetLevel(6);
            game.Wait(1).CloseDialogs();
            DialogHelper.Open<PoliticianDialog>(dialog => dialog.Populate(PoliticianManager.instance.politicians[0], default));
        },
        [TutorialName.SECRET_UPGRADES] = game =>
        {
            TutorialManager.instance.TryTriggerTutorial(TutorialName.SECRET_UPGRADES);
            game.ShowPage("upgrades");
        },
        [TutorialName.INVESTMENT_SPEED_BOOST] = game =>
        {
            game.Give("Premium", 100);
            TutorialManager.instance.TryTriggerTutorial(TutorialName.INVESTMENT_SPEED_BOOST);
        },
        [TutorialName.POLITICIAN_SELECTION_PANEL_CLOSE] = game =>
        {
            game.SetLevel(12); // Before, there is enough else to hear.
            game.Away(60).CloseDialogs();
            OpenPoliticians(game);
            game.Wait(1);
            CandidateDialog.instance.CloseSelectPoliticianPanel();
        },
        [TutorialName.EVENT] = game =>
        {
            game.SetLevel(12);
            game.ShowPage("campaign");
        },
        [TutorialName.USER_EVENT_INTRO] = EnterEvent,
        [TutorialName.USER_EVENT_COMPLETE] = game =>
        {
            EnterEvent(game);
            game.SetLevel(29);
            Win(game);
        },
        [TutorialName.EVENT_TIME_WARP_PACKS] = game =>
        {
            EnterEvent(game);
            if (CandidateManager.instance.GetCandidateLevel() < 10) // Only the next visit begins with ten offices.
            {
                game.SetLevel(10);
                game.Wait(1).CloseDialogs();
                game.Save();
                game.Away(60).CloseDialogs();
                EnterEvent(game);
            }
            game.Set("ChiefOfStaff", 1);
            game.ShowPage("lobbies");
        },
        [TutorialName.EVENT_LEADERBOARDS] = game =>
        {
            EnterEvent(game);
            DialogHelper.Open<EventLeaderboardDialog>(dialog => dialog.Populate(""));
        },
        [TutorialName.EVENT_PROGRESSION_LEADERBOARD] = game =>
        {
            EnterEvent(game);
            game.SetLevel(3);
            DialogHelper.Open<ProgressionLeaderboardProfileDialog>(dialog => dialog.Populate(""));
        },
    };

    private readonly HeadlessGame _game = new() { HasTutorials = true };
    private readonly List<string> _sights = [];
    private string _name = "";

    public static TheoryData<string> All => [.. s_ways.Keys];

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(All))]
    public void It_explains_itself_once(string tutorial)
    {
        _name = tutorial;
        Prepare(_game, tutorial);
        s_ways[tutorial](_game);
        _game.Wait(0.5);
        var player = new GuidedPlayer(_game) { OnSight = Show };
        player.PlayUntil(() => TutorialManager.instance.IsTutorialFinished(tutorial) && !DialogManager.instance.HasActiveDialog());
        Assert.NotEmpty(_sights);
        Assert.Empty(_game.Errors);

        var crowd = LocalizationManager.instance.GetText("politician_pending_pulls_alert"); // Said after each election while friends wait.
        var heard = _sights.Where(sight => sight != crowd).ToArray();
        _game.Away(60).CloseDialogs();
        s_ways[tutorial](_game);
        _game.Wait(5);
        Assert.DoesNotContain(_game.Find(nameof(AnnouncementDialog))?.GetComponent<AnnouncementDialog>()?.messageLabel.Value, heard);
        Assert.Null(player.Finger);
    }

    /// <summary>Only this one has still to come.</summary>
    internal static void Prepare(HeadlessGame game, string tutorial)
    {
        game.Open().Wait(1).Tap("startButton");
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        foreach (var other in TutorialManager.instance.GetTutorialConfigs()!.Where(other => other.name != tutorial))
            TutorialManager.instance.SetTutorialFlag(other, true);
        game.Save();
        game.Quit().Start();
    }

    /// <summary>Once at each thing that there is to see on the way: in those that lock a part of the game, and those of an event, which is entered anew.</summary>
    [Theory]
    [InlineData(TutorialName.SHOP)]
    [InlineData(TutorialName.FREE_DAILY_ITEM)]
    [InlineData(TutorialName.GEARSHOP)]
    [InlineData(TutorialName.USER_EVENT_INTRO)]
    [InlineData(TutorialName.EVENT_TIME_WARP_PACKS)]
    [InlineData(TutorialName.EVENT_LEADERBOARDS)]
    public void Whoever_is_killed_again_and_again_comes_through(string tutorial)
    {
        Prepare(_game, tutorial);
        var seen = new HashSet<string>();
        for (var isNew = true; isNew;)
        {
            isNew = false;
            s_ways[tutorial](_game);
            _game.Wait(0.5);
            new GuidedPlayer(_game) { OnSight = sight => isNew |= seen.Add(sight) }
                .PlayUntil(() => isNew || (TutorialManager.instance.IsTutorialFinished(tutorial) && !DialogManager.instance.HasActiveDialog()));
            if (isNew)
                _game.Kill().Start().Wait(0.5).CloseDialogs();
        }
        Assert.InRange(seen.Count, 1, 10);
        Assert.Empty(_game.Errors);
    }

    private static void Win(HeadlessGame game)
    {
        game.ShowPage("campaign");
        game.CloseDialogs();
        game.Give("Points", CandidateManager.instance.electionGoal);
        var page = CandidateDialog.instance.Object.StageRect;
        game.Wait(1).Tap(new System.Numerics.Vector2(page.MidX, page.MidY));
        game.Wait(5);
    }

    /// <summary>And sends somebody into the race there, unless somebody runs already.</summary>
    private static void EnterEvent(HeadlessGame game)
    {
        OpenBesideCandidate(game, "UserEventInfoButton");
        game.Wait(1).Answer("goToEventButton");
        game.WaitUntil(() => GameManager.instance.gameMode == GameMode.UserEvent && GameManager.IsReady());
        game.Wait(0.5);
        if (CandidateManager.instance.GetAlignment() != "")
            return;
        game.ShowPage("campaign");
        game.Wait(1);
        var poster = game.World.FindAll<SelectCandidateGridItem>().First().Object.StageRect;
        game.Tap(new System.Numerics.Vector2(poster.MidX, poster.MidY));
        game.Wait(1);
    }

    private static void OpenBesideCandidate(HeadlessGame game, string button)
    {
        game.SetLevel(12);
        game.ShowPage("campaign");
        game.Wait(2).CloseDialogs();
        game.Tap(button);
    }

    private static void OpenPoliticians(HeadlessGame game)
    {
        game.SetLevel(6);
        game.ShowPage("campaign");
        CandidateDialog.instance.ActiveSelectPolicianPanel(true);
    }

    private void Show(string sight)
    {
        _sights.Add(sight);
        if (s_pictures == "")
            return;
        _game.Wait(0.4);
        var name = string.Concat(sight.Where(letter => char.IsLetterOrDigit(letter) || letter == ' '));
        Directory.CreateDirectory(s_pictures);
        using var png = _game.Shot().Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(Path.Combine(s_pictures, $"{_name} {_sights.Count:00} {name}.png"), png.ToArray());
    }
}
