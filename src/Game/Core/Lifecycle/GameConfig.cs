namespace Quillfen;

/// <summary>The general settings of the game.</summary>
public sealed class GameConfig
{
    /// <summary>The scale of multipliers on gameplay stats: a multiplier as large as this doubles the value. At least 100.</summary>
    public BigInteger defaultGameStatDenominator;
    /// <summary>Points for a tap on the candidate.</summary>
    public BigInteger baseClickBonus;
    /// <summary>How many entries each log keeps; 0 keeps all.</summary>
    public int maxPremiumGameLogs;
    public int maxAdGameLogs;
    /// <summary>The shortest absence, in seconds, that ends with the welcome-back offer.</summary>
    public int offlineDialogCooldown;
    public float trophyManagerUpdateInterval;
    /// <summary>Politicians help candidates of every alignment, not only of their own.</summary>
    public bool applyEffectsFromAllAlignments;
    public IdleConfig idleConfig = new();
    public LevelupConfig levelupConfig = new();
}

/// <summary>The price of multiplying what came in during an absence.</summary>
public sealed class IdleConfig
{
    public CostConfig goldAmountCost = new();
    public float adMultiplier;
    public float goldMultiplier;
}

/// <summary>The price of multiplying the reward of a won election.</summary>
public sealed class LevelupConfig
{
    public CostConfig goldAmountCost = new();
    public float adMultiplier;
    public float goldMultiplier;
}
