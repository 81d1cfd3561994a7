namespace Quillfen;

/// <summary>Who watches a sponsor's film gets something better than common for the ordinary price, once in a while for each box.</summary>
public sealed partial class GachaBoxManager
{
    /// <summary>Seconds until the next film; below 1 there is one.</summary>
    public int GetFreePullAdsCooldown(string gachaBoxName) => GetGachaBox(gachaBoxName) is { } record
        ? AdManager.instance.GetGachaBoxFreePullAdsCooldown() - (TimeManager.instance.serverTime - record.lastFreePullAdViewedTimestamp)
        : int.MaxValue;

    public bool CanTriggerFreePullAd(GachaBoxConfig? gachaBoxConfig) => gachaBoxConfig != null
        && AdManager.instance.CanDisplayGachaBoxFreePullAds()
        && GetFreePullAdsCooldown(gachaBoxConfig.name) < 1
        && CostHelper.CanCoverCosts(gachaBoxConfig.costs, FREE_PULL_AMOUNT);

    public void TriggerFreePullAdFlow(GachaBoxConfig? gachaBoxConfig)
    {
        if (gachaBoxConfig == null)
        {
            Warn("Unable to trigger free pull ad flow, gacha box config is null.");
            return;
        }
        if (AdManager.instance.IsVideoAdAvailable())
        {
            AdManager.instance.PlayVideoAd(AdType.GachaBoxFreePull, watched =>
            {
                if (watched)
                    ProcessFreePullAdBonus(gachaBoxConfig);
            });
            return;
        }
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle, LocalizationManager.instance.GetText("AlertMessage_AdsUnavailable"), null);
        AdManager.instance.CaptureAdFailEvent(AdType.GachaBoxFreePull);
    }

    /// <summary>A draw that can't be made costs nobody the next film.</summary>
    public void ProcessFreePullAdBonus(GachaBoxConfig? gachaBoxConfig)
    {
        if (gachaBoxConfig == null)
            Warn("Unable to process free pull ad bonus, gacha box config is null.");
        else if (GetGachaBox(gachaBoxConfig.name) is not { } record)
            Warn("Unable to process free pull ad bonus, box model is null.");
        else if (PullGachaBox(gachaBoxConfig, FREE_PULL_AMOUNT, isFree: false, nonCommonPull: true))
            record.lastFreePullAdViewedTimestamp = TimeManager.instance.serverTime;
    }
}
