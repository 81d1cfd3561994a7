using System.Globalization;

namespace Quillfen;

/// <summary>A campaign as it was saved: all records of its player, and the profile that one of them holds, or what could be read of it.</summary>
sealed record SavedCampaign(Dictionary<string, string> records, UserModel user, bool isWhole = true)
{
    public AccountNote note { get; } = AccountNote.Read(records, user);
}

/// <summary>What was wrong with a save: the alert that tells it, and the words to put into that.</summary>
sealed record SaveTrouble(string alert, Dictionary<string, string>? words = null);

/// <summary>The file in which the records of a player lie, readable, with older copies beside it. It doesn't know who plays, nor when to save.</summary>
/// <param name="name">Its name in the data folder.</param>
sealed class SaveFile(string name)
{
    readonly SafeFile m_file = new(DataFolder.File(name), document => ReadWhole(document) != null);

    /// <summary>There is a save, but another program holds it.</summary>
    public bool isLocked => m_file.IsUnread;

    /// <summary>The newest save that can be read whole, or else what can be read of the newest one; null if there is none.</summary>
    public SavedCampaign? Read(out SaveTrouble? trouble)
    {
        SavedCampaign? rest = null;
        var whole = m_file.Read(document => ReadWhole(document) ?? Skip(document, ref rest));
        if (m_file.IsUnread)
            rest = null;
        var time = (m_file.RestoredFrom ?? File.GetLastWriteTimeUtc(m_file.FullPath)).ToLocalTime().ToString("g", CultureInfo.CurrentUICulture);
        var alert = m_file.WasOutdated ? "SaveOutdated"
            : m_file.RestoredFrom != null ? "SaveRestored"
            : whole != null || !m_file.WasDamaged ? null
            : rest != null ? "SaveSalvaged"
            : "SaveLost";
        trouble = alert == null ? null : new(alert, new() { ["time"] = time });
        return whole ?? rest;
    }

    /// <summary>True if they are written, and stay even if the program is killed. Waits at most <paramref name="patience"/> milliseconds for a slow disk.</summary>
    public bool Write(IReadOnlyDictionary<string, string> records, int patience = Timeout.Infinite) => m_file.Write(RecordDocument.Write(records), patience);

    /// <summary>Writes in the background, and reports on a later frame whether these records, or newer ones, are on the disk for good.</summary>
    public void WriteSoon(IReadOnlyDictionary<string, string> records, Action<bool>? done = null) => m_file.WriteSoon(RecordDocument.Write(records), done);

    public void Flush() => m_file.Flush();

    static SavedCampaign? ReadWhole(byte[] document)
    {
        var records = RecordDocument.Read(document);
        return UserModel.Deserialize(records[SessionManager.USER]) is { } user ? new(records, user) : null;
    }

    /// <summary>Goes on to an older copy, but remembers what can be read of this one in case no copy is whole.</summary>
    static SavedCampaign? Skip(byte[] document, ref SavedCampaign? rest)
    {
        var records = RecordDocument.Read(document);
        if (rest == null && UserModel.Salvage(records[SessionManager.USER]) is { } user)
            rest = new(records, user, isWhole: false);
        return null;
    }
}
