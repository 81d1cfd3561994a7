namespace Quillfen;

/// <summary>
/// Notes which payments of store and sponsors the player has received, by their own ids. They may deliver one again, as when their record was damaged.
/// </summary>
public sealed partial class UserManager
{
    const string RECEIVED_TIMER = "received_";

    /// <summary>How many are remembered: far more than could be delivered again. A number and not an age, since a clock can leap.</summary>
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
