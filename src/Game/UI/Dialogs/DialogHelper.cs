using System.Runtime.CompilerServices;

namespace Quillfen;

/// <summary>Opens dialogs in one call, the standard ones by name. Each gives the dialog back, or null if it can't be made.</summary>
public static class DialogHelper
{
    /// <summary>Opens a dialog of this class and fills it before it shows: <c>Open&lt;InboxDialog&gt;(inbox => inbox.Populate())</c>.</summary>
    public static T? Open<T>(Action<T> populate) where T : BaseDialog
    {
        var dialog = DialogManager.instance.StackDialog<T>();
        if (dialog != null)
            populate(dialog);
        return dialog;
    }

    public static AlertDialog? DisplayAlert(string title, string message, Action? onClose) =>
        Open<AlertDialog>(dialog => dialog.Populate(title, message, onClose));

    /// <summary>Title and message by key, as in AlertTitle_AppDown and AlertMessage_AppDown.</summary>
    [OverloadResolutionPriority(1)] // DisplayAlert("AppDown", null, null) means this one.
    public static AlertDialog? DisplayAlert(string key, Dictionary<string, string>? replacements, Action? onClose)
    {
        var texts = LocalizationManager.instance;
        return DisplayAlert(
            texts.GetPrefixedText(key, LocalizationPrefix.ALERT_TITLE, replacements),
            texts.GetPrefixedText(key, LocalizationPrefix.ALERT_MESSAGE, replacements), onClose);
    }

    public static ConfirmDialog? DisplayConfirm(ConfirmDialog.Options options) => Open<ConfirmDialog>(dialog => dialog.Populate(options));

    public static FancyAlertDialog? DisplayFancyAlert(ZararOdaState state, string message, Action? onClose) =>
        Open<FancyAlertDialog>(dialog => dialog.Populate(state, message, onClose));

    public static FancyConfirmDialog? DisplayFancyConfirm(ConfirmDialog.Options options, ZararOdaState state) =>
        Open<FancyConfirmDialog>(dialog => dialog.Populate(options, state));

    public static FancyConfirmWelcomeBackDialog? DisplayFancyWelcomeBack(
        FancyConfirmWelcomeBackDialog.OptionsWithButtonDescription options, ZararOdaState state) =>
        Open<FancyConfirmWelcomeBackDialog>(dialog => dialog.Populate(options, state));
}
