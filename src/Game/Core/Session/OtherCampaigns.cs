namespace Quillfen;

/// <summary>Campaigns that aren't played now. Each waits in a file of its own: those of other accounts, and those that had to give way.</summary>
static class OtherCampaigns
{
    /// <summary>Where that of an account waits.</summary>
    public static string FileOf(string account) => $"user-{string.Concat(account.Where(char.IsAsciiLetterOrDigit))}.json";

    /// <summary>Null if there is none that can be read whole.</summary>
    public static SavedCampaign? Read(string name) => new SaveFile(name).Read(out _) is { isWhole: true } campaign ? campaign : null;

    /// <summary>That of somebody whose account has been lost, and with it the name of the file.</summary>
    /// <param name="member">His number at the publisher.</param>
    public static SavedCampaign? FindOf(long member) => Directory.EnumerateFiles(DataFolder.Root, "user-*.json").Order()
        .Select(file => Read(Path.GetFileName(file))).FirstOrDefault(campaign => campaign != null && AccountNote.Of(campaign.records).member == member);

    /// <summary>Gives the name of its file; null if the disk refuses.</summary>
    public static string? KeepAside(IReadOnlyDictionary<string, string> records)
    {
        var time = $"user.other-{GameTime.UtcNow:yyyyMMdd-HHmmss}";
        var name = time + ".json";
        for (var i = 2; File.Exists(DataFolder.File(name)); i++)
            name = $"{time}-{i}.json";
        return new SaveFile(name).Write(records) ? name : null;
    }
}
