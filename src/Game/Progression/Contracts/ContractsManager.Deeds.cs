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

    static void CountDeeds()
    {
        AdManager.OnAdViewSuccess.Add(_ => Count(STAT_ADS_WATCHED));
        ShopManager.PurchaseEvents.OnAttemptEnded.Add(OnPurchaseAttemptEnded);
        GachaBoxManager.instance.gachaBoxPulledCallbacks.Add(() => Count(STAT_BOXES_OPENED));
        EndorsementManager.instance.skillUpdatedCallbacks.Add(_ => Count(STAT_SKILLS_LEARNED));
        PoliticianEvents.OnPoliticianUpgrade.Add(_ => Count(STAT_POLITICIANS_PROMOTED));
    }

    static void OnPurchaseAttemptEnded(ShopItemConfig item, bool success)
    {
        if (success)
            Count(item.purchaseType == ShopItemPurchaseType.Free ? STAT_GIFTS_OPENED : STAT_GOODS_BOUGHT);
    }

    static void Count(string deed)
    {
        UserManager.instance.ModifySavedStat(deed, 1, GameMode.Default);
        SessionManager.instance.SaveUser();
    }
}
