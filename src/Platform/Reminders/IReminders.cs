namespace Bandwagon.Platform;

/// <summary>Short texts that the system shows at a later time, also when the program is closed by then.</summary>
public interface IReminders
{
    /// <summary>The system can do it, and this program may.</summary>
    bool AreAllowed { get; }

    void Schedule(DateTime time, string text);

    /// <summary>Takes back all that are still to come.</summary>
    void CancelAll();
}
