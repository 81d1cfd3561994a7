namespace Bandwagon.Platform;

/// <summary>What the backend may refuse, by its numbers. It knows more of them; those are told as they come.</summary>
public enum CloudErrorCode
{
    None = 0,
    Unknown = 1,

    /// <summary>No answer came, or none that can be read.</summary>
    ConnectionError = 2,
    InvalidParams = 1000,
    AccountNotFound = 1001,
    LinkedAccountAlreadyClaimed = 1012,
    UserisNotValid = 1030,
    InvalidTicket = 1034,
    ServiceUnavailable = 1123,
    ExpiredAuthToken = 1153,
    InvalidMarravistaToken = 1176,
    LinkedIdentifierAlreadyClaimed = 1184,
}

/// <summary>What the backend says when it can't do something.</summary>
public sealed class CloudError
{
    public CloudErrorCode Error { get; init; }

    public string ErrorName { get => field ?? Error.ToString(); init; }

    public string ErrorMessage { get; init; } = "";

    /// <summary>0 if the question didn't go through the network.</summary>
    public int HttpCode { get; init; }

    public string HttpStatus { get; init; } = "";
}

public sealed class CloudException(CloudError error) : Exception(error.ErrorMessage)
{
    public CloudException(CloudErrorCode code, string message) : this(new CloudError { Error = code, ErrorMessage = message })
    {
    }

    public CloudError Error { get; } = error;
}
