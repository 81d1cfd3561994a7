namespace Quillfen;

public static class DialogHelper
{
    public static void DisplayAlert(string key, Dictionary<string, string>? replacements, Action? onClose)
    {
        Log.Info("Alert " + key);
        onClose?.Invoke();
    }
}
