namespace Quillfen;

/// <summary>
/// Deeds that missions and trophies ask for and nobody else counts. Each becomes a saved statistic of the campaign's profile, for objectives to name like any other.
/// </summary>
public sealed partial class ContractsManager
{
    public const string STAT_ADS_WATCHED = "ads_watched";
    public const string STAT_GIFTS_OPENED = "gifts_opened";
    public const string STAT_GOODS_BOUGHT = "goods_bought";
    public const string STAT_BOXES_OPENED = "boxes_opened";
    public const string STAT_SKILLS_LEARNED = "skills_learned";
    public const string STAT_POLITICIANS_PROMOTED = "politicians_promoted";

    /// <summary>For managers that can tell a deed from the rest of what they do.</summary>
    public static void CountDeed(string deed, int times = 1)
    {
        UserManager.instance.ModifySavedStat(deed, times, GameMode.Default);
        SessionManager.instance.SaveUser();
    }

    static void ListenForDeeds()
    {
        AdManager.OnAdViewSuccess.Add(_ => CountDeed(STAT_ADS_WATCHED));
        PoliticianEvents.OnPoliticianUpgrade.Add(_ => CountDeed(STAT_POLITICIANS_PROMOTED));
    }
}
