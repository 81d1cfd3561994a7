using System.Numerics;
using Bandwagon.Engine;
using Quillfen;
using Xunit;

namespace Bandwagon.Drive.Tests;

/// <summary>Somebody who presses whatever there is, in no order, pulls at the window and comes and goes. Nothing fails, and there is always a way back.</summary>
[Collection("World")]
public sealed class RestlessPlayerTests
{
    private static readonly Key[] s_keys = [Key.Escape, Key.Escape, Key.Enter, Key.Space, Key.Tab, Key.Left, Key.Right, Key.Up, Key.Down];

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 30)]
    public void Whatever_is_pressed_the_game_goes_on(int seed, int level)
    {
        using var game = new HeadlessGame().Start();
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        game.SetLevel(level);
        game.Set("Points", $"1e{level + 2}");
        game.Set("Premium", 50 * level);
        var (dice, story) = (new Random(seed), new List<string>());
        for (var step = 0; step < 400; step++)
        {
            story.Add(Act(game, dice));
            game.Start().Wait(dice.Next(4) * 0.1);
            Assert.True(!game.Errors.Any(), $"{string.Join(" > ", story.TakeLast(20))}:\n{game.Errors.FirstOrDefault()}");
        }
        for (var i = 0; i < 20 && Obstacles(game).Length > 0; i++)
        {
            game.Press(Key.Escape);
            game.Wait(2);
        }
        Assert.True(Obstacles(game).Length == 0, $"{string.Join(" > ", story.TakeLast(20))}: {string.Join(", ", Obstacles(game))}");
    }

    /// <summary>Does something, and says what.</summary>
    private static string Act(HeadlessGame game, Random dice)
    {
        switch (dice.Next(100))
        {
            case < 70:
                var controls = game.World.FindAll<Selectable>().Where(control => control.IsInteractable).ToArray();
                if (controls.Length == 0)
                    return "nothing to press"; // On the way to an event or back.
                var control = controls[dice.Next(controls.Length)].Object;
                var name = control.Name;
                game.Tap(new Vector2(control.StageRect.MidX, control.StageRect.MidY));
                return name;
            case < 85:
                var key = s_keys[dice.Next(s_keys.Length)];
                game.Press(key);
                return $"{key}";
            case < 91:
                var way = (SwipeDirection)dice.Next(1, 5);
                game.Swipe(way);
                return $"swipe {way}";
            case < 96:
                game.World.StageSize = new Vector2(dice.Next(540, 1800), 960);
                return $"{game.World.StageSize.X} wide";
            case < 98:
                var seconds = dice.Next(100_000);
                game.Away(seconds);
                return $"away {seconds}";
            default:
                game.Minimise().Wait(5000).Restore();
                return "minimised";
        }
    }

    /// <summary>What keeps the player from playing.</summary>
    private static string[] Obstacles(HeadlessGame game)
    {
        var ui = UIManager.instance;
        (string Name, bool Stands)[] all =
        [
            ("a restart", !GameManager.IsReady()),
            ("the loading screen", ui.loadingPanel.IsActive || ui.mainScreen.Alpha < 1),
            ("the veil of the dialogs", DialogManager.instance.m_dialogPanel.IsActive),
            ("the veil of a purchase", ui.inGameLoadingPanel.IsActive),
            ("a film", AdFilm.instance != null || AdWall.instance != null || AdConsentForm.instance != null),
            ("a purchase", GameManager.instance.transaction != null),
            ("time stands still", GameTime.Scale != 1),
        ];
        return [.. game.Dialogs, .. all.Where(obstacle => obstacle.Stands).Select(obstacle => obstacle.Name)];
    }
}
