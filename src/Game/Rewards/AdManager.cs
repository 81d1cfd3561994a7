namespace Quillfen;

/// <summary>Sponsors' films and the bonuses they pay. There are none yet, so none is ever due.</summary>
public sealed class AdManager : ManagerSingleton<AdManager>
{
    public bool IsVideoAdAvailable() => false;

    public bool IsElegibleForInterstitial() => false;

    public void ShowInterstitial(string origin) => Log.Warning("There is no interstitial to show for " + origin);
}
