namespace Quillfen;

/// <summary>How long spells last, rest and wait. All times are whole seconds of the server clock, read from the saved ends of the stacks.</summary>
public sealed partial class SpellManager
{
    static int now => TimeManager.instance.serverTime;

    /// <summary>How many more stacks can be cast now.</summary>
    public int GetAvailableStacks(SpellConfig? spellConfig)
    {
        if (spellConfig == null || !PrerequisiteHelper.CheckPrerequisites(spellConfig.prereqs))
            return 0;
        if (spellConfig.cooldown >= 1 && GetSpellCooldownLeft(spellConfig.name) > 0)
            return 0;
        return Math.Max(0, spellConfig.maxStacks - GetActiveStacks(GetSpellModel(spellConfig.name, false)));
    }

    public int GetAvailableStacks(string spellName) => GetAvailableStacks(GetSpellConfig(spellName));

    public int GetActiveStacks(SpellModel? spellModel)
    {
        var (active, time) = (0, now);
        foreach (var end in spellModel?.endTimes ?? [])
            active += end > time ? 1 : 0;
        return active;
    }

    public int GetMaxStacks(string spellName)
    {
        if (string.IsNullOrEmpty(spellName))
            return 0;
        if (GetSpellConfig(spellName) is { } spell)
            return spell.maxStacks;
        Log.Warning("Invalid spell name");
        return 0;
    }

    /// <summary>Seconds that one stack lasts.</summary>
    public int GetSpellDuration(string spellName) =>
        FindStat(StatUtil.GetSpellDurationStatName(spellName)) ?? GetSpellConfig(spellName)?.duration ?? 0;

    public int GetSpellCooldown(string spellName) =>
        FindStat(StatUtil.GetSpellCooldownStatName(spellName)) ?? GetSpellConfig(spellName)?.cooldown ?? 0;

    public int GetSpellTimeRemaining(string spellName) => Math.Max(0, GetEndTime(spellName) - now);

    /// <summary>It rests from the end of its last stack on; while it runs there is nothing to wait for.</summary>
    public int GetSpellCooldownLeft(string spellName)
    {
        var (end, time) = (GetEndTime(spellName), now);
        return time < end ? 0 : (int)Math.Max(0, (long)end + GetSpellCooldown(spellName) - time);
    }

    /// <summary>The end of the last stack; 0 for a spell that was never cast.</summary>
    public int GetEndTime(string spellName) => GetEndTime(GetSpellModel(spellName, false));

    public int GetEndTime(SpellModel? spellModel) => spellModel?.endTimes is { Count: > 0 } ends ? ends[^1] : 0;

    /// <summary>The spells that ended between two server times, with their ends; null for none.</summary>
    public Dictionary<string, int>? GetSpellsThatExpiredBetweenTimestamps(int startTimestamp, int endTimestamp)
    {
        var expired = new Dictionary<string, int>();
        foreach (var (spellName, model) in GetSpellModels() ?? [])
        {
            var end = GetEndTime(model);
            if (startTimestamp < end && end < endTimestamp)
                expired[spellName] = end;
        }
        return expired.Count > 0 ? expired : null;
    }

    /// <summary>Null for the many spells without such a stat.</summary>
    static int? FindStat(string statName) =>
        GameplayStatManager.instance.HasGameplayStat(statName) ? BigInteger.ToInt32(GameplayStatManager.instance.GetGameplayStatValue(statName)) : null;

    static void AddStacks(SpellModel model, int stacks, int duration, int forceStartTime)
    {
        var ends = model.endTimes ??= [];
        var time = now;
        ends.RemoveAll(end => end < time);
        var start = ends.Count > 0 ? ends[^1] : forceStartTime >= 1 ? forceStartTime : time;
        for (var stack = 1; stack <= stacks; stack++)
            ends.Add((int)Math.Min(int.MaxValue, start + (long)stack * duration));
    }

    /// <summary>The last stack stays, as the rest after it is counted from its end.</summary>
    static void DropPastStacks(SpellModel? model)
    {
        if (model?.endTimes is not { Count: >= 2 } ends)
            return;
        var time = now;
        var past = ends.FindLastIndex(end => end < time);
        ends.RemoveRange(0, Math.Min(past + 1, ends.Count - 1));
    }
}
