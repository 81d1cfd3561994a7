namespace Quillfen;

/// <summary>
/// What can be drawn from a box, by the rules of the draw: each copy is as likely as the others, and what is drawn is gone. A promised draw gives something
/// better than common, and there each kind counts the same, whatever its copies; only the last kind in the box is left to luck.
/// </summary>
sealed class GachaBoxPool
{
    readonly List<Entry> m_entries;

    /// <summary>A box without end is filled once for each of the draws.</summary>
    public GachaBoxPool(GachaBoxConfig box, GachaBoxModel record, int draws)
    {
        m_entries = box.boxItems.ConvertAll(item => new Entry(item)
        {
            left = box.type == GachaBoxType.Unlimited ? (long)draws * item.GetCopies() : GachaBoxManager.GetPullsLeft(item, record),
        });
        total = m_entries.Sum(entry => entry.left);
    }

    /// <summary>Copies left.</summary>
    public long total { get; private set; }

    /// <summary>Something better than common can still come.</summary>
    public bool hasBetter => Better().Count > 0;

    public GachaBoxItemConfig? Draw(bool isPromised)
    {
        var drawn = isPromised && Better() is { Count: > 0 } better ? better[(int)Chance.Next(0, better.Count - 1)] : DrawAny();
        if (drawn == null)
            return null;
        drawn.left--;
        total--;
        return drawn.item;
    }

    /// <summary>From 0 to 1, for the next draw.</summary>
    public float ChanceOf(GachaBoxItemConfig item, bool isPromised)
    {
        var entry = m_entries.Find(entry => entry.item == item);
        if (entry == null || total < 1)
            return 0;
        if (!isPromised || Better() is not { Count: > 0 } better)
            return entry.left / (float)total;
        var kinds = Math.Max(better.Count - 1, 1);
        return better.IndexOf(entry) is >= 0 and var place && place < kinds ? 1f / kinds : 0;
    }

    List<Entry> Better() => m_entries.FindAll(entry => entry.left > 0 && entry.item.rarity != GachaBoxItemRarity.Common);

    Entry? DrawAny()
    {
        var (roll, sum) = (Chance.Next(0, total), 0L);
        return m_entries.Find(entry => entry.left > 0 && roll < (sum += entry.left));
    }

    sealed class Entry(GachaBoxItemConfig item)
    {
        public readonly GachaBoxItemConfig item = item;
        public long left;
    }
}
