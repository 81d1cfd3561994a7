namespace Quillfen;

/// <summary>What the screens of the politicians tell each other.</summary>
public static partial class PoliticianEvents
{
    /// <summary>Somebody else stands beside the candidate.</summary>
    public static readonly Callbacks OnUsingNewPolitician = new();

    /// <summary>The choice of politicians opens, or closes.</summary>
    public static readonly Callbacks<bool> OnOpenPoliticianSelectionPanel = new();

    public static readonly Callbacks OnPoliticianSystemActiveTutorialEnd = new();

    public static void OpenPoliticianSelectionPanel(bool value) => OnOpenPoliticianSelectionPanel.Raise(value);
}
