namespace Quillfen;

/// <summary>A recipe in the workshop.</summary>
public sealed partial class CraftingGridItem : Component
{
    public static class Events
    {
        /// <summary>Something was made, and what it was made of is gone.</summary>
        public static readonly Callbacks OnExchange = new();
    }
}
