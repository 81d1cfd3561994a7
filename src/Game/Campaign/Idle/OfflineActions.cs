namespace Quillfen;

/// <summary>A bonus that ran out while the player was away.</summary>
public interface IOfflineAction
{
    void ApplyBonus();

    void RemoveBonus();
}

/// <summary>The bonuses that ran out during an absence, by the second of the server clock at which each ended.</summary>
public sealed class OfflineActions
{
    readonly SortedDictionary<int, List<IOfflineAction>> m_actions = [];

    public void AddAction(int timestamp, IOfflineAction actionToAdd)
    {
        if (!m_actions.TryGetValue(timestamp, out var actions))
            m_actions[timestamp] = actions = [];
        actions.Add(actionToAdd);
    }

    /// <summary>Puts each bonus in force exactly once, whether or not its own manager has taken it back already.</summary>
    public void ApplyAllBonuses()
    {
        foreach (var action in m_actions.Values.SelectMany(actions => actions))
        {
            action.RemoveBonus();
            action.ApplyBonus();
        }
    }

    public void RemoveBonuses(int timestamp) => m_actions[timestamp].ForEach(action => action.RemoveBonus());

    public IEnumerable<int> GetSortedTimestamps() => m_actions.Keys;
}

public sealed class SpellExpiredOfflineAction(string spellName) : IOfflineAction
{
    public void ApplyBonus() => SpellManager.instance.ApplySpellEffects(spellName);

    public void RemoveBonus() => SpellManager.instance.RemoveSpellEffects(spellName);
}

public sealed class StackableAdExpiredOfflineAction : IOfflineAction
{
    public void ApplyBonus() => AdManager.instance.ApplyStackableBonuses(forceApply: true);

    public void RemoveBonus() => AdManager.instance.RemoveStackableBonuses();
}

public sealed class AdHocAdExpiredOfflineAction : IOfflineAction
{
    public void ApplyBonus() => AdManager.instance.ApplyAdHocBonuses();

    public void RemoveBonus() => AdManager.instance.RemoveAdHocBonuses();
}

public sealed class SpeedBoostExpiredOfflineAction : IOfflineAction
{
    public void ApplyBonus() => InvestmentSpeedBoostManager.instance.ApplyItemEffects();

    public void RemoveBonus() => InvestmentSpeedBoostManager.instance.RemoveItemEffects();
}
