namespace Quillfen;

public sealed partial class SessionManager
{
    readonly Dictionary<string, string> m_records = [];

    /// <summary>A document that is saved beside the player's profile, under its key; null without one.</summary>
    public string? GetRecord(string key) => m_records.GetValueOrDefault(key);

    /// <summary>It is written with the next save. Null takes it away.</summary>
    public void SetRecord(string key, string? text)
    {
        if (text == null)
            m_records.Remove(key);
        else
            m_records[key] = text;
    }
}
