using System.Globalization;
using Bandwagon.Platform;

namespace Quillfen;

/// <summary>The policy for all questions: one of a kind at a time, asked again so many times after so many seconds where that makes sense.</summary>
public sealed partial class PlayFabManager
{
    public int GetMaxAttempts() => config?.maxAttempts ?? 0;

    /// <summary>Seconds before an attempt; the second is the first that waits.</summary>
    public float GetRetryAttemptWaitPeriod(int attempt) => config?.retryAttemptWaitPeriods is { Count: > 0 } periods
        ? periods[Math.Clamp(attempt - 2, 0, periods.Count - 1)]
        : 0;

    public bool IsErrorRetryable(PlayFabError error) =>
        config?.retryableErrorCodes is { } codes && (codes.Contains(error.ErrorName) || codes.Contains(NumberOf(error)));

    /// <summary>Tells of an error, but nothing of what was asked: it may prove who somebody is.</summary>
    public void LogError(PlayFabError error, string apiName, int attempt)
    {
        var code = NumberOf(error);
        Log.Warning($"PlayFabError Code:{code} Name:{error.ErrorName} Message:{error.ErrorMessage}"
            + $" HttpCode:{error.HttpCode} HttpStatus:{error.HttpStatus} Attempt:{attempt}");
        LogManager.instance.SendLog("PlayFabError", Environment.StackTrace, LogSeverity.Error, new()
        {
            ["API"] = apiName,
            ["Attempt"] = attempt.ToString(CultureInfo.InvariantCulture),
            ["ErrorCode"] = code,
            ["ErrorName"] = error.ErrorName,
            ["ErrorMessage"] = error.ErrorMessage,
            ["HttpCode"] = error.HttpCode.ToString(CultureInfo.InvariantCulture),
            ["HttpStatus"] = error.HttpStatus,
        });
    }

    bool CanAsk(BackendQuestion question) => initialized && !question.isPending;

    /// <summary>Asks until there is an answer, or no hope for one. Each attempt ends with its own answer.</summary>
    /// <param name="question">Its kind.</param>
    /// <param name="request">What is asked.</param>
    /// <param name="answered">Takes the answer, and may find that it is none.</param>
    /// <param name="isForced">Also while another one of its kind is under way, and without a pause between the attempts.</param>
    /// <param name="isReported">Whether errors are told of here; otherwise whoever asked does.</param>
    Steps Ask<TAnswer>(BackendQuestion question, CloudRequest<TAnswer> request, Func<TAnswer, PlayFabError?> answered, bool isForced = false, bool isReported = true)
        where TAnswer : class
    {
        if (!initialized)
        {
            Log.Warning("PlayFabManager is not initialized yet.");
            yield break;
        }
        if (question.isPending && !isForced)
        {
            Log.Error(question.GetRefusal());
            yield return Wait.Frame;
            yield break;
        }
        question.pending = request;
        var attempt = 0;
        PlayFabError? error;
        do
        {
            question.attempt = ++attempt;
            question.error = null;
            if (attempt > 1 && !isForced)
                yield return Wait.RealSeconds(GetRetryAttemptWaitPeriod(attempt));
            TAnswer? answer = null;
            error = null;
            m_client!.Ask(request, given => answer = given, problem => error = problem);
            yield return Wait.Until(() => answer != null || error != null);
            if (answer != null)
                error = answered(answer);
            question.error = error;
            if (error != null && isReported)
                LogError(error, question.name, attempt);
        }
        while (error != null && attempt < GetMaxAttempts() && IsErrorRetryable(error));
        if (ReferenceEquals(question.pending, request))
            question.pending = null;
    }

    Steps Ask<TAnswer>(BackendQuestion question, CloudRequest<TAnswer> request, Action<TAnswer> answered, bool isForced = false, bool isReported = true)
        where TAnswer : class => Ask(question, request, Accept(answered), isForced, isReported);

    static string NumberOf(PlayFabError error) => ((int)error.Error).ToString(CultureInfo.InvariantCulture);

    static Func<TAnswer, PlayFabError?> Accept<TAnswer>(Action<TAnswer> answered) => answer =>
    {
        answered(answer);
        return null;
    };
}
