namespace Quillfen;

/// <summary>The page of the upgrades. Its doors are still closed.</summary>
public sealed partial class UpgradesDialog : BaseDialog;
