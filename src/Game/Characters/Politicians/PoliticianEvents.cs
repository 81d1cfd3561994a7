namespace Quillfen;

/// <summary>Through these the screens of politicians, the candidate's page and the tutorials hear of each other.</summary>
public static class PoliticianEvents
{
    /// <summary>Another politician stands beside the candidate.</summary>
    public static readonly Callbacks OnUsingNewPolitician = new();
    public static readonly Callbacks<SelectPoliticianGridItem> OnPoliticianGridItemSelected = new();

    /// <summary>Raised with whether the list of politicians is open now.</summary>
    public static readonly Callbacks<bool> OnOpenPoliticianSelectionPanel = new();
    public static readonly Callbacks<Politician> OnPoliticianUpgrade = new();
    public static readonly Callbacks OnPoliticianDialogOpen = new();
    public static readonly Callbacks OnRetirementClaim = new();
    public static readonly Callbacks OnPoliticianSystemActiveTutorialEnd = new();

    public static void UsingNewPolitician() => OnUsingNewPolitician.Raise();

    public static void PoliticianGridItemSelected(SelectPoliticianGridItem item) => OnPoliticianGridItemSelected.Raise(item);

    public static void OpenPoliticianSelectionPanel(bool value) => OnOpenPoliticianSelectionPanel.Raise(value);

    public static void PoliticianUpgrade(Politician politician) => OnPoliticianUpgrade.Raise(politician);

    public static void PoliticianDialogOpen() => OnPoliticianDialogOpen.Raise();

    public static void RetirementClaim() => OnRetirementClaim.Raise();

    public static void PoliticianSystemActiveTutorialEnd() => OnPoliticianSystemActiveTutorialEnd.Raise();
}
