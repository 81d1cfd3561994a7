/*
 * Shows itself only while the board of ascensions is enabled, with the player's place or a waiting
 * text as its label, and opens the profile dialog.
 */
namespace Quillfen;

/// <summary>Leads to those who have begun anew most often.</summary>
public sealed class AscensionLeaderboardButton : BaseFeatureButton
{
    static AscensionLeaderboardManager manager => AscensionLeaderboardManager.instance;

    public override void Refresh()
    {
        var isEnabled = manager.IsEnabled();
        Object.SetActive(isEnabled);
        if (isEnabled)
            labelText = LeaderboardTexts.GetButtonText(manager.isWaitingForLatestPosition, manager.GetLoggedInUserPosition());
    }

    public override void OnClick()
    {
        // Asked again, as the board may have been disabled since the last Refresh.
        if (manager.IsEnabled())
            DialogHelper.Open<AscensionLeaderboardProfileDialog>(dialog => dialog.Populate("FeatureButton"));
    }
}
