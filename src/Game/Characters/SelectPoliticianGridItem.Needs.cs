namespace Quillfen;

/// <summary>A politician to choose.</summary>
public sealed partial class SelectPoliticianGridItem : Component
{
    public void Populate(ItemConfig itemConfig)
    {
    }
}
