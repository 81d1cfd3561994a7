/*
 * Fills its panels from one event run and sums up the epic points earned by level. Populate must
 * come first: it keeps the run, whose name OnBackToMainGameClick later reports, and ends with
 * PopulateEpicPoints, which reads its numbers from CandidateManager and not from the run. Without
 * a run or its template the panels are left as they were.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Inside an event: how the player stands there, which offices bring medals, and the way home.</summary>
public sealed class UserEventInfoDialog : BaseDialog
{
    public CellList eventRewardsGridItemLayout = null!;
    public CellList eventBadgesGridItemLayout = null!;
    public Text epicPointsHeader = null!;
    public Text epicPointsDescription = null!;
    public CellList epicPointsProgressGridItemLayout = null!;

    UserEventScheduleConfig? eventScheduleConfig;

    public void Populate(UserEventScheduleConfig? scheduleConfig)
    {
        eventScheduleConfig = scheduleConfig;
        if (scheduleConfig == null || UserEventManager.instance.GetTemplateConfig(scheduleConfig.templateName) == null)
            return;
        eventRewardsGridItemLayout.Fill([scheduleConfig], (UserEventRewardsGridItem cell, UserEventScheduleConfig schedule) => cell.Populate(schedule));
        UserEventBadge.Fill(eventBadgesGridItemLayout, scheduleConfig);
        PopulateEpicPoints();
    }

    public void OnEpicPointsInfoClick() => DialogHelper.Open<GameHelpDialog>(dialog => dialog.Populate("epic_badges", false));

    public void OnEventAchievementsClick() => DialogHelper.Open<TrophiesDialog>(dialog => dialog.Populate(TrophyType.USER_EVENT_ACHIEVEMENT));

    public void OnBackToMainGameClick()
    {
        Close();
        AnalyticsHelper.TrackNavActionEvent(nameof(UserEventInfoDialog), "Back To Main Game", eventScheduleConfig?.name, AnalyticsHelper.NAV_ACTION_CLICKED, null);
        GameManager.instance.StartStep(GameManager.instance.SwitchModeToDefault());
    }

    void PopulateEpicPoints()
    {
        var (texts, candidates) = (LocalizationManager.instance, CandidateManager.instance);
        var level = candidates.GetLifetimeMaxCandidateLevel(GameMode.None);
        // A missing config gives an empty list, so there are no cells and the awarded sum is 0.
        var awards = (candidates.config?.electionEpicResources ?? []).Select(award => (level: award.Key, points: award.Value)).ToList();
        epicPointsProgressGridItemLayout.Fill(awards, (EpicPointsProgressGridItem cell, (int level, BigInteger points) award) =>
            cell.Populate(award.level, award.points, level >= award.level));
        // Uses the same comparison as the cells, so header and cells agree. With awards of 1, 2
        // and 3 points at levels 10, 20 and 30, a best level of 20 gives 1 + 2 = 3. The seed is
        // cast so that the sum is a BigInteger too.
        var awarded = awards.Where(award => level >= award.level).Aggregate((BigInteger)0, (sum, award) => sum + award.points);
        epicPointsHeader.Value = texts.GetText("event_epic_points_header", new()
        {
            ["awarded"] = BigIntegerUtil.Abbreviate(awarded, 3, true),
            ["total"] = BigIntegerUtil.Abbreviate(candidates.totalElectionEpicResources, 3, true),
        });
        // A negative level means that no award is left to reach. Otherwise it is written with
        // grouped digits in the invariant culture, 12500 as 12,500.
        var next = candidates.GetNextEpicResourceAwardLevel();
        epicPointsDescription.Value = next < 0 ? texts.GetText("epic_points_desc_complete") : texts.GetText("epic_points_desc_next_award", new()
        {
            ["level"] = next.ToString("#,###,##0", CultureInfo.InvariantCulture),
            ["points"] = BigIntegerUtil.Abbreviate(candidates.GetElectionEpicResource(next), 3, true),
        });
    }
}
