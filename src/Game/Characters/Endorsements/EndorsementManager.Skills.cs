/*
 * Spends points on skill levels and gives them back, keeping two records in step: the saved levels
 * in the profile, and the applied state in appliedSkills, appliedEffects and spentPoints.
 * SetAppliedLevel makes each single change to the applied state, and ResetAppliedEndorsementSkills
 * empties it at once. Learning passes FindTrouble, then applies and saves inside a transaction;
 * taking back also runs in one and then raises callbacks. At set-up,
 * ApplyEndorsementSkillsFromUserModel rebuilds the applied state from the profile, which needs
 * that state to be empty.
 */
namespace Quillfen;

/// <summary>Learning skills and taking them back.</summary>
public sealed partial class EndorsementManager
{
    const string CONTEXT = "EndorsementDialog";

    /// <summary>
    /// Checks the skill's own prerequisites but not those of its endorsement;
    /// CanSkillUpAnyEndorsement filters by the latter beforehand, and FindTrouble tests them before
    /// anything is paid.
    /// </summary>
    public bool CanSkillUpEndorsementSkill(EndorsementSkillConfig? skill)
    {
        if (skill == null || !PrerequisiteHelper.CheckPrerequisites(skill.prereqs))
            return false;
        var level = GetEndorsementSkillLevel(skill.name);
        // The current level is also the index of the next price: at level 1 with prices 1, 2, 3
        // the next level takes levels[1], which is 2. The count is compared first because at the
        // highest level that index would be out of range.
        return level < skill.levels.Count && GetAvailablePoints() >= skill.levels[level];
    }

    public bool CanSkillUpEndorsement(EndorsementConfig? endorsement) => endorsement?.skills.Exists(CanSkillUpEndorsementSkill) == true;

    public bool CanSkillUpAnyEndorsement() => GetAvailableEndorsementConfigs()?.Exists(CanSkillUpEndorsement) == true;

    /// <summary>Learns the next level. Answers whether it was paid.</summary>
    public bool SkillUpEndorsementSkill(EndorsementSkillConfig? skill)
    {
        if (FindTrouble(skill) is { } trouble)
        {
            Log.Warning(trouble);
            return false;
        }
        using var purchase = Transaction.TryBeginPurchase("Endorsement");
        if (purchase == null || GetEndorsementSkills() is not { } skills)
            return false;
        // FindTrouble has already ruled out a null skill and a skill without an endorsement, which
        // is what the two null-forgiving marks rest on.
        var endorsement = GetEndorsementConfigBySkill(skill!.name)!;
        var level = GetEndorsementSkillLevel(skill.name) + 1;
        // Carries the result out of the commit; it stays false unless the effect was applied
        // there.
        var isLearned = false;
        purchase.Commit(() =>
        {
            var spending = Tell($"spend-{endorsement.name}-{skill.name}-{level}-{skill.levels.Count}");
            // Applied before it is saved: when this refuses, as for a skill without an effect
            // type, the profile, the deed count and the analytics stay untouched.
            isLearned = ApplyEndorsementSkill(endorsement, skill, level);
            if (!isLearned)
                return;
            skills[skill.name] = level;
            ContractsManager.CountDeed(ContractsManager.STAT_SKILLS_LEARNED);
            AnalyticsHelper.TrackEvent(spending);
        });
        skillUpdatedCallbacks.Raise(skill);
        return isLearned;
    }

    /// <summary>Gives the effect of a level in place of the one that was applied.</summary>
    public bool ApplyEndorsementSkill(EndorsementConfig? endorsement, EndorsementSkillConfig? skill, int skillLevel)
    {
        // The order of the cases matters, since the later ones read members of the objects that
        // the first two find to be there.
        var trouble = endorsement == null ? "endorsement config is null."
            : skill == null ? "skill config is null."
            : !endorsement.skills.Contains(skill) ? $"endorsement config {endorsement.name} does not contain skill {skill.name}."
            : string.IsNullOrEmpty(skill.effectType) ? $"skill {skill.name} does not have an effect."
            : null;
        if (trouble != null)
            Log.Warning(trouble);
        if (trouble != null || skillLevel <= 0)
            return false;
        // Caps a saved level above what the config offers: 5 saved for a skill of 3 applies, and
        // charges for, level 3.
        SetAppliedLevel(skill!, Math.Min(skillLevel, skill!.levels.Count));
        return true;
    }

    /// <summary>Applies all that is learned, where nothing is applied yet.</summary>
    public void ApplyEndorsementSkillsFromUserModel()
    {
        // TearDown empties both through ResetAppliedEndorsementSkills(false), so the next SetUp
        // gets past this check.
        if (appliedSkills.Count > 0 || appliedEffects.Count > 0)
        {
            Log.Error("Unable to apply endorsement skills from user model, applied endorsements is not empty.");
            return;
        }
        foreach (var (skillName, level) in GetEndorsementSkills() ?? [])
        {
            // A skill whose endorsement is not available now stays in the profile, but gets no
            // effect and takes no points. Applying changes only the applied state, so the saved
            // dictionary can be enumerated meanwhile.
            if (level > 0 && GetEndorsementConfigBySkill(skillName) is { } endorsement && IsAvailable(endorsement))
                ApplyEndorsementSkill(endorsement, GetEndorsementSkillConfig(skillName), level);
        }
    }

    // ---- Taking back ----

    public void ReclaimAllEndorsementSkills()
    {
        using var refund = Transaction.TryBegin("Endorsement");
        if (refund == null)
            return;
        refund.Commit(() =>
        {
            var reclaiming = Tell("reclaim");
            // Only skills that are applied leave the profile; levels learned from an endorsement
            // that is not available remain saved.
            ResetAppliedEndorsementSkills(true);
            AnalyticsHelper.TrackEvent(reclaiming);
        });
        pointsReclaimedCallbacks.Raise();
    }

    /// <summary>
    /// With true the profile forgets the applied skills as well. With false, as in TearDown, it
    /// keeps them for the next SetUp.
    /// </summary>
    public void ResetAppliedEndorsementSkills(bool resetUserModel)
    {
        if (resetUserModel && GetEndorsementSkills() is { } skills)
        {
            // Must come before appliedSkills is cleared, as its keys tell which saved entries to
            // drop.
            foreach (var skillName in appliedSkills.Keys)
                skills.Remove(skillName);
        }
        foreach (var effect in appliedEffects.Values)
            effect.Remove();
        appliedEffects.Clear();
        appliedSkills.Clear();
        spentPoints = 0;
    }

    /// <summary>Takes a whole skill back.</summary>
    public bool ReclaimEndorsementSkill(EndorsementSkillConfig? skill)
    {
        if (skill == null)
        {
            Log.Warning("skill config is null.");
            return false;
        }
        if (!endorsementConfigsBySkillName.TryGetValue(skill.name, out var endorsement))
        {
            Log.Warning("endorsement config is null.");
            return false;
        }
        using var refund = Transaction.TryBegin("Endorsement");
        if (refund == null || GetEndorsementSkills() is not { } skills)
            return false;
        refund.Commit(() =>
        {
            // Reads the level while the profile still has it; after the removal below it would
            // read 0.
            var reclaiming = Tell($"reclaim-{endorsement.name}-{skill.name}-{GetEndorsementSkillLevel(skill.name)}-{skill.levels.Count}");
            // Frees the points and ends the effect only; the saved entry has to be removed
            // separately.
            RemoveEndorsementSkill(skill);
            skills.Remove(skill.name);
            AnalyticsHelper.TrackEvent(reclaiming);
        });
        pointsReclaimedCallbacks.Raise();
        return true;
    }

    /// <summary>Takes one level back.</summary>
    public bool ReclaimEndorsementSkillLevel(EndorsementSkillConfig? skill)
    {
        if (skill == null)
        {
            Log.Warning("skill config is null.");
            return false;
        }
        using var refund = Transaction.TryBegin("Endorsement");
        if (refund == null)
            return false;
        refund.Commit(() => RemoveEndorsementSkillPoint(skill));
        pointsReclaimedCallbacks.Raise();
        return true;
    }

    /// <summary>Its points are free again. The profile still knows it.</summary>
    public void RemoveEndorsementSkill(EndorsementSkillConfig skill) => SetAppliedLevel(skill, 0);

    /// <summary>The effect follows what is learned; a level that had none, as its friend wasn't there, was never paid for either.</summary>
    public void RemoveEndorsementSkillPoint(EndorsementSkillConfig skill)
    {
        // Counts down from the capped level, so that one step back is felt: 5 saved for a skill of
        // 3 becomes 2, not 4. An unlearned skill gives -1 and is left alone.
        var level = Math.Min(GetEndorsementSkillLevel(skill.name), skill.levels.Count) - 1;
        if (level < 0 || GetEndorsementSkills() is not { } skills)
            return;
        // Skipped for a skill that is not applied, since setting a level would switch its effect
        // on and charge for it.
        if (appliedSkills.ContainsKey(skill.name))
            SetAppliedLevel(skill, level);
        // Going from level 1 leaves an entry of 0, which reads the same as no entry.
        skills[skill.name] = level;
        SessionManager.instance.SaveUser();
        skillUpdatedCallbacks.Raise(skill);
    }

    /// <summary>The skills that would lack what they need without this one; null for none.</summary>
    public List<EndorsementSkillConfig>? GetEndorsementSkillResetBlockers(EndorsementSkillConfig? skill) =>
        skill != null && FindBlockers(skill, GetEndorsementSkillLevel(skill.name)) is { Count: > 0 } blockers ? blockers : null;

    /// <summary>The same for one level.</summary>
    public List<EndorsementSkillConfig> GetEndorsementSkillResetByPointBlockers(EndorsementSkillConfig? skill) => skill == null ? [] : FindBlockers(skill, 1);

    // ---- What they share ----

    static EconomyAnalyticsEvent Tell(string summary) => new() { type = "Endorsement", summary = summary, context = CONTEXT };

    /// <summary>
    /// The whole price of the first levels, not of one: with prices 1, 2, 3, two levels cost 3 and
    /// none cost 0.
    /// </summary>
    static int Price(EndorsementSkillConfig skill, int levels) => skill.levels.Take(levels).Sum();

    /// <summary>Why the next level can't be learned, or null.</summary>
    string? FindTrouble(EndorsementSkillConfig? skill)
    {
        if (skill == null)
            return "skill config is null.";
        if (!PrerequisiteHelper.CheckPrerequisites(skill.prereqs))
            return $"skill prereqs for {skill.name} are not met.";
        // The level test has to precede the points test, which uses the level as an index into the
        // prices.
        var level = GetEndorsementSkillLevel(skill.name);
        if (level >= skill.levels.Count)
            return $"desired skill level {level + 1} is higher than max skill level {skill.levels.Count}.";
        if (GetAvailablePoints() < skill.levels[level])
            return $"skill requires {skill.levels[level]} points, but only {GetAvailablePoints()} points are available.";
        if (!endorsementConfigsBySkillName.TryGetValue(skill.name, out var endorsement))
            return "endorsement config is null.";
        return IsAvailable(endorsement) ? null : $"skill prereqs for {endorsement.name} are not met.";
    }

    /// <summary>
    /// Moves a skill from its applied level to the given one, up or down; 0 takes it out
    /// altogether. The profile is not touched, so callers that mean to change it do so themselves.
    /// </summary>
    void SetAppliedLevel(EndorsementSkillConfig skill, int level)
    {
        // Books only the difference, so it must run before the old level is removed below. With
        // prices 1, 2, 3, going from level 1 to 2 adds 3 - 1 = 2, and from 2 to 0 adds 0 - 3 = -3.
        spentPoints += Price(skill, level) - Price(skill, appliedSkills.GetValueOrDefault(skill.name));
        // The old effect ends before the new one starts, so two levels of a skill never work at
        // once.
        if (appliedEffects.Remove(skill.name, out var last))
            last.Remove();
        appliedSkills.Remove(skill.name);
        if (level < 1)
            return;
        appliedSkills[skill.name] = level;
        // Without an effect object the level still counts as applied and its points as spent.
        if (EndorsementEffect.CreateEffect(skill.effectType, skill.effectOptions, "Endorse-" + skill.name, level, skill.levels.Count) is not { } effect)
            return;
        effect.Apply();
        appliedEffects[skill.name] = effect;
    }

    /// <summary>The applied skills that need more levels of this one's endorsement than would be left.</summary>
    List<EndorsementSkillConfig> FindBlockers(EndorsementSkillConfig skill, int levels)
    {
        if (!endorsementConfigsBySkillName.TryGetValue(skill.name, out var endorsement))
            return [];
        // Say a basic skill has 3 of the 5 basic levels learned, and another applied skill needs
        // 4. Taking it back whole leaves 2, so the other blocks; taking one level leaves 4, which
        // is enough.
        var left = GetEndorsementAmount(endorsement) - levels;
        return
        [
            .. appliedSkills.Keys
                .Where(name => name != skill.name)
                .Select(name => endorsementSkillConfigsByName.GetValueOrDefault(name))
                .OfType<EndorsementSkillConfig>()
                .Where(other => other.GetRequiredEndorsementAmount(endorsement.name) is > 0 and var needed && left < needed),
        ];
    }
}
