namespace Quillfen;

/// <summary>Shows the clothes that came out of a box, the best one last. Whoever completes a set with them sees the candidate in it.</summary>
public sealed class GearSystemRevealDialog : RevealDialog
{
    public Template setHeroTemplate = null!;

    public List<GearComponent> items = [];

    public void Populate(List<GearComponent> items) => this.items = items;

    protected override void AddCells()
    {
        var set = FindCompletedSet();
        var last = set == null && items.Count > 0 ? items.IndexOf(items.MaxBy(item => (IsNew(item), item.rarity))!) : -1;
        var known = new HashSet<string>(items.Where(item => !IsNew(item)).Select(item => item.name));
        var isLastNew = last >= 0 && known.Add(items[last].name);
        foreach (var i in Enumerable.Range(0, items.Count).OrderBy(i => i == last))
        {
            var isNew = i == last ? isLastNew : known.Add(items[i].name);
            AddCell<GearSystemRevealComponentGridItem>(i == last, cell => cell.Populate(items[i], isNew));
        }
        if (set == null)
            return;
        heroTemplate = setHeroTemplate;
        AddCell<GearSetHero>(isHero: true, hero => hero.Populate(set));
    }

    /// <summary>All copies that the player has came now.</summary>
    bool IsNew(GearComponent item) => GearSystemManager.instance.GetGearItemAmount(item.name) <= items.Count(other => other.name == item.name);

    /// <summary>The rarest one, if there are several.</summary>
    GearSet? FindCompletedSet()
    {
        var gear = GearSystemManager.instance;
        return gear.TryGetGearSets(out var sets)
            ? sets.Where(set => items.Exists(item => set.items.Contains(item.name) && IsNew(item)) && gear.IsGearSetComplete(set, out _)).MaxBy(set => set.rarity)
            : null;
    }
}
