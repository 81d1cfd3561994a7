namespace Quillfen;

/// <summary>Who owns a whole set has its badge, whether it is worn or not.</summary>
public sealed partial class GearSystemManager
{
    /// <summary>By the name of the badge.</summary>
    public Dictionary<string, List<BaseEffect>> appliedBadgesEffects { get; } = [];

    /// <summary>Several sets may award one badge: it counts once for each.</summary>
    public void LoopGearSetsAndCheckForCompletion()
    {
        var complete = (config?.gearSets ?? []).FindAll(set => IsGearSetComplete(set, out _));
        complete.ForEach(TrackBadgeObtained);
        if (complete.Count > 0)
            ApplyBadgesEffects(complete.GroupBy(set => set.completionBadge).ToDictionary(sets => sets.Key, sets => sets.Count()));
    }

    /// <summary>In the place of those that were there.</summary>
    public void ApplyBadgesEffects(Dictionary<string, int> badges)
    {
        foreach (var effects in appliedBadgesEffects.Values)
            EffectManager.instance.RemoveEffects(effects);
        appliedBadgesEffects.Clear();
        foreach (var (name, count) in badges)
        {
            if (TryGetGearBadgeByName(name, out var badge))
                appliedBadgesEffects[name] = EffectManager.instance.ApplyEffects(badge.effects, GetEffectSource(badge), count);
        }
    }

    /// <summary>Reported once for each set and player.</summary>
    public void TrackBadgeObtained(GearSet set)
    {
        if (Model?.trackedSetsAfterCompletion is not { } tracked || tracked.Contains(set.name))
            return;
        AnalyticsHelper.TrackEvent(new EconomyAnalyticsEvent { type = "gear_badge_obtained", summary = set.completionBadge, context = set.name });
        tracked.Add(set.name);
    }
}
