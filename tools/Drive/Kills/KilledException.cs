namespace Bandwagon.Drive;

/// <summary>Takes the player's hands off a game that is dead.</summary>
public sealed class KilledException() : Exception("The program was killed.");
