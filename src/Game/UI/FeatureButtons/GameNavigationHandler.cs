/*
 * Opens a dialog for each button handler. Most go through DialogHelper.Open, whose callback fills
 * the dialog with Populate; the settings go straight to DialogManager and are given nothing.
 */
namespace Quillfen;

/// <summary>What the plain buttons of the main screen do: each opens a dialog. A template binds them, as in onClick=OnHelpClick.</summary>
public sealed class GameNavigationHandler : Component
{
    /// <summary>
    /// Read anew at each click, so a change of game mode counts from the next press.
    /// </summary>
    static bool isEvent => GameManager.instance.gameMode == GameMode.UserEvent;

    /// <summary>
    /// In event mode this opens the same list as OnEventAchievementsClick; otherwise it shows the
    /// ordinary trophies.
    /// </summary>
    public void OnTrophiesClick() => DialogHelper.Open<TrophiesDialog>(dialog => dialog.Populate(isEvent ? TrophyType.USER_EVENT_ACHIEVEMENT : TrophyType.TROPHY));

    public void OnEventAchievementsClick() => DialogHelper.Open<TrophiesDialog>(dialog => dialog.Populate(TrophyType.USER_EVENT_ACHIEVEMENT));

    public void OnNewsClick() => DialogHelper.Open<GameNewsDialog>(dialog => dialog.Populate());

    public void OnHelpClick() => DialogHelper.Open<GameHelpDialog>(dialog => dialog.Populate(null, false));

    public void OnInventoryClick() => DialogHelper.Open<InventoryDialog>(dialog => dialog.Populate());

    public void OnInvestmentRankClick() => DialogHelper.Open<InvestmentRankDialog>(dialog => dialog.Populate());

    public void OnInboxClick() => DialogHelper.Open<InboxDialog>(dialog => dialog.Populate());

    public void OnStatsClick() => DialogHelper.Open<StatsDialog>(dialog => dialog.Populate());

    public void OnGameSettingsClick() => DialogManager.instance.StackDialog<GameSettingsDialog>();
}
