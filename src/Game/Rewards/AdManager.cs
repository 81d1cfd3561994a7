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

/// <summary>Sponsors' films and the bonuses they pay. There are none yet, so none is ever due.</summary>
public sealed partial class AdManager : ManagerSingleton<AdManager>
{
    /// <summary>Gives the bonuses of watched films anew, as their strength may have changed.</summary>
    public void RefreshStackableBonuses()
    {
    }

    /// <summary>The last film was watched for this lobby, and its bonus still runs.</summary>
    public bool IsActiveSuperLobby(string investmentName) => false;

    /// <summary>Server time at which the running bonus of this kind ends; 0 without one.</summary>
    public int GetBonusExpirationTime(AdType adType) => 0;

    public void ApplyStackableBonuses(bool forceApply)
    {
    }

    public void RemoveStackableBonuses()
    {
    }

    public void ApplyAdHocBonuses()
    {
    }

    public void RemoveAdHocBonuses()
    {
    }

    /// <summary>The time away is paid: bonuses that ended in it can be forgotten.</summary>
    public void ProcessOfflineDone()
    {
    }

    public bool IsElegibleForInterstitial() => false;

    public void PlayInterstitialAd(string origin) => Log.Warning("There is no interstitial to show for " + origin);

    /// <summary>The investment that the last film was watched for, or "".</summary>
    public string GetAdHocSuperLobbyBonusTarget() => UserManager.instance.GetTag("AdHocSuperLobbyBonusTarget", null, GameMode.None) ?? "";
}
