using Bandwagon.Platform;

namespace Quillfen;

/// <summary>A kind of question to the backend. There is one of a kind at a time; the last error stays until the next one.</summary>
/// <param name="name">What reports call it.</param>
/// <param name="refusal">For who asks while another answer is awaited; the board's name may follow.</param>
sealed class BackendQuestion(string name, string refusal)
{
    public string name { get; } = name;

    /// <summary>What is being asked; null while nothing is.</summary>
    public object? pending;

    /// <summary>Counted from 1.</summary>
    public int attempt;
    public PlayFabError? error;

    public bool isPending => pending != null;

    public string GetRefusal() => refusal + pending switch
    {
        GetLeaderboard page => page.StatisticName,
        GetLeaderboardAroundPlayer page => page.StatisticName,
        _ => "",
    };

    public void Forget() => (pending, attempt, error) = (null, 0, null);
}
