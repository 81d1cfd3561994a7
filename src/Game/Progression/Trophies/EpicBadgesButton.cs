namespace Quillfen;

/// <summary>Opens the badges, for those who have been to an event.</summary>
public sealed class EpicBadgesButton : BaseFeatureButton
{
    public override void Refresh() => Object.SetActive(GameManager.instance.gameMode == GameMode.Default
        && UserEventManager.instance.IsReadyAndUnlocked() && UserManager.instance.GetFlag("userEventPlayed", GameMode.Default));

    public override void OnClick() => DialogHelper.Open<EpicBadgesDialog>(badges => badges.Populate("FeatureButton"));
}
