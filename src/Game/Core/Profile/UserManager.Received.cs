namespace Quillfen;

/// <summary>
/// What store and sponsors have paid out, by their own numbers. They deliver until they know that it has arrived, and a damaged record may have them forget that.
/// </summary>
public sealed partial class UserManager
{
    const string RECEIVED_TIMER = "received_";

    /// <summary>So many of the latest are remembered: far more than store and sponsors could deliver anew. No clock that leaps on makes them fewer.</summary>
    const int RECEIVED_COUNT = 200;

    public bool HasReceived(string paymentId) => GetTimers(GameMode.Default)?.ContainsKey(RECEIVED_TIMER + paymentId) == true;

    /// <summary>To be saved together with what was given.</summary>
    public void NoteReceived(string paymentId) => SetTimer(RECEIVED_TIMER + paymentId, TimeManager.instance.serverTime, GameMode.Default);

    void ForgetOldPayments()
    {
        var timers = GetTimers(GameMode.Default);
        var payments = timers?.Where(timer => timer.Key.StartsWith(RECEIVED_TIMER, StringComparison.Ordinal)).ToArray() ?? [];
        foreach (var (name, _) in payments.OrderByDescending(payment => payment.Value).Skip(RECEIVED_COUNT))
            timers!.Remove(name);
    }
}
