/*
 * Update looks for a released Escape key and hands it to OnEscapeKeyUp, which takes at most one
 * step back per press. Its checks run in a fixed order: store sheet, tutorial, active dialogs,
 * selected page, and last the question whether to quit. The first one that applies ends the
 * search, so reordering them changes what the key does.
 */
namespace Quillfen;

/// <summary>Escape is the way back: it closes what is open, then returns to the candidate's page, then asks whether to leave.</summary>
public sealed class KeyboardShortcuts : Component
{
    ConfirmDialog? m_exitGameDialog;

    public void OnEscapeKeyUp()
    {
        // This guard comes first because the managers below are used through their instance
        // without a null check.
        if (!GameManager.IsReady())
            return;
        if (StoreSheet.instance != null)
        {
            StoreSheet.instance.OnCancelClick();
            return;
        }
        // Tested before the active dialogs, so CloseAllActiveDialogs is not reached during a
        // tutorial; only the exit question opens or closes then.
        if (TutorialManager.instance.IsAnyTutorialActive())
        {
            // What the tutorial says stays open: its steps wait for the player to read it.
            if (m_exitGameDialog != null)
                m_exitGameDialog.OnCloseButtonClick();
            else
                ShowExitGameDialog();
        }
        else if (DialogManager.instance.HasActiveDialog())
            DialogManager.instance.CloseAllActiveDialogs();
        else if (DialogGrid.instance != null && DialogGrid.instance.GetSelectedDialog() is not (null or CandidateDialog))
            DialogGrid.instance.ShowDialog<CandidateDialog>(true, null);
        else
            ShowExitGameDialog();
    }

    protected override void Update()
    {
        if (World.Current.Input.WasReleased(Key.Escape))
            OnEscapeKeyUp();
    }

    void ShowExitGameDialog()
    {
        var texts = LocalizationManager.instance;
        m_exitGameDialog = DialogHelper.DisplayConfirm(new ConfirmDialog.Options
        {
            titleText = texts.GetPrefixedText("ExitGame", LocalizationPrefix.CONFIRM_TITLE),
            messageText = texts.GetPrefixedText("ExitGame", LocalizationPrefix.CONFIRM_MESSAGE),
            acceptButtonText = texts.GetText("exit_game_quit"),
            acceptButtonBackgroundSprite = "button-blue",
            acceptButtonCallback = Desktop.Close,
            cancelButtonText = texts.GetText("exit_game_stay"),
            cancelButtonBackgroundSprite = "button-green",
        });
        // The result may be null, and only a real dialog goes to ShowFirst.
        if (m_exitGameDialog != null)
            DialogManager.instance.ShowFirst(m_exitGameDialog);
    }
}
