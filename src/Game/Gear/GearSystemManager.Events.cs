namespace Quillfen;

public sealed partial class GearSystemManager
{
    public static class Events
    {
        /// <summary>A piece that the player has never seen.</summary>
        public static readonly Callbacks OnNewItemGranted = new();
        public static readonly Callbacks<GearComponent> OnGearItemAddedToModel = new();

        /// <summary>All that came at once.</summary>
        public static readonly Callbacks<List<GearComponent>> OnGrantGearComplete = new();
        public static readonly Callbacks<GearComponent> OnGearItemRemovedFromModel = new();
        public static readonly Callbacks<GearComponent> OnGearItemEquiped = new();
        public static readonly Callbacks<GearComponent> OnGearItemUnequiped = new();

        /// <summary>Something was put on or taken off, and it is known whether a whole set is worn.</summary>
        public static readonly Callbacks OnCheckForSetFullyEquipedComplete = new();

        /// <summary>A screen asks to put a piece on.</summary>
        public static readonly Callbacks<string> OnEquipItem = new();

        public static void NewItemGranted() => OnNewItemGranted.Raise();

        public static void GearItemAddedToModel(GearComponent item) => OnGearItemAddedToModel.Raise(item);

        public static void GrantGearComplete(List<GearComponent> items) => OnGrantGearComplete.Raise(items);

        public static void GearItemRemovedFromModel(GearComponent item) => OnGearItemRemovedFromModel.Raise(item);

        public static void GearItemEquiped(GearComponent item) => OnGearItemEquiped.Raise(item);

        public static void GearItemUnequiped(GearComponent item) => OnGearItemUnequiped.Raise(item);

        public static void CheckForSetFullyEquipedComplete() => OnCheckForSetFullyEquipedComplete.Raise();

        public static void EquipItem(string itemName) => OnEquipItem.Raise(itemName);
    }
}
