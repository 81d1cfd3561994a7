namespace Quillfen;

/// <summary>The buttons of all spells that the player may cast, side by side. New ones come as they are unlocked.</summary>
public sealed class SpellGrid : Component
{
    const float REFRESH_INTERVAL = 1;

    public CellList spells = null!;

    readonly Interval m_refresh = new(REFRESH_INTERVAL);

    public void PopulateSpells()
    {
        m_refresh.Restart();
        var unlocked = SpellManager.instance.GetUnlockedSpellConfigsByType(SpellType.Default);
        if (unlocked.Count != spells.Count || !unlocked.SequenceEqual(spells.Cells<SpellGridItem>().Select(cell => cell.spellConfig)))
            spells.Fill(unlocked, (SpellGridItem cell, SpellConfig spell) => cell.Populate(spell));
    }

    protected override void Update()
    {
        if (GameManager.IsReady() && m_refresh.IsOver())
            PopulateSpells();
    }
}
