namespace Bandwagon.Drive;

/// <summary>What there is to see on a device after a deed.</summary>
/// <param name="Now">Its moment, as a deed takes time.</param>
/// <param name="Trouble">What went wrong; "" if nothing has.</param>
/// <param name="Player">Who has signed in; "" for a guest.</param>
/// <param name="Marks">Of what was played and paid for in the campaign that is open; none while the program is closed.</param>
/// <param name="Other">The same in the campaign that the player is asked about; null while he isn't.</param>
/// <param name="Paid">The marks of all that was paid for on this device and isn't forgotten.</param>
public sealed record DeviceView(DateTime Now, string Trouble, string Player, string[] Marks, string[]? Other, string[] Paid);
