namespace Quillfen;

/// <summary>Where players say what they think of the game. "%%bundleId%%" in an address stands for the program's id.</summary>
public sealed class RatingConfig
{
    public List<Parameters>? prereqs;
    public int cooldown;
    public int frequencyCap;
    public string? positiveUrlAndroid;
    public string? positiveUrlIOS;
    public string? positiveUrlWeb;
    public string? negativeUrlAndroid;
    public string? negativeUrlIOS;
    public string? negativeUrlWeb;
}
