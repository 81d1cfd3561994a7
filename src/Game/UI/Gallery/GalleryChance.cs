/*
 * Connects the page's buttons to sample dialogs, mostly through DialogSamples.Open, which enters
 * or leaves the event as the dialog needs.
 */
namespace Quillfen;

/// <summary>The page of boxes, gifts and what an event has of them.</summary>
public sealed class GalleryChance : Component
{
    public void OnBoxClick() => DialogSamples.Open(typeof(GachaBoxDialog));

    public void OnDrawClick() => SampleEvent.Leave(() =>
        GachaBoxManager.instance.PullGachaBox(GachaBoxManager.instance.GetGachaBoxConfig("politicians"), 8, isFree: true, nonCommonPull: false));

    public void OnGiftClick() => DialogSamples.Open(typeof(FreePullDialog));

    public void OnRaffleClick() => DialogSamples.Open(typeof(GamblingDialog));

    /// <summary>
    /// GachaBoxDialog is no event dialog for DialogSamples, so Open would leave the event; Visit
    /// shows the first box from within it.
    /// </summary>
    public void OnTrunkClick() => SampleEvent.Visit(() => DialogHelper.Open<GachaBoxDialog>(dialog => dialog.Populate(GachaBoxManager.instance.GetGachaBoxConfig(0))));

    public void OnWardrobeClick() => DialogSamples.Open(typeof(EnchantmentInfoDialog));
}
