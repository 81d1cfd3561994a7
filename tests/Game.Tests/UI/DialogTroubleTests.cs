/*
 * Puts the dialogs under awkward conditions: double clicks, quick tapping, swipes, exceptions from
 * callbacks, and dialogs destroyed or covered too early. It shares the TestDialog classes with the
 * dialog manager tests but registers its own templates, among them one for Stubborn, whose close
 * button throws. Most tests place a button in the middle of the screen or of a dialog, send
 * pointer input there and check what was reached. The pauses matter, since input that comes right
 * after a dialog has appeared is ignored, and half a second is enough to be heard again.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Hasty players, and dialogs that fail, die or are hidden at the wrong moment.</summary>
public sealed class DialogTroubleTests : IDisposable
{
    /// <summary>
    /// Both the callbacks and Stubborn throw with this text, so the log can be searched for it
    /// whichever of them failed.
    /// </summary>
    public const string FAILURE = "as a test wants it";

    readonly HeadlessGame m_game = new HeadlessGame().Start();
    /// <summary>
    /// PanelA has its opening tween switched on, because one test has to catch it while it is still
    /// growing.
    /// </summary>
    readonly TestTemplates m_templates = new(
        "PanelA PanelA tweenDisabled=off",
        "PanelB PanelB",
        "PopupA PopupA dialogType=Popup",
        "PopupB PopupB dialogType=Popup frameTemplate=@DialogFrame size=*,200",
        "Stubborn Stubborn");

    static DialogManager Dialogs => DialogManager.instance;

    public void Dispose()
    {
        m_game.Dispose();
        m_templates.Dispose();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(0.3)]
    public void The_second_half_of_a_double_click_reaches_nothing_that_the_first_has_brought(double pause)
    {
        var log = new List<string>();
        // The button below is 100 wide and the one in the popup 50, both centred at 270. A tap at
        // 300 is 30 off the middle: within the 50 to either side of the first, outside the 25 of
        // the second. So the second half of that double click falls on the veil, which would close
        // the popup if it counted.
        AddButton(UIManager.instance.gameAreaContainer!, 100, () =>
        {
            log.Add("opened");
            var dialog = Dialogs.StackDialog<PopupA>()!;
            AddButton(dialog.Object, 50, () =>
            {
                log.Add("closed");
                dialog.Close();
            });
        });
        foreach (var x in new[] { 270, 300 }) // On the dialog's button, and beside it on the veil.
        {
            DoubleClick(x);
            Assert.Equal(["opened"], log);
            Assert.True(Dialogs.HasActiveDialog());
            // Here the danger is reversed. Once the first half has closed the popup, the second
            // must not reach the button behind it, or "opened" would be logged again.
            DoubleClick(270);
            Assert.Equal(["opened", "closed"], log);
            Assert.False(Dialogs.HasActiveDialog());
            log.Clear();
        }

        void DoubleClick(float x)
        {
            // The pause separates this double click from the one before, so its first half is
            // heard.
            m_game.Wait(0.5);
            m_game.DoubleTap(new Vector2(x, 480), pause);
            m_game.Wait(0.1);
        }
    }

    /// <summary>An election is won by tapping, and something may come up then.</summary>
    [Fact]
    public void Who_taps_on_and_on_presses_nothing_that_comes_up_below_the_finger()
    {
        var pressed = 0;
        for (var tap = 0; tap < 8; tap++)
        {
            // The popup arrives before the sixth tap. That one goes to 40, on the veil, the
            // seventh to 270, on the new button, and the eighth to the veil again. With 0.1
            // seconds between them, none may close the popup or press its button.
            if (tap == 5)
                AddButton(Dialogs.StackDialog<PopupA>()!.Object, 100, () => pressed++);
            var thumb = new Vector2(tap % 2 == 0 ? 270 : 40, 480);
            m_game.PointerDown(thumb);
            m_game.PointerUp(thumb);
            m_game.Wait(0.1);
        }
        Assert.True(Dialogs.HasActiveDialog());
        Assert.Equal(0, pressed);
        // After half a second without a tap the same spot works, so the button was held back and
        // not broken.
        m_game.Wait(0.5);
        m_game.Tap(new Vector2(270, 480));
        Assert.Equal(1, pressed);
    }

    [Fact]
    public void A_swipe_beside_a_dialog_is_no_tap()
    {
        Dialogs.StackDialog<PopupB>();
        // The wait rules out that the popup stays open merely because input is still ignored after
        // its appearance.
        m_game.Wait(0.5);
        m_game.Drag(new Vector2(20, 20), new Vector2(200, 0));
        m_game.Wait(0.1);
        Assert.True(Dialogs.HasActiveDialog());
    }

    /// <summary>Whatever fails in one dialog, the other shows, and both can be closed.</summary>
    [Theory]
    [InlineData("PanelA opens")]
    [InlineData("PopupA opens")]
    [InlineData("PopupA closes")]
    [InlineData("Stubborn closes")]
    public void Each_dialog_fails_for_itself(string failure)
    {
        static void Fail() => throw new InvalidOperationException(FAILURE);
        // Stubborn takes the place of PanelA, so each case has one panel and one popup.
        TestDialog panel = failure.StartsWith("Stubborn") ? Dialogs.StackDialog<Stubborn>()! : Dialogs.StackDialog<PanelA>()!;
        foreach (var dialog in new[] { panel, Dialogs.StackDialog<PopupA>()! })
        {
            if (failure == dialog.GetType().Name + " opens")
                dialog.onShow = _ => Fail();
            if (failure == dialog.GetType().Name + " closes")
                dialog.onClose = Fail;
        }
        m_game.Wait(0.5);
        // A dialog whose OnOpened throws still counts as shown, and it doesn't keep the other from
        // showing.
        Assert.Equal(2, World.Current.FindAll<TestDialog>().Count());
        Dialogs.CloseAllActiveDialogs();
        m_game.Wait(0.1);
        Assert.Empty(World.Current.FindAll<TestDialog>());
        Assert.False(Dialogs.HasActiveDialog());
        // The failure has to be caught but not swallowed. Depending on how it was logged, the text
        // is in the message or in the stack.
        Assert.Contains(Log.Entries, entry => entry.Stack.Contains(FAILURE) || entry.Message.Contains(FAILURE));
    }

    [Fact]
    public void A_window_goes_with_its_dialog()
    {
        // It is destroyed in the frame in which it was stacked, without a call to Close. The
        // window around it must go too, and the search includes inactive objects so that a hidden
        // leftover is found.
        Dialogs.StackDialog<PopupB>()!.Object.Destroy();
        m_game.Wait(0.1);
        Assert.Null(Dialogs.m_dialogPanel!.GetComponentInChildren<BaseDialogFrame>(true));
    }

    [Fact]
    public void One_that_is_hidden_while_it_springs_in_opens_when_it_is_shown_again()
    {
        var log = new List<string>();
        var first = Dialogs.StackDialog<PanelA>()!;
        first.onShow = log.Add;
        // After 0.1 seconds PanelA is still growing, so OnOpened hasn't run when PanelB covers it.
        // The log must stay empty while it is hidden, then get one entry after its return, with
        // the scale back at full size.
        m_game.Wait(0.1);
        var second = Dialogs.StackDialog<PanelB>()!;
        m_game.Wait(1);
        Assert.Empty(log);
        second.Close();
        m_game.Wait(1);
        Assert.Single(log);
        Assert.Equal(Vector2.One, first.Object.Scale);
    }

    static void AddButton(SceneObject parent, float size, Action onClick) =>
        new SceneObject("button", parent).Place(new Vector2(0.5f), new Vector2(size)).AddComponent<Button>().OnClick.Add(onClick);
}

public sealed class Stubborn : TestDialog
{
    /// <summary>
    /// It throws before the base is called, so the manager has to remove the dialog without help
    /// from its close handler.
    /// </summary>
    public override void OnCloseButtonClick() => throw new InvalidOperationException(DialogTroubleTests.FAILURE);
}
