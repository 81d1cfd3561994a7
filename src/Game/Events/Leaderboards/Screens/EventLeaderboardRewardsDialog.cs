/*
 * Shows one row for each prize tier of the active event's board. Populate sets the title, turns
 * the spinner on and asks the manager for the board. The rows are filled by PopulateGridItems,
 * which OnCreate subscribes to the manager's OnEventLeaderboardPulled.
 */
namespace Quillfen;

/// <summary>All prizes of the event's board, from the first place down. The player's own glows.</summary>
public sealed class EventLeaderboardRewardsDialog : BaseDialog
{
    [Missing("Unable to populate grid items. Null grid item container reference")]
    public CellList gridItemsContainer = null!;

    public static class Events
    {
        public static readonly Callbacks OnDialogPopulated = new();
    }

    public void Populate(string origin)
    {
        AnalyticsHelper.TrackNavActionEvent(origin, nameof(EventLeaderboardRewardsDialog), null, "open", null);
        SetTitleText(LocalizationManager.instance.GetText("UserEventLeaderboardRewardDialogTitle"));
        SetSpinnerActive(true);
        // The return value isn't used: the rows come from the board that the event hands to
        // PopulateGridItems. The spinner is turned on before, so that a handler running within
        // this call can still turn it off.
        LeaderboardV2Manager.instance.GetActiveEventLeaderboardModel();
        Events.OnDialogPopulated.Raise();
    }

    public void PopulateGridItems(EventLeaderboardModel? board)
    {
        if (board == null)
        {
            Log.Warning("Unable to populate grid items. Null leaderboard model");
            return;
        }
        if (!LeaderboardV2Manager.instance.TryGetEventLeaderboardTiers(out var tiers))
        {
            Log.Warning("Unable to populate grid items. Fail trying to get the tier list");
            return;
        }
        // No row has the index -1, so nothing is highlighted for a player who is off the board or
        // whose place reaches no tier.
        var own = board.CurrentUser != null && LeaderboardV2Manager.instance.TryGetTierIndexFromPosition(board.CurrentUser.Position, out var tier) ? tier : -1;
        gridItemsContainer.Fill(Enumerable.Range(0, tiers.Count), (EventLeaderboardRewardGridItem row, int index) => row.Populate(index, index == own));
        SetSpinnerActive(false);
    }

    protected override void OnCreate() => LeaderboardV2Manager.Events.OnEventLeaderboardPulled.Add(PopulateGridItems);
}
