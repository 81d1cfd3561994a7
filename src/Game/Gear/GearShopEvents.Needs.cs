namespace Quillfen;

public sealed partial class NewGearGroupPurchaseDialog
{
    public static class Events
    {
        /// <summary>Somebody looks at the boutique.</summary>
        public static readonly Callbacks OnShowDialog = new();

        /// <summary>Something was bought there or traded in.</summary>
        public static readonly Callbacks OnPurchaseCallbackComplete = new();
    }
}

public sealed partial class NewGearGroupPurchaseDialogPopup
{
    public static class Events
    {
        public static readonly Callbacks OnShowDialog = new();

        /// <summary>Something was bought in it or traded in.</summary>
        public static readonly Callbacks OnPurchaseCallbackComplete = new();
    }
}
