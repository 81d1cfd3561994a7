namespace Quillfen;

/// <summary>Covers the game while a purchase is under way.</summary>
public sealed class InGameLoadingPanel : Component
{
    public void ShowLoadingPanel() => Object.SetActive(true);

    public void HideLoadingPanel() => Object.SetActive(false);
}
