/*
 * Checks when a toast appears, how long it stays, what replaces or delays it, and where it stands
 * in wide windows. Toasts go in through ToasterManager.ShowToaster, and the tests read the one
 * window that shows them after letting time pass. That window is inactive whenever no toast is
 * visible, so its state is the main thing compared.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class ToasterTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();

    /// <summary>
    /// Inactive objects are included, as the window has to be found between toasts as well.
    /// </summary>
    static ToasterWindow Window => ToasterManager.instance.toasterPanel!.GetComponentInChildren<ToasterWindow>(includeInactive: true)!;

    public void Dispose() => m_game.Dispose();

    /// <summary>It swings in for half a second, stays for three, and swings out for another half.</summary>
    [Theory]
    [InlineData("one 3.3", "ONE")]
    [InlineData("one 4.2", "")]
    [InlineData("one 2.5 two 2.8", "TWO")]
    [InlineData("one 2.5 two 4.2", "")]
    [InlineData("one 0.2 two 3.1", "TWO")]
    [InlineData("one 3.7 two 3.3", "TWO")]
    [InlineData("one 1 tap 0.1", "")]
    [InlineData("one 1 tap 0.1 two 1", "TWO")]
    public void The_newest_toast_takes_the_place_of_the_last(string script, string shown)
    {
        var heard = 0;
        ToasterManager.instance.onShowToasterCallbacks.Add(() => heard++);
        // The script is pairs of a word and the seconds to wait after it; tap touches the toast,
        // and other words are titles. A toast lasts 0.5 + 3 + 0.5 = 4 seconds, so it still stands
        // at 3.3 and is gone at 4.2. The cases with 0.2 and 3.7 bring the second toast while the
        // first is swinging in or out.
        var words = script.Split(' ');
        GameTime.Scale = 0; // Good news comes also while the game stands still.
        for (var i = 0; i < words.Length; i += 2)
        {
            if (words[i] == "tap")
                Tap(new Vector2(100, 69));
            else
                ToasterManager.instance.ShowToaster(ToasterType.TrophyUnlocked, words[i], "");
            m_game.Wait(double.Parse(words[i + 1], System.Globalization.CultureInfo.InvariantCulture));
        }
        Assert.Equal(shown, Window.IsActive ? Window.titleLabel.Value : "");
        // Each toast calls the callback once, also when it pushes another aside; taps don't.
        Assert.Equal(words.Count(word => word is "one" or "two"), heard);
        // The toast swings by turning, so no rotation means that it has come to rest.
        if (Window.IsActive)
            Assert.Equal(0, Window.Object.Rotation, 0.01f);
    }

    /// <summary>Somebody opens a window a moment after the news came in, or begins a new campaign.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void News_wait_until_the_player_has_eyes_for_them(bool isLoading)
    {
        ToasterManager.instance.ShowToaster(ToasterType.TrophyUnlocked, "one", "");
        m_game.Wait(1);
        if (isLoading)
            UIManager.instance.ShowLoadingPanel(useDefaultBackground: true);
        else
            DialogHelper.DisplayAlert("", "Read me first", null);
        m_game.Wait(1);
        // The toast was cut short after a second or so, well before its four were over.
        Assert.False(Window.IsActive);
        ToasterManager.instance.ShowToaster(ToasterType.TrophyUnlocked, "two", "");
        // Far longer than a toast lasts, so its time must not run while it waits.
        m_game.Wait(10);
        Assert.False(Window.IsActive);
        // Both are undone in either case, whichever of the two was opened.
        m_game.CloseDialogs();
        UIManager.instance.HideLoadingPanel();
        m_game.Wait(1);
        // Only the newest of the waiting news is shown. Five seconds after the way is free the
        // window is empty again, so "one" doesn't follow.
        Assert.Equal((true, "TWO"), (Window.IsActive, Window.titleLabel.Value));
        m_game.Wait(4);
        Assert.False(Window.IsActive);
    }

    [Theory]
    [InlineData(1600, 900)]
    [InlineData(2560, 1080)]
    [InlineData(900, 900)]
    public void In_a_wide_window_a_toast_hides_no_counter(int width, int height)
    {
        m_game.Window = (width, height);
        // Gives the counters something to show before their places are compared with the toast's.
        m_game.Set("Points", 1_000_000);
        m_game.Set("investment_default_1", 5);
        ToasterManager.instance.ShowToaster(ToasterType.TrophyUnlocked, "one", "");
        m_game.Wait(1);
        var bar = PointsPanel.instance;
        Assert.All([bar.pointsLabel.Object, bar.incomeLabel.Object, bar.buyAmountContainer], counter =>
            Assert.False(Window.Object.StageRect.IntersectsWith(counter.StageRect), counter.Name));
        Assert.InRange(Window.Object.StageRect.Left, 0, m_game.World.StageSize.X);
        // Upright is how the toast hangs at the outer end of its swing, where no part of it may
        // reach into the panel.
        Window.Object.Rotation = 90;
        Assert.False(Window.Object.StageRect.IntersectsWith(ToasterManager.instance.toasterPanel!.StageRect), "It hangs upright in view.");
    }

    /// <summary>
    /// Only posts the two events; the wait that follows in the script lets the game handle them.
    /// </summary>
    static void Tap(Vector2 point)
    {
        World.Current.Input.Post(new InputEvent(InputKind.PointerDown, point));
        World.Current.Input.Post(new InputEvent(InputKind.PointerUp, point));
    }
}
