using System.Text.Json.Nodes;

namespace Bandwagon.Platform;

// The calls of the backend. Each class is named like its call, and its properties like the fields that are sent.

/// <summary>A question to the backend.</summary>
/// <typeparam name="TAnswer">What comes back if all goes well.</typeparam>
public abstract record CloudRequest<TAnswer> where TAnswer : class
{
    /// <summary>Only the call's name: many a field proves who somebody is.</summary>
    public sealed override string ToString() => GetType().Name;
}

/// <summary>A login also brings what the game needs at its start.</summary>
public abstract record LoginRequest(string TitleId, bool CreateAccount) : CloudRequest<LoginResult>
{
    public LoginInfoRequest InfoRequestParameters { get; } = new();
}

public sealed record LoginInfoRequest
{
    public bool GetUserReadOnlyData => true;

    public bool GetUserData => true;

    public bool GetTitleData => true;

    public bool GetUserAccountInfo => true;
}

/// <summary>With an id that only this device knows.</summary>
public sealed record LoginWithCustomID(string TitleId, string CustomId, bool CreateAccount) : LoginRequest(TitleId, CreateAccount);

/// <summary>With the publisher's account, and the token that proves it.</summary>
public sealed record LoginWithMarravista(string TitleId, string MarravistaId, string AuthTicket, bool CreateAccount) : LoginRequest(TitleId, CreateAccount);

/// <summary>From now on this id also leads to the account.</summary>
public sealed record LinkCustomID(string CustomId) : CloudRequest<EmptyResult>;

public sealed record LinkMarravista(string MarravistaId, string AuthTicket) : CloudRequest<EmptyResult>;

public sealed record UnlinkCustomID(string CustomId) : CloudRequest<EmptyResult>;

/// <summary>All records of the player.</summary>
public sealed record GetUserData : CloudRequest<GetUserDataResult>;

/// <summary>Writes and takes away records, ten at most together.</summary>
public sealed record UpdateUserData(IReadOnlyDictionary<string, string>? Data, IReadOnlyList<string>? KeysToRemove) : CloudRequest<UpdateUserDataResult>;

public sealed record GetTitleData : CloudRequest<GetTitleDataResult>;

/// <summary>Runs a function of the backend.</summary>
public sealed record ExecuteCloudScript(string FunctionName, JsonNode? FunctionParameter) : CloudRequest<ExecuteCloudScriptResult>;

public sealed record WritePlayerEvent(string EventName, JsonNode Body, DateTime? Timestamp) : CloudRequest<EmptyResult>;

/// <summary>A page of a board, from a place on; the first is 0.</summary>
public sealed record GetLeaderboard(string StatisticName, int StartPosition, int MaxResultsCount) : CloudRequest<GetLeaderboardResult>;

/// <summary>The player and those around him.</summary>
public sealed record GetLeaderboardAroundPlayer(string StatisticName, int MaxResultsCount) : CloudRequest<GetLeaderboardResult>;

public sealed record UpdatePlayerStatistics(IReadOnlyList<StatisticUpdate> Statistics) : CloudRequest<EmptyResult>;

public sealed record UpdateUserTitleDisplayName(string DisplayName) : CloudRequest<UpdateUserTitleDisplayNameResult>;
