/*
 * Shows the player's epic badges, the next milestone and the track of all tiers, all drawn from
 * the first trophy entry of the badge type. Populate must be called by whoever opens the dialog;
 * it fills the three areas and then reports the visit.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>The badges that medals are worth: those one has, the next one, and the whole way.</summary>
public sealed class EpicBadgesDialog : BaseDialog
{
    const string EPIC_BADGE = "EpicBadge";

    public SceneObject inventoryLayout = null!;
    public EpicBadgesMilestoneGridItem milestone = null!;
    public Text progressInfo = null!;
    public CellList progressLayout = null!;

    TrophyEntry? m_epicBadgeTrophy;

    public void Populate(string trackingOrigin)
    {
        m_epicBadgeTrophy = TrophyManager.instance.GetTrophyEntriesByType(TrophyType.EPIC_BADGE)?.FirstOrDefault();
        // Without such a trophy the dialog stays unfilled, and neither tutorial nor tracking is
        // triggered.
        if (m_epicBadgeTrophy is not { } trophy)
            return;
        PopulateInventoryPanel();
        milestone.Populate(trophy);
        PopulateProgressPanel(trophy);
        TutorialManager.instance.TryTriggerTutorial(TutorialName.EPIC_BADGES);
        AnalyticsHelper.TrackNavActionEvent(trackingOrigin, nameof(EpicBadgesDialog), null, AnalyticsHelper.NAV_ACTION_IMPRESSION,
            string.Create(CultureInfo.InvariantCulture, $"{ItemManager.instance.GetItemCount(EPIC_BADGE)};{trophy.required - trophy.progress}"));
    }

    void PopulateInventoryPanel()
    {
        // Clears the old cell first, so that populating again doesn't add a second one.
        inventoryLayout.DestroyChildren();
        if (ItemManager.instance.GetItemConfig(EPIC_BADGE) is { } badge && TemplateManager.instance.GetTemplateObject(nameof(InventoryGridItem), true) is { } cell)
            cell.Build<InventoryGridItem>(inventoryLayout).Populate(badge, true, false);
    }

    void PopulateProgressPanel(TrophyEntry trophy)
    {
        var (texts, bonus) = (LocalizationManager.instance, ItemManager.instance.LocalizeAppliedItemEffects(EPIC_BADGE));
        progressInfo.Value = bonus == "" ? texts.GetText("epic_badges_bonus_none") : texts.GetText("epic_badges_bonus_active", new() { ["bonus"] = bonus });
        // Tiers count from 0. With two claimed, tiers 0 and 1 are shown as reached and tier 2 is
        // not.
        progressLayout.Fill(Enumerable.Range(0, trophy.GetMaxTier()), (EpicBadgesProgressGridItem cell, int tier) =>
            cell.Populate(trophy.GetObjective(tier), trophy.GetReward(tier), tier, tier < trophy.GetClaimedTier()));
    }
}
