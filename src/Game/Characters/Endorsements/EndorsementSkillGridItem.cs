/*
 * Shows one skill as a row and passes clicks on its buttons to EndorsementManager. Populate sets
 * the config and calls Refresh, which reads the saved level, derives the state from it and then
 * sets texts, visibility and buttons from both. The dialog's mode decides whether the row offers
 * learning, a full reset or a reset by one level. Clicks do not redraw the row themselves; a later
 * Refresh shows the outcome.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>A skill: what it does, how far it is learned, and what the next level takes or a lost one gives back.</summary>
public sealed class EndorsementSkillGridItem : Component
{
    /// <summary>
    /// Exactly one applies at a time; where several would fit, FindState takes the first in its own
    /// order.
    /// </summary>
    public enum EndorsementSkillState
    {
        Maxed = 0,
        Locked = 1,
        NotEnoughPoints = 2,
        CanSkillUp = 3,
    }

    public Image skillIcon = null!;
    public Text skillName = null!;
    public Text skillDesc = null!;
    public Text skillLevel = null!;
    public Pips levels = null!;

    /// <summary>In place of the levels while something must be learned first.</summary>
    public SceneObject prereqContainer = null!;
    public Text skillPrereqs = null!;
    public Button resetButton = null!;
    public Button resetByPointButton = null!;
    public Button skillUpButton = null!;
    public Text skillUpLabel = null!;
    public SceneObject maxedCheckmark = null!;

    /// <summary>
    /// As of the last Refresh, so it can lag behind the manager, which checks again before it takes
    /// points.
    /// </summary>
    EndorsementSkillState state;

    public EndorsementSkillConfig? config { get; private set; }
    /// <summary>
    /// Straight from the profile and not capped, so it can exceed maxLevel; FindState then still
    /// answers Maxed.
    /// </summary>
    public int currLevel { get; private set; }
    public int maxLevel => config?.levels.Count ?? 0;

    static EndorsementManager manager => EndorsementManager.instance;

    public void Populate(EndorsementSkillConfig skill)
    {
        config = skill;
        skillIcon.Sprite = SpriteManager.instance.GetEndorsementSkillIcon(skill.name);
        skillName.Value = NameOf(skill);
        Refresh();
    }

    public void Refresh()
    {
        if (config == null)
        {
            Log.Warning("Endorsement skill config is null");
            return;
        }
        // The order is needed: FindState reads currLevel, and all that follows reads the state.
        currLevel = manager.GetEndorsementSkillLevel(config.name);
        state = FindState(config);
        // This effect is created only for its description and is never applied. When none can be
        // created, the text is empty.
        skillDesc.Value = EndorsementEffect.CreateEffect(config.effectType, config.effectOptions, "", currLevel, maxLevel)?.GetLocalizedDescription() ?? "";
        skillLevel.Value = string.Create(CultureInfo.InvariantCulture, $"{currLevel} / {maxLevel}");
        (levels.Max, levels.Value) = (maxLevel, currLevel);
        prereqContainer.SetActive(state == EndorsementSkillState.Locked);
        levels.Object.SetActive(state != EndorsementSkillState.Locked);
        skillLevel.Object.SetActive(state != EndorsementSkillState.Locked);
        // Locked comes only from a failed prerequisite check, so the list is taken to be there.
        // Dashes are put in front only when there is more than one entry.
        skillPrereqs.Value = state == EndorsementSkillState.Locked
            ? string.Join('\n', config.prereqs!.Select(prereq => DescribePrerequisite(prereq, config.prereqs!.Count > 1)))
            : "";
        RefreshButtons(config);
    }

    public void OnSkillUpClick()
    {
        // The sound plays only once the manager reports the level as learned, not on the click
        // alone.
        if (state == EndorsementSkillState.CanSkillUp && manager.SkillUpEndorsementSkill(config))
            AudioManager.instance.Play("purchase_upgrade");
    }

    public void OnResetClick()
    {
        Log.Info("Resetting all points in endorsement");
        // Asks about losing the levels of the whole skill, whereas the click for one point asks
        // about a single level and so may be allowed where this is not.
        if (MayTakeBack(manager.GetEndorsementSkillResetBlockers(config)))
            manager.ReclaimEndorsementSkill(config);
    }

    public void OnResetByPointClick()
    {
        Log.Info("Reseting one point in endorsement");
        if (MayTakeBack(manager.GetEndorsementSkillResetByPointBlockers(config)))
            manager.ReclaimEndorsementSkillLevel(config);
    }

    static string NameOf(EndorsementSkillConfig skill) => LocalizationManager.instance.GetText("endorsement_skill_" + skill.name);

    static string DescribePrerequisite(Parameters prereq, bool isOneOfMany)
    {
        var text = (isOneOfMany ? "- " : "") + PrerequisiteHelper.LocalizePrerequisite(prereq);
        // A prerequisite that is already met is coloured, so the open ones stand out in a list of
        // several.
        return PrerequisiteHelper.CheckPrerequisite(prereq) ? $"<color='#00FF16FF'>{text}</color>" : text;
    }

    /// <summary>Not while other skills need this one; the player hears which.</summary>
    static bool MayTakeBack(List<EndorsementSkillConfig>? blockers)
    {
        // Covers both answers for no blockers: null from the query for a whole skill, an empty
        // list from the one for a single level.
        if (blockers is not { Count: > 0 })
            return true;
        DialogHelper.DisplayFancyAlert(ZararOdaState.Neutral_Idle,
            LocalizationManager.instance.GetText("AlertMessage_ReclaimEndorsementSkill", new() { ["skills"] = string.Join(", ", blockers.Select(NameOf)) }), null);
        return false;
    }

    /// <summary>
    /// Maxed is tested first, which keeps currLevel a valid index for the price below; a skill
    /// without levels is Maxed too. With prices 1 and 2 at level 1, two free points give CanSkillUp
    /// and one gives NotEnoughPoints.
    /// </summary>
    EndorsementSkillState FindState(EndorsementSkillConfig skill) =>
        currLevel >= maxLevel ? EndorsementSkillState.Maxed
        : !PrerequisiteHelper.CheckPrerequisites(skill.prereqs) ? EndorsementSkillState.Locked
        : manager.GetAvailablePoints() >= skill.levels[currLevel] ? EndorsementSkillState.CanSkillUp
        : EndorsementSkillState.NotEnoughPoints;

    void RefreshButtons(EndorsementSkillConfig skill)
    {
        // Read anew at each Refresh, so a change of mode reaches the row only when it is
        // refreshed.
        var mode = EndorsementDialog.mode;
        var (isSpending, isMaxed) = (mode == EndorsementDialog.EndorsementDialogMode.SkillUp, state == EndorsementSkillState.Maxed);
        resetButton.Object.SetActive(mode == EndorsementDialog.EndorsementDialogMode.SkillReset);
        resetByPointButton.Object.SetActive(mode == EndorsementDialog.EndorsementDialogMode.SkillResetByPoint);
        // Both are set whatever the mode, as only the active one is seen; at level 0 there is
        // nothing to give back.
        resetButton.Interactable = resetByPointButton.Interactable = currLevel > 0;
        skillUpButton.Object.SetActive(isSpending && !isMaxed);
        skillUpButton.Interactable = state == EndorsementSkillState.CanSkillUp;
        maxedCheckmark.SetActive(isSpending && isMaxed);
        // The maxed case must be ruled out before the price is read, since no entry exists past
        // the last level. The singular text is chosen by the price of the next level, not by the
        // points the player has.
        skillUpLabel.Value = isMaxed || !isSpending ? "" : LocalizationManager.instance.GetText(
            skill.levels[currLevel] == 1 ? "endorsement_points_singular" : "endorsement_points_plural",
            new() { ["points"] = skill.levels[currLevel].ToString(CultureInfo.InvariantCulture) });
    }
}
