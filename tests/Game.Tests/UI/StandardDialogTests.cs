/*
 * Drives the common dialogs as a player would, with clicks, taps and keys, and checks what they
 * show, when their callbacks run and whether the game stands still. Confirm, fancy confirm,
 * welcome back, announcement and alert come from DialogHelper or the DialogManager; the last test
 * builds a window from a template of its own. Most tests wait a little between opening a dialog
 * and using it. Time passes for the dialogs even while GameTime.Scale is 0, so Wait works in a
 * paused game too.
 */
using System.Numerics;
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class StandardDialogTests : IDisposable
{
    readonly HeadlessGame m_game = new HeadlessGame().Start();
    readonly List<string> m_log = [];

    static DialogManager Dialogs => DialogManager.instance;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData("accept", "closed, accepted")]
    [InlineData("cancel", "closed, cancelled")]
    [InlineData("close", "closed, left")]
    public void An_answer_is_heard_once_the_question_is_gone(string answer, string heard)
    {
        void Hear(string what)
        {
            // The check runs inside the callback, so it proves that the dialog has left the
            // manager before the first callback is called, not merely by the end of the test.
            m_log.Add(what);
            Assert.False(Dialogs.HasActiveDialog());
        }
        // No texts are given, so the defaults checked below appear. Whichever button is clicked,
        // the force-close callback comes first and the one for the answer second.
        var dialog = DialogHelper.DisplayConfirm(new()
        {
            acceptButtonCallback = () => Hear("accepted"),
            cancelButtonCallback = () => Hear("cancelled"),
            closeButtonCallback = () => Hear("left"),
            forceCloseButtonCallback = () => Hear("closed"),
        })!;
        Assert.Equal(("Confirm message not defined", "OK", "NOT NOW"),
            (dialog.messageText.Value, dialog.acceptButtonText.Value, dialog.cancelButtonText.Value));
        m_game.Wait(0.5);
        (answer switch { "accept" => dialog.acceptButton!, "cancel" => dialog.cancelButton!, _ => dialog.closeButton! }).Click();
        Assert.Equal(heard, string.Join(", ", m_log));
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, true)]
    [InlineData(true, true, true)]
    public void A_question_that_must_be_answered_has_no_way_out_but_the_narrators_cross(bool forceClose, bool fancy, bool hasCross)
    {
        // With forceClose set, a tap beside the window doesn't close the question. The plain
        // dialog then loses its cross as well, while the fancy one keeps it.
        var options = new ConfirmDialog.Options { forceClose = forceClose };
        var dialog = fancy ? DialogHelper.DisplayFancyConfirm(options, ZararOdaState.CTA_Idle)! : DialogHelper.DisplayConfirm(options)!;
        m_game.Wait(0.5);
        Assert.Equal(hasCross, dialog.closeButton!.IsActive);
        m_game.Tap(new Vector2(20, 20));
        // The tap lands near the corner of the stage, so a dialog is still active exactly when
        // forceClose is set.
        Assert.Equal(forceClose, Dialogs.HasActiveDialog());
    }

    [Fact]
    public void The_welcome_back_offer_says_what_each_way_brings_and_refuses_gold_that_is_not_there()
    {
        var dialog = DialogHelper.DisplayFancyWelcomeBack(new() { watchAdPointsAmount = "$2", buyWithGoldPointsAmount = "$5" }, ZararOdaState.Neutral_Idle)!;
        m_game.Wait(0.5);
        Assert.Equal(("$2", "$5"), (dialog.watchAdBtnPoints!.Value, dialog.payWithGoldBtnPoints!.Value));
        // The test gives the new game no gold, so accept is locked while cancel can still be used.
        Assert.False(dialog.acceptButton!.IsInteractable);
        Assert.True(dialog.cancelButton!.IsInteractable);
    }

    [Fact]
    public void The_narrator_goes_on_with_each_tap_and_his_last_one_may_open_the_next_dialog()
    {
        var clicks = 0;
        void Count(Selectable control) => clicks++;
        // Used belongs to the type and not to this game, so the handler has to be taken off again
        // below. That works with the bare method name, as two delegates with the same target and
        // method are equal.
        Selectable.Used += Count;
        var dialog = Dialogs.StackDialog<AnnouncementDialog>()!;
        dialog.Populate(ZararOdaState.Aggressive_Idle, "one", true, true, () => DialogHelper.DisplayAlert("next", "", null));
        dialog.Queue(ZararOdaState.CTA_Idle, "two");
        m_game.Wait(1.2);
        m_game.Tap(new Vector2(270, 100));
        // The first tap neither moves on to the queued message nor counts as a use; only the
        // second, a moment later, does both.
        Assert.Equal(("one", 0), (dialog.messageLabel.Value, clicks));
        Assert.Equal(0, GameTime.Scale);
        m_game.Wait(0.2);
        m_game.Tap(new Vector2(270, 100));
        Assert.Equal(("two", ZararOdaState.CTA_Idle, 1), (dialog.messageLabel.Value, dialog.state, clicks));
        // A key goes on just as a tap does. This was the last message, so the announcement closes
        // and its callback opens the alert.
        m_game.Press(Key.Space);
        Selectable.Used -= Count;
        // The variable still holds its reference; it is the == of the dialog's type that reports a
        // closed one as null. Assert.Null compares plain references and would fail here.
        Assert.True(dialog == null);
        Assert.Equal(1, GameTime.Scale);
        Assert.True(Dialogs.TryGetActiveDialog(out var next) && next is AlertDialog { IsActive: true });
    }

    /// <summary>One who leaves lifts no pause but his own, and none while the next one wants it too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_stands_still_until_the_last_narrator_who_asked_for_it_has_gone(bool firstPauses)
    {
        void Speak(bool pauseGame, Action? onClose) =>
            Dialogs.StackDialog<AnnouncementDialog>()!.Populate(ZararOdaState.CTA_Idle, "Listen!", pauseGame, false, onClose);
        // The second narrator is opened by the closing of the first. The scale goes 0, 0, 1 if the
        // first one pauses too, and 1, 0, 1 if he doesn't.
        Speak(firstPauses, () => Speak(true, null));
        m_game.Wait(0.5);
        Assert.Equal(firstPauses ? 0 : 1, GameTime.Scale);
        m_game.Tap(new Vector2(270, 100));
        m_game.Wait(0.5);
        Assert.Equal(0, GameTime.Scale);
        m_game.Tap(new Vector2(270, 100));
        Assert.Equal(1, GameTime.Scale);
    }

    [Fact]
    public void A_window_shows_its_title_in_capitals_and_gives_back_exactly_the_controls_it_locked()
    {
        // The controls differ on purpose: one button is locked from the start and one view never
        // scrolls vertically, so that giving back too much would show.
        using var templates = new TestTemplates("""
            PanelA PanelA frameTemplate=@DialogFrame size=*,200 Stack
              on Button size=50
              off Button size=50 interactable=off
              list ScrollView size=50
              strip ScrollView size=50 horizontal=on vertical=off
            """);
        var dialog = Dialogs.StackDialog<PanelA>()!;
        dialog.SetTitleText("Shop");
        m_game.Wait(0.1);
        Assert.Equal("SHOP", dialog.frame!.titleText.Value);
        var controls = dialog.dialogRoot.GetComponentsInChildren<Button>().ToArray();
        // Names the usable buttons in the order of the tree; closeButton comes from the frame and
        // not from the template.
        string Usable() => string.Join(' ', controls.Where(c => c.IsInteractable).Select(c => c.Object.Name));

        // With these arguments the close button stays usable and the spinner turns while the rest
        // is locked.
        dialog.DisableAllSelectableComponents(false, true);
        dialog.DisableScrollableComponents();
        Assert.Equal("closeButton", Usable());
        Assert.True(dialog.frame.spinner!.IsActive);
        Assert.DoesNotContain(dialog.dialogRoot.GetComponentsInChildren<ScrollView>(), view => view.Vertical);

        dialog.ReenableSelectableComponents();
        dialog.ReenableScrollableComponents();
        // The button off was locked before, so it must stay locked; likewise strip below must not
        // begin to scroll vertically.
        Assert.Equal("on closeButton", Usable());
        Assert.False(dialog.frame.spinner.IsActive);
        Assert.Equal("list", Assert.Single(dialog.dialogRoot.GetComponentsInChildren<ScrollView>(), view => view.Vertical).Object.Name);
    }
}
