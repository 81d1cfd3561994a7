namespace Quillfen;

/// <summary>Shows new players around the gear shop, and stays until something was bought there.</summary>
public sealed partial class GearShopTutorial
{
    public static class Events
    {
        /// <summary>The wardrobe is to show the way to the shop.</summary>
        public static readonly Callbacks OnShowPointer = new();

        /// <summary>Nobody leaves the shop until something is bought.</summary>
        public static readonly Callbacks OnWaitPurchase = new();

        public static readonly Callbacks OnEndTutorial = new();

        public static readonly Callbacks OnTutorialFinished = new();
    }
}
