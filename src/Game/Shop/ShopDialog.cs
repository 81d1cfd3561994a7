namespace Quillfen;

/// <summary>The shop's page. Its doors are still closed.</summary>
public sealed class ShopDialog : BaseDialog;
