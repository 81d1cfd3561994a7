namespace Quillfen;

/// <summary>The page for all the rest. Its doors are still closed.</summary>
public sealed class MoreDialog : BaseDialog;
