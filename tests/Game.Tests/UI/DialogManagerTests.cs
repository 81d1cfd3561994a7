/*
 * Drives the dialog manager inside a headless game and compares the dialogs found in the world
 * with the expected ones. xunit makes a new instance for each test case, so the game is started
 * and the templates registered afresh, and Dispose takes both down again. The scripted theory
 * sends its words through Do, while the other tests call StackDialog and the closing methods
 * directly. A stacked dialog isn't shown at once, so the tests wait a moment before they look. The
 * small TestDialog classes at the end are matched to the templates by name and report their
 * opening and closing through delegates.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Two panels and two popups, opened and closed in every way there is.</summary>
public sealed class DialogManagerTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    /// <summary>
    /// A template starts with its name and the class of its component, and StackDialog finds it by
    /// the class name. PopupB brings its own window: 300 wide and high, with a close button of 44
    /// in the top right corner. The tap on that button further down is worked out from these two
    /// sizes, so change them together.
    /// </summary>
    readonly TestTemplates m_templates = new(
        "PanelA PanelA",
        "PanelB PanelB",
        "PopupA PopupA dialogType=Popup",
        "PopupB PopupB dialogType=Popup frameTemplate=@WindowForTests",
        "WindowForTests BaseDialogFrame at=centre size=300\n  closeButton Button size=44 at=top-right onClick=OnCloseButtonClick\n  contentPanel\n    placeHolder Text");

    static DialogManager Dialogs => DialogManager.instance;

    public void Dispose()
    {
        m_game.Dispose();
        m_templates.Dispose();
    }

    [Theory]
    [InlineData("+PanelA +PanelB", "PanelB")]
    [InlineData("+PanelA +PanelB -PanelB", "PanelA")]
    [InlineData("+PanelA +PopupA", "PanelA PopupA")]
    [InlineData("+PopupA +PanelA +PanelB", "PanelB PopupA")]
    [InlineData("+PopupA +PopupB", "PopupA")]
    [InlineData("+PopupA +PopupB -PopupA", "PopupB")]
    [InlineData("+PopupA +PopupB !PopupB", "PopupB")]
    [InlineData("+PopupA +PopupB !PopupB -PopupB", "PopupA")]
    [InlineData("+PanelA +PopupA -PopupA -PanelA", "")]
    [InlineData("+PanelA +PopupA -PanelA", "PopupA")]
    [InlineData("+PanelA +PanelA -PanelA", "PanelA")]
    [InlineData("+PanelA +PanelB +PopupA +PopupB Escape", "")]
    [InlineData("+PopupA ?Missing", "PopupA")]
    [InlineData("+PanelA +PanelB xPanelB", "PanelA")]
    [InlineData("+PopupA xPopupA", "")]
    [InlineData("+PopupB Tap", "")]
    public void The_newest_panel_shows_and_in_front_of_it_the_oldest_popup(string script, string shown)
    {
        // The script runs twice, first without a pause between the words and then with frames
        // after each one. Both runs must end alike, so the result can't hang on whether a dialog
        // had time to appear before the next command. The second run relies on the first having
        // closed everything.
        foreach (var allInOneFrame in new[] { true, false })
        {
            foreach (var word in script.Split(' '))
            {
                Do(word);
                // The panel behind the dialogs has to agree with the queue right after each word,
                // even before a frame has run.
                Assert.Equal(Dialogs.HasActiveDialog(), Dialogs.m_dialogPanel.IsActive);
                if (!allInOneFrame)
                    m_game.Wait(0.1);
            }
            m_game.Wait(0.1);
            var visible = World.Current.FindAll<TestDialog>().Select(d => d.GetType().Name).Order();
            Assert.Equal(shown, string.Join(' ', visible));
            Assert.Equal(shown != "", Dialogs.m_dialogPanel.IsActive);
            // "Panel" sorts before "Popup", so the last name in the list is the dialog in front:
            // "PanelB PopupA" gives PopupA. Splitting an empty string yields one empty entry,
            // which matches the "" for no active dialog.
            Assert.Equal(shown.Split(' ')[^1], Dialogs.TryGetActiveDialog(out var active) ? active.GetType().Name : "");
            // A single press must empty the whole stack at once, whatever the script left, or the
            // next run would start with leftovers.
            if (shown != "")
                Do("Escape");
            Assert.False(Dialogs.HasActiveDialog());
        }
        Assert.Empty(m_game.Errors);
    }

    [Fact]
    public void Closing_one_that_waits_leaves_no_dead_window_behind()
    {
        // Both are stacked in the same frame, so the first is shown and the second waits behind
        // it. Closing the waiting one is out of turn, which is what the logged mismatch reports.
        var (first, second) = (Dialogs.StackDialog<PopupA>()!, Dialogs.StackDialog<PopupB>()!);
        m_game.Wait(0.1);
        second.Close();
        second.Close();
        m_game.Wait(0.1);
        // The variables still hold their references, since a missing dialog would have failed at
        // Close. The comparison is true because the engine treats a destroyed component as equal
        // to null.
        Assert.True(first == null && second == null);
        Assert.False(Dialogs.m_dialogPanel.IsActive);
        // The error must come exactly once, although Close was called twice.
        Assert.Single(m_game.Errors, e => e.StartsWith("THE CLOSED DIALOG DO NOT MATCH THE DEQUEUED DIALOG"));
    }

    [Fact]
    public void A_dialog_is_filled_before_it_shows_also_when_a_closing_one_opens_it()
    {
        var log = new List<string>();
        void Open<T>(string text, Action? onClose) where T : TestDialog
        {
            var dialog = Dialogs.StackDialog<T>()!;
            // StackDialog has to return before the dialog is shown. Otherwise OnOpened would run
            // with an empty text and no onShow, and the log would miss the entry.
            Assert.False(dialog.IsActive);
            (dialog.text, dialog.onShow, dialog.onClose) = (text, log.Add, onClose);
        }
        // Each closing opens the next dialog from inside onClose, while the manager is still busy
        // with the old one. PanelA comes last to show that a popup can hand over to a panel as
        // well.
        Open<PopupA>("one", () => Open<PopupA>("two", () => Open<PanelA>("three", null)));
        m_game.Wait(0.1);
        Dialogs.CloseActiveDialog();
        m_game.Wait(0.1);
        Dialogs.CloseActiveDialog();
        m_game.Wait(0.1);
        Assert.Equal(["one", "two", "three"], log);
    }

    [Fact]
    public void Closing_all_ends_at_a_dialog_that_refuses_and_at_one_that_always_comes_again()
    {
        // The popup in front goes, then the panel refuses, and CloseAllActiveDialogs has to stop
        // there instead of trying forever.
        Dialogs.StackDialog<PanelA>()!.DisableClose(true);
        Dialogs.StackDialog<PopupA>();
        Dialogs.CloseAllActiveDialogs();
        Assert.True(Dialogs.TryGetActiveDialog(out var left));
        Assert.IsType<PanelA>(left);

        // Each PopupA that is closed stacks another with the same handler, so a loop that runs
        // until nothing is left would not return. One popup must remain, and be shown after the
        // wait.
        void Insist() => Dialogs.StackDialog<PopupA>()!.onClose = Insist;
        Insist();
        Dialogs.CloseAllActiveDialogs();
        m_game.Wait(0.1);
        Assert.True(Dialogs.TryGetQueuedDialog<PopupA>(out var again) && again.IsActive);
    }

    [Theory]
    [InlineData("", 1700, 960, 1700, 960)]
    [InlineData("maxWidth=600 maxHeight=1000", 540, 960, 540, 960)]
    [InlineData("maxWidth=600", 1700, 960, 600, 960)]
    [InlineData("maxHeight=1000", 540, 1200, 540, 1000)]
    public void A_dialog_fills_the_window_up_to_its_measure(string limits, float width, float height, float dialogWidth, float dialogHeight)
    {
        using var template = new TestTemplates($"PanelA PanelA {limits}", $"PanelA@Web PanelA maxWidth=1");
        var dialog = Dialogs.StackDialog<PanelA>()!;
        World.Current.StageSize = new Vector2(width, height); // The window may change under it.
        m_game.Wait(0.1);
        var box = dialog.Object.StageRect;
        Assert.Equal((dialogWidth, dialogHeight, width / 2, height / 2), (box.Width, box.Height, box.MidX, box.MidY));
    }

    [Fact]
    public void Only_the_dialog_in_front_can_be_touched()
    {
        var heard = new List<string>();
        // The button sits in the middle of its dialog, which is (270, 480) on the stage of 540 by
        // 960. Panel and popup thus have their buttons at the same point, and the log tells which
        // one was reached.
        void AddButton(BaseDialog dialog, string name) => new SceneObject(name, dialog.Object)
            .Place(new Vector2(0.5f), new Vector2(100)).AddComponent<Button>().OnClick.Add(() => heard.Add(name));
        AddButton(Dialogs.StackDialog<PanelA>()!, "panel");
        m_game.Wait(0.1);
        m_game.Tap(new Vector2(270, 480));
        AddButton(Dialogs.StackDialog<PopupB>()!, "popup");
        m_game.Wait(0.1);
        m_game.Tap(new Vector2(270, 480));
        Assert.Equal(["panel", "popup"], heard);
        // Half the window of 300 is 150, less half the close button of 44 makes 128. That is the
        // distance from the middle to the centre of the button, to the right and upwards, as y
        // grows downwards.
        m_game.Tap(new Vector2(270 + 128, 480 - 128));
        Assert.False(Dialogs.TryGetQueuedDialog<PopupB>(out _));

        // Without forceClose a tap beside the popup closes it, as the script "+PopupB Tap" shows.
        // With it the same tap must change nothing.
        Dialogs.StackDialog<PopupB>()!.forceClose = true;
        m_game.Wait(0.1);
        m_game.Tap(new Vector2(20, 20));
        Assert.True(Dialogs.TryGetQueuedDialog<PopupB>(out _));
    }

    /// <summary>+ opens, - closes by its button, ! shows first, x destroys without closing, ? asks for a class without a template.</summary>
    void Do(string word)
    {
        switch (word)
        {
            case "Escape":
                m_game.Press(Key.Escape);
                break;
            case "Tap":
                // The popup has to be up before it can be tapped, so this word waits even in the
                // run that otherwise has no pauses.
                m_game.Wait(0.1);
                m_game.Tap(new Vector2(20, 20));
                break;
            case "?Missing":
                // A class without a template gives null. The theory also demands an empty error
                // list at its end, so this may not be logged as an error.
                Assert.Null(Dialogs.StackDialog<Missing>());
                break;
            case "+PanelA":
                Dialogs.StackDialog<PanelA>();
                break;
            case "+PanelB":
                Dialogs.StackDialog<PanelB>();
                break;
            case "+PopupA":
                Dialogs.StackDialog<PopupA>();
                break;
            case "+PopupB":
                Dialogs.StackDialog<PopupB>();
                break;
            default:
                // Dialogs that wait or are hidden count too, hence the true. Of several of one
                // class the last child is taken, and Last throws if there is none, so a mistyped
                // word fails the test.
                var dialog = Dialogs.m_dialogPanel.GetComponentsInChildren<TestDialog>(true).Last(d => d.GetType().Name == word[1..]);
                if (word[0] == '-')
                    dialog.OnCloseButtonClick();
                else if (word[0] == '!')
                    Dialogs.ShowFirst(dialog);
                else
                    dialog.Object.Destroy();
                break;
        }
    }
}

public abstract class TestDialog : BaseDialog
{
    public string text = "";
    public Action<string>? onShow;
    public Action? onClose;

    public override void OnOpened() => onShow?.Invoke(text);

    /// <summary>
    /// The base handles the click before onClose runs, so a dialog opened from onClose comes after
    /// the old one has been dealt with.
    /// </summary>
    public override void OnCloseButtonClick()
    {
        base.OnCloseButtonClick();
        onClose?.Invoke();
    }
}

public sealed class PanelA : TestDialog;

public sealed class PanelB : TestDialog;

public sealed class PopupA : TestDialog;

public sealed class PopupB : TestDialog;

public sealed class Missing : TestDialog;
