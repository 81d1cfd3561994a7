namespace Quillfen;

/// <summary>Opens the standard dialogs in one call. Each gives the dialog back, or null if it can't be made.</summary>
public static class DialogHelper
{
    public static AlertDialog? DisplayAlert(string title, string message, Action? onClose, bool hideCurrentDialog = false)
    {
        var dialog = DialogManager.instance.StackDialog<AlertDialog>(hideCurrentDialog);
        if (dialog != null)
            dialog.Populate(title, message, onClose);
        return dialog;
    }

    /// <summary>Title and message by key, as in AlertTitle_AppDown and AlertMessage_AppDown.</summary>
    public static AlertDialog? DisplayAlert(string key, Dictionary<string, string>? replacements, Action? onClose)
    {
        var texts = LocalizationManager.instance;
        return DisplayAlert(
            texts.GetPrefixedText(key, LocalizationPrefix.ALERT_TITLE, replacements),
            texts.GetPrefixedText(key, LocalizationPrefix.ALERT_MESSAGE, replacements), onClose);
    }

    public static ConfirmDialog? DisplayConfirm(ConfirmDialog.Options options)
    {
        var dialog = DialogManager.instance.StackDialog<ConfirmDialog>();
        if (dialog != null)
            dialog.Populate(options);
        return dialog;
    }

    public static FancyAlertDialog? DisplayFancyAlert(ZararOdaState state, string message, Action? onClose)
    {
        var dialog = DialogManager.instance.StackDialog<FancyAlertDialog>();
        if (dialog != null)
            dialog.Populate(state, message, onClose);
        return dialog;
    }

    public static FancyConfirmDialog? DisplayFancyConfirm(ConfirmDialog.Options options, ZararOdaState state)
    {
        var dialog = DialogManager.instance.StackDialog<FancyConfirmDialog>(true);
        if (dialog != null)
            dialog.Populate(options, state);
        return dialog;
    }

    public static FancyConfirmWelcomeBackDialog? DisplayFancyWelcomeBack(
        FancyConfirmWelcomeBackDialog.OptionsWithButtonDescription options, ZararOdaState state)
    {
        var dialog = DialogManager.instance.StackDialog<FancyConfirmWelcomeBackDialog>(true);
        if (dialog != null)
            dialog.Populate(options, state);
        return dialog;
    }
}
