namespace Quillfen;

/// <summary>
/// What store and sponsors have paid out, by their own numbers. They deliver until they know that it has arrived, and a damaged record may have them forget that.
/// </summary>
public sealed partial class UserManager
{
    const string RECEIVED_TIMER = "received_";

    /// <summary>In seconds. Nobody delivers anything so late.</summary>
    const int RECEIVED_PERIOD = 90 * TimeHelper.DAY;

    public bool HasReceived(string paymentId) => GetTimers(GameMode.Default)?.ContainsKey(RECEIVED_TIMER + paymentId) == true;

    /// <summary>To be saved together with what was given.</summary>
    public void NoteReceived(string paymentId) => SetTimer(RECEIVED_TIMER + paymentId, TimeManager.instance.serverTime, GameMode.Default);

    void ForgetOldPayments()
    {
        var timers = GetTimers(GameMode.Default);
        foreach (var (name, time) in timers?.ToArray() ?? [])
        {
            if (name.StartsWith(RECEIVED_TIMER, StringComparison.Ordinal) && TimeHelper.GetTimeElapsedSinceEvent(time) > RECEIVED_PERIOD)
                timers!.Remove(name);
        }
    }
}
