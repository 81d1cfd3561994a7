namespace Bandwagon.Drive;

/// <summary>A run that ended by a retirement or an ascension.</summary>
/// <param name="Name">Its number.</param>
/// <param name="RegainShare">When it was back at the height of the run before, as a share of that run's time.</param>
/// <param name="Height">The highest office.</param>
/// <param name="Followers">Those that the player has after it.</param>
public sealed record BotReset(string Name, int Seconds, double RegainShare, int Height, string Followers);
