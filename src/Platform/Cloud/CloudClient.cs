namespace Bandwagon.Platform;

/// <summary>
/// The player's end of the line. Each question gets one answer on a later frame: a result or an error. It keeps the ticket of the login, and what was asked
/// before <see cref="LogOut"/> can't change what comes after it.
/// </summary>
/// <param name="cloud">The backend.</param>
/// <param name="work">Runs work on another thread, and what it returns on the main thread.</param>
public sealed class CloudClient(ICloud cloud, Action<Func<Action>> work)
{
    private string _ticket = "";
    private int _session;

    public bool IsLoggedIn => _ticket != "";

    /// <param name="request">The question.</param>
    /// <param name="answered">Gets the result.</param>
    /// <param name="failed">Gets what went wrong instead.</param>
    public void Ask<TAnswer>(CloudRequest<TAnswer> request, Action<TAnswer> answered, Action<CloudError> failed) where TAnswer : class
    {
        var (session, ticket) = (_session, _ticket);
        work(() =>
        {
            var (answer, error) = TryAnswer(request, ticket);
            return () =>
            {
                if (session != _session)
                    failed(new CloudError { Error = CloudErrorCode.ConnectionError, ErrorMessage = "The session in which this was asked is over." });
                else if (answer is null)
                    failed(error!);
                else
                    Take(answer, answered);
            };
        });
    }

    public void LogOut()
    {
        _ticket = "";
        _session++;
    }

    private void Take<TAnswer>(TAnswer answer, Action<TAnswer> answered)
    {
        if (answer is LoginResult login)
            _ticket = login.SessionTicket;
        answered(answer);
    }

    private (TAnswer? Answer, CloudError? Error) TryAnswer<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class
    {
        try
        {
            var answer = cloud.Answer(request, ticket);
            return answer is LoginResult { IsComplete: false }
                ? (null, new CloudError { Error = CloudErrorCode.ConnectionError, ErrorMessage = "The answer to the login doesn't say who has logged in." })
                : (answer, null);
        }
        catch (CloudException e)
        {
            return (null, e.Error);
        }
        catch (Exception e)
        {
            // Whoever has asked waits, whatever went wrong.
            return (null, new CloudError { Error = CloudErrorCode.Unknown, ErrorMessage = $"{request}: {e.Message}" });
        }
    }
}
