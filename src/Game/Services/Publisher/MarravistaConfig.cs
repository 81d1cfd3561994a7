namespace Quillfen;

/// <summary>What a publisher account is worth to the player.</summary>
public sealed class MarravistaConfig
{
    /// <summary>Given once to who signs in.</summary>
    public string? loginBonusItemName;
    /// <summary>Seconds after the first start until a red dot invites the player; 0 for never.</summary>
    public int loginBonusRedDotPostCreatedAtPeriod;
    /// <summary>For who has no idea of a name.</summary>
    public List<string> suggestedNames = [];
}
