namespace Bandwagon.Drive;

/// <summary>A campaign that ended by a retirement or an ascension.</summary>
/// <param name="Name">Its number.</param>
/// <param name="Followers">Those that the player has after it.</param>
public sealed record BotReset(string Name, int Seconds, BotCampaign Campaign, string Followers);
