namespace Quillfen;

/// <summary>The scale of the gameplay stats.</summary>
public sealed partial class GameManager
{
    /// <summary>What a multiplier of a stat is measured against: this much doubles it. Zero without a config.</summary>
    public static BigInteger GetDefaultGameStatDenominator()
    {
        if (GetConfig() is { } config)
            return config.defaultGameStatDenominator;
        Log.Warning("Game config is not set.");
        return default;
    }
}
