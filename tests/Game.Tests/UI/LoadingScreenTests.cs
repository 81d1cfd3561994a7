/*
 * Tests the screen that covers the game while it loads or changes its mode, and the overlay shown
 * during purchases. The game is started by each test and not by the fixture, because the first
 * test must stop at the start buttons, while the others begin in the running game. The panels are
 * then shown and hidden through UIManager, and a wait of half a second lets a fade finish.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class LoadingScreenTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    public void Dispose() => m_game.Dispose();

    static LoadingPanel Screen => UIManager.instance.loadingPanel!;

    /// <summary>
    /// Worked out on each access, since the manager it asks exists only in a running game.
    /// </summary>
    static string EventIcon => "event_icon_" + UserEventManager.instance.GetEligibleTemplateName(true);

    [Theory]
    [InlineData("startButton", false)]
    [InlineData("startMutedButton", true)]
    public void A_new_player_starts_with_or_without_sound(string button, bool muted)
    {
        // Must be set before the game opens. Open is used here in place of Start, so that the test
        // itself can press the button that lets the player in.
        m_game.HasTutorials = true;
        m_game.Open().Wait(0.5);
        Assert.Equal((true, 0), (Screen.IsActive, UIManager.instance.mainScreen.Alpha));
        Assert.False(Screen.loadingBar!.Object.ActiveSelf);

        m_game.Tap(button);
        m_game.Wait(0.5);
        Assert.Equal((false, 1), (Screen.IsActive, UIManager.instance.mainScreen.Alpha));
        Assert.True(GameManager.IsReady());
        var settings = UserGameSettingsManager.instance;
        Assert.Equal((muted, muted), (settings.muteBGM, settings.muteSFX));
        var volume = muted ? AudioManager.VOLUME_MUTE : AudioManager.VOLUME_UNMUTE;
        // The saved settings alone aren't enough: the mixer has to have received the volumes too.
        Assert.Equal((volume, volume), (AudioManager.instance.mixer.GetFloat("MusicVolume"), AudioManager.instance.mixer.GetFloat("EffectsVolume")));
    }

    [Fact]
    public void It_covers_the_game_during_a_change_of_the_mode_and_shows_how_far_that_is()
    {
        m_game.Start();
        m_game.Wait(0.5);
        // False brings up the background for a change of mode, true the default one, as the end of
        // this test shows.
        UIManager.instance.ShowLoadingPanel(false);
        Assert.Equal((true, false), (Screen.switchModeBackground!.IsActive, Screen.defaultBackground!.IsActive));
        Assert.Equal(EventIcon, Screen.eventSplashScreenImg!.Sprite);

        void Report(LoadingPanel panel) => panel.SetProgress(0.4f);
        // The panel calls these handlers as frames run, to ask for the progress. The list is
        // static, so the handler is removed again below; left in, it would also set the bar back
        // to 0.4.
        LoadingPanel.OnUpdateProgressBar.Add(Report);
        m_game.Wait(0.1);
        Assert.Equal((true, 0.4f), (Screen.loadingBar!.IsActive, Screen.loadingBar.Value));
        LoadingPanel.OnUpdateProgressBar.Remove(Report);
        // A new text begins a new stage, so the bar returns to 0 at once, without a frame in
        // between.
        UIManager.instance.SetLoadingText("SaveData_Default");
        Assert.Equal(0, Screen.loadingBar.Value);

        // Called back while it fades away, it is whole at once.
        UIManager.instance.HideLoadingPanel();
        // A single frame of 0.1 seconds leaves the fade unfinished, so showing the panel again has
        // to cancel it and restore full alpha.
        m_game.RunFrame(0.1);
        UIManager.instance.ShowLoadingPanel(true);
        m_game.Wait(0.5);
        Assert.Equal((true, 1, false), (Screen.defaultBackground.IsActive, Screen.GetComponent<Group>()!.Alpha, Screen.startButtonContainer!.IsActive));
    }

    [Fact]
    public void The_poster_of_an_event_goes_ahead_of_it()
    {
        m_game.Start();
        UIManager.instance.ShowLoadingPanel(false);
        Assert.Equal((EventIcon, 1), (Screen.eventSplashScreenImg.Sprite, Screen.eventPoster.Children.Count));
        UIManager.instance.HideLoadingPanel();
        // The poster is built for each showing and must be removed when the fade is over, or
        // posters would pile up.
        m_game.Wait(0.5);
        Assert.Empty(Screen.eventPoster.Children);
    }

    [Fact]
    public void Nothing_can_be_touched_while_a_purchase_is_under_way()
    {
        m_game.Start();
        m_game.Wait(0.5);
        var overlay = UIManager.instance.inGameLoadingPanel!;
        var page = DialogGrid.instance.GetSelectedIndex();
        overlay.ShowLoadingPanel();
        // The point lies at the bottom left, where a tap selects page 0. The same tap is repeated
        // without the overlay and then does so, which shows that the overlay had held it back.
        m_game.Tap(new Vector2(54, 930));
        Assert.Equal(page, DialogGrid.instance.GetSelectedIndex());
        overlay.HideLoadingPanel();
        m_game.Tap(new Vector2(54, 930));
        Assert.Equal(0, DialogGrid.instance.GetSelectedIndex());
    }
}
