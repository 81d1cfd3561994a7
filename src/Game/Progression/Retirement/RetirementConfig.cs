namespace Quillfen;

/// <summary>What a following is worth.</summary>
public sealed class RetirementConfig
{
    /// <summary>The points that the first follower takes; the tenth takes ten times as many.</summary>
    public BigInteger prestigeGainRate;
    public BigInteger? postAscensionPrestigeGainRate;
    /// <summary>A first retirement with so many followers is worth a red dot.</summary>
    public BigInteger prestigeRedDotMinimum;
    /// <summary>The same for the first retirement of each later game, which begins with more.</summary>
    public BigInteger? postAscensionPrestigeRedDotMinimum;
    /// <summary>Later ones are when they multiply the following by so much.</summary>
    public BigInteger prestigeRedDotMultiplier;
}
