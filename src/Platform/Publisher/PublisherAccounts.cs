using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

public sealed record PublisherAccount(long Id, string Name);

/// <summary>
/// The accounts that this computer has at the publisher. Each has a token, which proves to others that somebody plays with it. They are read anew each
/// time, for another running game may have changed them.
/// </summary>
/// <param name="read">Gives back what was written last; null if there is nothing.</param>
/// <param name="write">True when the text is safe.</param>
/// <param name="claim">Keeps other running games out until it is disposed of, so that none writes over what another has just changed.</param>
public sealed class PublisherAccounts(Func<string?> read, Func<string, bool> write, Func<IDisposable?> claim)
{
    private const int TokenLength = 32;

    /// <summary>In the order in which they were made.</summary>
    public IReadOnlyList<PublisherAccount> All => ReadAlone().ConvertAll(entry => entry.Account);

    public PublisherAccount? Find(long id) => FindEntry(id)?.Account;

    /// <summary>Null if it couldn't be kept.</summary>
    public PublisherAccount? Create(string name)
    {
        using var claimed = claim();
        var entries = Read();
        long id;
        do
            id = RandomNumberGenerator.GetInt32(100_000_000, 1_000_000_000);
        while (entries.Exists(entry => entry.Account.Id == id));
        var created = new PublisherAccount(id, name);
        entries.Add(new Entry(created, RandomNumberGenerator.GetHexString(2 * TokenLength, lowercase: true)));
        return Write(entries) ? created : null;
    }

    /// <summary>False if there is no such account, or if the name couldn't be kept.</summary>
    public bool Rename(long id, string name)
    {
        using var claimed = claim();
        var entries = Read();
        var index = entries.FindIndex(entry => entry.Account.Id == id);
        if (index < 0)
            return false;
        entries[index] = entries[index] with { Account = new PublisherAccount(id, name) };
        return Write(entries);
    }

    /// <summary>Null for an account that there isn't.</summary>
    public string? GetToken(long id) => FindEntry(id)?.Token;

    /// <summary>For those who are shown a token: whether it is this account's.</summary>
    public bool IsToken(long id, string? token) =>
        token is not null && GetToken(id) is { } right && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(right), Encoding.UTF8.GetBytes(token));

    /// <summary>Whether a text is what was written here.</summary>
    public static bool IsRecord(string text) => Parse(text) is not null;

    private static List<Entry>? Parse(string text)
    {
        try
        {
            return [.. JsonNode.Parse(text)!.AsArray().Select(entry => new Entry(new PublisherAccount((long)entry!["id"]!, (string)entry["name"]!), (string)entry["token"]!))];
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or NullReferenceException)
        {
            return null;
        }
    }

    private List<Entry> Read() => (read() is { } text ? Parse(text) : null) ?? [];

    private List<Entry> ReadAlone()
    {
        using var claimed = claim();
        return Read();
    }

    private Entry? FindEntry(long id) => ReadAlone().Find(entry => entry.Account.Id == id);

    private bool Write(List<Entry> entries) => write(new JsonArray([.. entries.Select(entry =>
        new JsonObject { ["id"] = entry.Account.Id, ["name"] = entry.Account.Name, ["token"] = entry.Token })]).ToJsonString());

    private sealed record Entry(PublisherAccount Account, string Token);
}
