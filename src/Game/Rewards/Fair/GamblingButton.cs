/*
 * Refresh shows the button only while gambling is enabled and has games, whereas a click checks
 * only the first again.
 */
namespace Quillfen;

/// <summary>Leads to the raffle.</summary>
public sealed class GamblingButton : BaseFeatureButton
{
    public override void Refresh() => Object.SetActive(GamblingManager.instance.IsEnabled() && GamblingManager.instance.HasGames());

    public override void OnClick()
    {
        if (GamblingManager.instance.IsEnabled())
            DialogHelper.Open<GamblingDialog>(dialog => dialog.Populate());
    }
}
