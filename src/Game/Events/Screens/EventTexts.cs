namespace Quillfen;

/// <summary>Words of events: each can have its own for what all have, under the same key with the name of its template behind it.</summary>
static class EventTexts
{
    public static string Get(string key, string? template)
    {
        var own = $"{key}_{template}";
        return LocalizationManager.instance.GetText(LocalizationManager.instance.HasText(own) ? own : key);
    }
}
