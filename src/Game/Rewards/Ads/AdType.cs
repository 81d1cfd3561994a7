namespace Quillfen;

/// <summary>What a film is watched for.</summary>
public enum AdType
{
    None = 0,
    Stackable = 1,
    AdHoc = 2,
    Welcome = 3,
    Election = 4,
    GachaBoxFreePull = 5,
    Interstitial = 6,
}
