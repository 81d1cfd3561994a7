/*
 * Shows the player's standing in the race on top of what the base dialog does. Populate adds a
 * title and a tutorial for events, Fill lists the leagues, and ShowScore writes the league,
 * background, level and time from the player's entry. The click handlers open the league list and
 * the global list, with this dialog's type name as tracking origin.
 */
namespace Quillfen;

/// <summary>The race for the highest office: where the player stands, and in which league.</summary>
public sealed class ProgressionLeaderboardProfileDialog : StatisticBoardProfileDialog
{
    const string TUTORIAL = TutorialName.EVENT_PROGRESSION_LEADERBOARD;

    public Image background = null!;
    public Image tierIcon = null!;
    public Text tierLabel = null!;
    public Text levelLabel = null!;
    public Text timeLabel = null!;

    /// <summary>All leagues beside each other, one's own lit.</summary>
    public CellList tiers = null!;

    protected override IStatisticBoard board => manager;

    static ProgressionLeaderboardManager manager => ProgressionLeaderboardManager.instance;

    public override void Populate(string trackingOrigin)
    {
        base.Populate(trackingOrigin);
        // The event's title is set after the base call, so that one set there can't replace it.
        if (leaderboardName == "" || GameManager.instance.gameMode != GameMode.UserEvent)
            return;
        SetTitleText(LocalizationManager.instance.GetText("EventProgressionLeaderboardProfileDialogTitle"));
        TutorialManager.instance.TryTriggerTutorial(TUTORIAL);
    }

    public void OnViewTiersClick() => DialogHelper.Open<ProgressionLeaderboardTierDialog>(dialog => dialog.Populate(GetType().Name));

    public void OnGlobalLeaderboardClick() => DialogHelper.Open<ProgressionLeaderboardGlobalDialog>(dialog => dialog.Populate(GetType().Name));

    protected override void Fill()
    {
        base.Fill();
        // All gives an empty list while the manager has no thresholds, and then there are no
        // badges.
        tiers.Fill(ProgressionLeaderboardTier.All(), (ProgressionLeaderboardTierBadge badge, ProgressionLeaderboardTier tier) => badge.Populate(tier), tier => tier.number);
    }

    protected override void ShowScore(PlayerLeaderboardEntry own)
    {
        // The tier index counts from 0, but icons and names count from 1: index 0 is league 1.
        var tier = manager.GetTierIndexFromPosition(own.Position) + 1;
        tierIcon.Sprite = SpriteManager.instance.GetProgressionLeaderboardTierIcon(tier);
        tierLabel.Value = LocalizationManager.instance.GetProgressionLeaderboardTierName(tier);
        if (UserEventManager.instance.GetActivatedTemplateName() is { } template)
            background.Sprite = SpriteManager.instance.GetEventGridBackground(template);
        // Where the score can't be decrypted, the league is still shown and only level and time
        // stay as they were.
        if (manager.DecryptScore(own.StatValue, null) is { } score)
            LeaderboardTexts.ShowScore(score, levelLabel, timeLabel);
    }
}
