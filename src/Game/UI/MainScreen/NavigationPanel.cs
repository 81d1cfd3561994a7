namespace Quillfen;

/// <summary>The bar of tabs at the bottom. Tutorials lock and unlock tabs, and the pages behind them.</summary>
public sealed class NavigationPanel : Component
{
    /// <summary>Equal to null while no bar stands in the scene.</summary>
    public static NavigationPanel instance { get; private set; } = null!;

    public NavigationGridItem? shopNav;
    public NavigationGridItem? lobbiesNav;
    public NavigationGridItem? candidateNav;
    public NavigationGridItem? upgradesNav;
    public NavigationGridItem? moreNav;

    public void ToggleShopNav(bool interactable) => Toggle(shopNav, interactable);

    public void ToggleLobbiesNav(bool interactable) => Toggle(lobbiesNav, interactable);

    public void ToggleCandidateNav(bool interactable) => Toggle(candidateNav, interactable);

    public void ToggleUpgradesNav(bool interactable) => Toggle(upgradesNav, interactable);

    public void ToggleMoreNav(bool interactable) => Toggle(moreNav, interactable);

    protected override void OnCreate()
    {
        if (instance != null)
            Log.Warning("Multiple NavigationPanel detected.");
        else
            instance = this;
    }

    static void Toggle(NavigationGridItem? tab, bool interactable)
    {
        if (tab != null)
            tab.ToggleInteractibility(interactable);
    }
}
