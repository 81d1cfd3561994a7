namespace Quillfen;

/// <summary>Sound, numbers and swiping as the player likes them.</summary>
public sealed partial class GameSettingsDialog : BaseDialog;
