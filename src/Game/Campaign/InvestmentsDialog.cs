namespace Quillfen;

/// <summary>The page of the lobbies.</summary>
public sealed class InvestmentsDialog : BaseDialog;
