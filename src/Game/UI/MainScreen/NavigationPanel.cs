namespace Quillfen;

/// <summary>The bar of tabs at the bottom. Tutorials lock and unlock tabs, and the pages behind them.</summary>
public sealed class NavigationPanel : Component
{
    /// <summary>Equal to null while no bar stands in the scene.</summary>
    public static NavigationPanel instance { get; private set; } = null!;

    public NavigationGridItem shopNav = null!;
    public NavigationGridItem lobbiesNav = null!;
    public NavigationGridItem candidateNav = null!;
    public NavigationGridItem upgradesNav = null!;
    public NavigationGridItem moreNav = null!;

    /// <summary>Room beside the tabs, which only a wide window shows.</summary>
    public SceneObject leftWing = null!;
    public SceneObject rightWing = null!;

    public void ToggleShopNav(bool interactable) => shopNav.ToggleInteractibility(interactable);

    public void ToggleLobbiesNav(bool interactable) => lobbiesNav.ToggleInteractibility(interactable);

    public void ToggleCandidateNav(bool interactable) => candidateNav.ToggleInteractibility(interactable);

    public void ToggleUpgradesNav(bool interactable) => upgradesNav.ToggleInteractibility(interactable);

    public void ToggleMoreNav(bool interactable) => moreNav.ToggleInteractibility(interactable);

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple NavigationPanel detected.");
        else
            instance = this;
    }
}
