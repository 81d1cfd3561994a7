namespace Quillfen;

/// <summary>The candidate levels at which features unlock; 0 or less means from the start.</summary>
public sealed class UserConfig
{
    public int advancedFeaturesUnlockLevel;
    public int starterPackBannerUnlockLevel;
    public int userEventInfoButtonUnlockLevel;
}
