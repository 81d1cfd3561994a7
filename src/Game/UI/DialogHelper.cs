namespace Quillfen;

public static class DialogHelper
{
    public static void DisplayAlert(string key, Dictionary<string, string>? replacements, Action? onClose)
    {
        Log.Info("Alert " + key);
        onClose?.Invoke();
    }

    /// <summary>The narrator brings a message. There is no screen for it yet, so it counts as read a frame later.</summary>
    public static void DisplayFancyAlert(ZararOdaState state, string message, Action? onClose)
    {
        Log.Info("Alert " + message);
        if (onClose != null)
            MainThread.Post(onClose);
    }
}
