namespace Bandwagon.Drive;

/// <summary>What there is to see on a device after a deed. While the program is closed, that is only what was paid for.</summary>
/// <param name="Now">Its moment, as a deed takes time.</param>
/// <param name="Trouble">What went wrong; "" if nothing has.</param>
public sealed record DeviceView(DateTime Now, string Trouble)
{
    /// <summary>Who has signed in; "" for a guest.</summary>
    public string Player { get; init; } = "";

    /// <summary>The run of the event that is played; "" in the campaign.</summary>
    public string Run { get; init; } = "";

    /// <summary>The player has ever held an office there.</summary>
    public bool HasWon { get; init; }

    /// <summary>Of what was played and paid for, in the campaign that is open and in its events.</summary>
    public string[] Marks { get; init; } = [];

    /// <summary>The same in the campaign that the player is asked about; null while he isn't.</summary>
    public string[]? Other { get; init; }

    /// <summary>So many purchases were given in the campaign.</summary>
    public int Given { get; init; }

    /// <summary>The marks of all that was paid for on this device and isn't forgotten, each with the run of an event that it was bought in, or "".</summary>
    public Dictionary<string, string> Paid { get; init; } = [];
}
