namespace Quillfen;

/// <summary>The feature buttons that wait for the player's progress.</summary>
public sealed class FeatureHUDButtonsPanelConfig
{
    public List<ButtonConfig> buttonsConfig = [];
}

public sealed class ButtonConfig
{
    public string btnClassName = "";
    public List<Parameters>? prereqs;
}
