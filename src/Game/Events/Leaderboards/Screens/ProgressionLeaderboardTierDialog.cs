namespace Quillfen;

/// <summary>The leagues of the race, from gold to what is left.</summary>
public sealed class ProgressionLeaderboardTierDialog : BaseDialog
{
    public CellList tiers = null!;

    /// <summary>What happens with the prizes of an event.</summary>
    public Text infoPanel = null!;

    /// <summary>Who counts at home.</summary>
    public SceneObject presenter = null!;

    public void Populate(string trackingOrigin)
    {
        var (texts, isEvent) = (LocalizationManager.instance, GameManager.instance.gameMode == GameMode.UserEvent);
        if (isEvent)
            SetTitleText(texts.GetText("EventProgressionLeaderboardTierDialogTitle"));
        infoPanel.Object.SetActive(isEvent);
        presenter.SetActive(!isEvent);
        infoPanel.Value = isEvent ? texts.GetText("EventProgressionLeaderboardTierDialogInfo") : "";
        tiers.Fill(ProgressionLeaderboardTier.All(), (ProgressionLeaderboardTierGridItem row, ProgressionLeaderboardTier tier) => row.Populate(tier), tier => tier.number);
        AnalyticsHelper.TrackNavActionEvent(trackingOrigin, nameof(ProgressionLeaderboardTierDialog), null, AnalyticsHelper.NAV_ACTION_IMPRESSION,
            ProgressionLeaderboardManager.instance.GetLeaderboardName());
    }
}
