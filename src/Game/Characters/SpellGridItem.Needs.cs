namespace Quillfen;

/// <summary>The button of a spell beside the candidate.</summary>
public sealed partial class SpellGridItem : Component
{
    public SpellConfig? spellConfig { get; private set; }

    public void Populate(SpellConfig spell) => spellConfig = spell;
}
