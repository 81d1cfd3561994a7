namespace Quillfen;

/// <summary>Campaigns that aren't played now, each in a file of its own: those of other accounts, and those that the player or a login has put aside.</summary>
static class OtherCampaigns
{
    /// <summary>The file for the campaign of an account.</summary>
    public static string FileOf(string account) => $"user-{string.Concat(account.Where(char.IsAsciiLetterOrDigit))}.json";

    /// <summary>Null if there is none that can be read whole.</summary>
    public static SavedCampaign? Read(string name) => new SaveFile(name).Read(out _) is { isWhole: true } campaign ? campaign : null;

    /// <summary>Finds a campaign by its player's number at the publisher, for when the backend has lost the account whose id names the file.</summary>
    public static SavedCampaign? FindOf(long member) => Directory.EnumerateFiles(DataFolder.Root, "user-*.json").Order()
        .Select(file => Read(Path.GetFileName(file))).FirstOrDefault(campaign => campaign?.note.member == member);

    /// <summary>Saves a campaign in a new file and returns its name; null if it can't be written.</summary>
    public static string? KeepAside(IReadOnlyDictionary<string, string> records)
    {
        var time = $"user.other-{GameTime.UtcNow:yyyyMMdd-HHmmss}";
        var name = time + ".json";
        for (var i = 2; File.Exists(DataFolder.File(name)); i++)
            name = $"{time}-{i}.json";
        return new SaveFile(name).Write(records) ? name : null;
    }

    /// <summary>Keeps a profile that the backend has and nobody can read, once, before another one takes its place there.</summary>
    public static void KeepUnread(string text)
    {
        var file = DataFolder.File($"user.unread-{SecurityUtil.Md5Sum(text)[..8]}.json");
        if (!File.Exists(file))
            new SafeFile(file).Write(text);
    }
}
