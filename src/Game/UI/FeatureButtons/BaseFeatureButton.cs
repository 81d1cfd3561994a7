namespace Quillfen;

/// <summary>
/// Opens a feature from beside the candidate. It decides by itself whether it shows; <see cref="FeatureHUDButtonsPanel"/> asks it every second.
/// Its template has its name and is built upon the template FeatureButton.
/// </summary>
public abstract class BaseFeatureButton : IconAndLabelBehaviour
{
    /// <summary>Shows or hides itself, with the icon and the words that hold now.</summary>
    public abstract void Refresh();

    /// <summary>The player pressed it.</summary>
    public abstract void OnClick();

    public void Disable() => Object.SetActive(false);
}
