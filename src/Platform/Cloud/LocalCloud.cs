using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

/// <summary>What <see cref="LocalCloud"/> needs to know.</summary>
public sealed class LocalCloudSettings
{
    /// <summary>What the operator says to all as long as he hasn't written it anew, as a JSON object.</summary>
    public string TitleData { get; init; } = "{}";

    /// <summary>Who else plays, and how boards count, as JSON.</summary>
    public string Rivals { get; init; } = "";

    /// <summary>Says how somebody is called at the publisher; null if the ticket isn't his.</summary>
    public Func<string, string, string?> FindMarravistaName { get; init; } = (_, _) => null;

    public Func<DateTime> UtcNow { get; init; } = () => DateTime.UtcNow;

    /// <summary>Developers may put anybody on a board.</summary>
    public bool IsDevelopment { get; init; }

    /// <summary>Takes a line for each event.</summary>
    public Action<string> WriteEvent { get; init; } = _ => { };
}

/// <summary>
/// A backend that lives on this computer. Several accounts have room in it, and several running games may use it. An operator can write three files by hand:
/// "title.json", what he says to all; "inbox.json", gifts for everybody or, as "inbox-ID.json", for one; and "readonly-ID.json", what only he may say of a player.
/// </summary>
public sealed partial class LocalCloud(ICloudFiles files, LocalCloudSettings settings) : ICloud
{
    private const int MostKeys = 10;

    private readonly Lock _gate = new();
    private readonly CloudAccounts _accounts = new(files);

    /// <summary>Accounts by the ticket that their last login gave.</summary>
    private readonly Dictionary<string, string> _tickets = [];

    /// <summary>The records that were asked for last, with the text that they were made of.</summary>
    private (string? Text, CloudRecords Records) _last = (null, new());

    /// <summary>What an operator wrote last that could be read, by file.</summary>
    private readonly Dictionary<string, JsonObject> _handwritten = [];

    /// <summary>Seconds fit into an int until January 2038. Two months before, the clock stops: better than a game that doesn't open any more.</summary>
    private int Now => (int)Math.Min(new DateTimeOffset(settings.UtcNow()).ToUnixTimeSeconds(), int.MaxValue - 60 * 86400);

    /// <summary>Reads ahead what a login needs. True if there are accounts.</summary>
    public bool Prepare()
    {
        lock (_gate)
        {
            using var claim = files.Claim();
            _accounts.Load();
            _ = ReadTitleData();
            return _accounts.All.Count > 0;
        }
    }

    public TAnswer Answer<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class
    {
        lock (_gate)
        {
            using var claim = files.Claim();
            _accounts.Load();
            return (TAnswer)(request is LoginRequest login ? LogIn(login) : Answer(request, FindAccount(ticket)));
        }
    }

    /// <summary>Whether a text is what was written under a name.</summary>
    public static bool IsRecord(string name, string text)
    {
        try
        {
            _ = name.StartsWith("players/", StringComparison.Ordinal) ? CloudRecords.Parse(text) : (object)CloudAccounts.Parse(text);
            return true;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or NullReferenceException)
        {
            return false;
        }
    }

    private object Answer(object request, CloudAccount account)
    {
        switch (request)
        {
            case LinkCustomID link:
                LinkCustomId(account, link.CustomId);
                return new EmptyResult();
            case LinkMarravista link:
                LinkMarravista(account, link);
                return new EmptyResult();
            case UnlinkCustomID unlink:
                if (account.CustomIds.Remove(unlink.CustomId))
                    _accounts.Save();
                return new EmptyResult();
            case GetUserData:
                var records = ReadRecords(account);
                return new GetUserDataResult { Data = Wrap(records.Data), DataVersion = records.Version };
            case UpdateUserData update:
                return new UpdateUserDataResult { DataVersion = Update(account, update) };
            case GetTitleData:
                return new GetTitleDataResult { Data = ReadTitleData() };
            case ExecuteCloudScript script:
                return new ExecuteCloudScriptResult { FunctionResult = Run(account, script.FunctionName, script.FunctionParameter as JsonObject ?? []) };
            case WritePlayerEvent written:
                WriteEvent(account, written);
                return new EmptyResult();
            case GetLeaderboard page:
                return GetPage(page.StatisticName, page.MaxResultsCount, page.StartPosition);
            case GetLeaderboardAroundPlayer page:
                return GetPage(page.StatisticName, page.MaxResultsCount, 0, account);
            case UpdatePlayerStatistics update:
                foreach (var statistic in update.Statistics)
                    SetScore(account, statistic.StatisticName, statistic.Value);
                _accounts.Save();
                return new EmptyResult();
            case UpdateUserTitleDisplayName rename:
                account.DisplayName = rename.DisplayName;
                _accounts.Save();
                return new UpdateUserTitleDisplayNameResult { DisplayName = rename.DisplayName };
            default:
                throw new CloudException(CloudErrorCode.InvalidParams, $"There is no call {request}.");
        }
    }

    // ---- Accounts ----

    private CloudAccount FindAccount(string ticket) =>
        _tickets.TryGetValue(ticket, out var id) && _accounts.All.FirstOrDefault(account => account.Id == id) is { } account
            ? account
            : throw new CloudException(CloudErrorCode.InvalidTicket, "Nobody has logged in with this ticket.");

    private LoginResult LogIn(LoginRequest login)
    {
        var account = login switch
        {
            LoginWithCustomID custom => FindByCustomId(custom.CustomId),
            LoginWithMarravista marravista => FindByMarravista(marravista.MarravistaId, marravista.AuthTicket),
            _ => null,
        };
        var isNew = account is null;
        if (account is null)
        {
            if (!login.CreateAccount)
                throw new CloudException(CloudErrorCode.AccountNotFound, "There is no such account.");
            account = _accounts.Create();
            if (login is LoginWithCustomID custom)
                account.CustomIds.Add(custom.CustomId);
            else if (login is LoginWithMarravista marravista)
                (account.MarravistaId, account.MarravistaName) = (marravista.MarravistaId, FindName(marravista.MarravistaId, marravista.AuthTicket));
            _accounts.Save();
        }
        var ticket = Guid.NewGuid().ToString("N");
        _tickets[ticket] = account.Id;
        var records = ReadRecords(account);
        return new LoginResult
        {
            PlayFabId = account.Id,
            SessionTicket = ticket,
            NewlyCreated = isNew,
            InfoResultPayload = new LoginInfo
            {
                AccountInfo = new AccountInfo
                {
                    TitleInfo = new TitleInfo { DisplayName = account.DisplayName },
                    MarravistaInfo = account.MarravistaId is null ? null : new MarravistaInfo { MarravistaName = account.MarravistaName },
                },
                TitleData = ReadTitleData(),
                UserData = Wrap(records.Data),
                UserReadOnlyData = Wrap(ToTexts(ReadHandwritten($"readonly-{account.Id}.json"))),
                UserDataVersion = records.Version,
            },
        };
    }

    private CloudAccount? FindByCustomId(string customId) => customId == ""
        ? throw new CloudException(CloudErrorCode.InvalidParams, "An id is missing.")
        : _accounts.All.FirstOrDefault(account => account.CustomIds.Contains(customId));

    private CloudAccount? FindByMarravista(string id, string ticket)
    {
        var name = FindName(id, ticket);
        var account = _accounts.All.FirstOrDefault(account => account.MarravistaId == id);
        if (account is not null && account.MarravistaName != name)
        {
            account.MarravistaName = name;
            _accounts.Save();
        }
        return account;
    }

    private string FindName(string id, string ticket) =>
        settings.FindMarravistaName(id, ticket) ?? throw new CloudException(CloudErrorCode.InvalidMarravistaToken, "The publisher doesn't know this token.");

    private void LinkCustomId(CloudAccount account, string customId)
    {
        var owner = FindByCustomId(customId);
        if (owner is not null && owner != account)
            throw new CloudException(CloudErrorCode.LinkedIdentifierAlreadyClaimed, "The id leads to another account.");
        account.CustomIds.Add(customId);
        _accounts.Save();
    }

    private void LinkMarravista(CloudAccount account, LinkMarravista link)
    {
        var name = FindName(link.MarravistaId, link.AuthTicket);
        var owner = _accounts.All.FirstOrDefault(other => other.MarravistaId == link.MarravistaId);
        if (owner is not null && owner != account || account.MarravistaId is not null && account.MarravistaId != link.MarravistaId)
            throw new CloudException(CloudErrorCode.LinkedAccountAlreadyClaimed, "One of the two accounts is linked to another.");
        (account.MarravistaId, account.MarravistaName) = (link.MarravistaId, name);
        _accounts.Save();
    }

    // ---- Records ----

    private static Dictionary<string, UserDataRecord> Wrap(Dictionary<string, string> texts) =>
        texts.ToDictionary(text => text.Key, text => new UserDataRecord { Value = text.Value });

    private static string FileOf(CloudAccount account) => $"players/{account.Id}.json";

    /// <summary>With the gifts that an operator has sent since the last time.</summary>
    private CloudRecords ReadRecords(CloudAccount account)
    {
        var records = Load(account);
        var isDelivered = false;
        foreach (var name in new[] { "inbox.json", $"inbox-{account.Id}.json" })
            isDelivered |= ReadHandwritten(name)["items"] is JsonObject items && records.Deliver(items);
        if (isDelivered)
            Save(account, records);
        return records;
    }

    private uint Update(CloudAccount account, UpdateUserData update)
    {
        if ((update.Data?.Count ?? 0) + (update.KeysToRemove?.Count ?? 0) > MostKeys)
            throw new CloudException(CloudErrorCode.InvalidParams, $"More than {MostKeys} keys can't be written together.");
        var records = Load(account);
        foreach (var (key, value) in update.Data ?? new Dictionary<string, string>())
            records.Data[key] = value;
        foreach (var key in update.KeysToRemove ?? [])
            records.Data.Remove(key);
        Save(account, records);
        return records.Version;
    }

    private CloudRecords Load(CloudAccount account)
    {
        var text = files.Read(FileOf(account));
        if (text is null || !ReferenceEquals(text, _last.Text))
            _last = (text, CloudRecords.Parse(text));
        return _last.Records;
    }

    private void Save(CloudAccount account, CloudRecords records)
    {
        var text = records.Write();
        var isKept = files.Write(FileOf(account), text);
        _last = (isKept ? text : null, records);
        if (!isKept)
            throw new CloudException(CloudErrorCode.Unknown, "The player's records can't be kept.");
    }

    // ---- What an operator writes ----

    private Dictionary<string, string> ReadTitleData()
    {
        var texts = ToTexts(JsonNode.Parse(settings.TitleData)!.AsObject());
        foreach (var (key, text) in ToTexts(ReadHandwritten("title.json")))
            texts[key] = text;
        return texts;
    }

    /// <summary>All values are texts; what is written as JSON becomes one.</summary>
    private static Dictionary<string, string> ToTexts(JsonObject values) => values.Where(value => value.Value is not null)
        .ToDictionary(value => value.Key, value => value.Value!.GetValueKind() == JsonValueKind.String ? (string)value.Value! : value.Value.ToJsonString());

    /// <summary>While somebody is at work on a file and it can't be read, the last that could holds.</summary>
    private JsonObject ReadHandwritten(string name)
    {
        try
        {
            return _handwritten[name] = files.ReadHandwritten(name) is { } text ? OutsideJson.Parse(text)!.AsObject() : [];
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or NullReferenceException)
        {
            PlatformLog.Warning($"{name} can't be read: {e.Message}");
            return _handwritten.GetValueOrDefault(name) ?? [];
        }
    }

    private void WriteEvent(CloudAccount account, WritePlayerEvent written) => settings.WriteEvent(new JsonObject
    {
        ["time"] = (written.Timestamp ?? settings.UtcNow()).ToString("yyyy-MM-ddTHH:mm:ssZ", System.Globalization.CultureInfo.InvariantCulture),
        ["player"] = account.Id,
        ["event"] = written.EventName,
        ["body"] = written.Body.DeepClone(),
    }.ToJsonString());
}
