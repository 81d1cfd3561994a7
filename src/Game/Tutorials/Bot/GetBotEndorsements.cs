/*
 * Finds the skill that the automated player would learn next, by one pass over the skills of all
 * available endorsements that keeps the dearest next level it can pay and whose prerequisites
 * hold.
 */
namespace Quillfen;

public static class GetBotEndorsements
{
    /// <summary>The dearest skill that can be learned now, and of equal ones the last.</summary>
    public static EndorsementSkillConfig? GetBestPurchaseable()
    {
        var endorsements = EndorsementManager.instance;
        var points = endorsements.GetAvailablePoints();
        EndorsementSkillConfig? best = null;
        var bestCost = 0;
        foreach (var skill in endorsements.GetAvailableEndorsementConfigs()?.SelectMany(endorsement => endorsement.skills) ?? [])
        {
            var level = endorsements.GetEndorsementSkillLevel(skill.name);
            // The current level is the index of the next price, so at Count nothing is left to
            // learn.
            if (level >= skill.levels.Count)
                continue;
            var cost = skill.levels[level];
            if (cost >= bestCost && cost <= points && PrerequisiteHelper.CheckPrerequisites(skill.prereqs))
                (best, bestCost) = (skill, cost);
        }
        return best;
    }
}
