namespace Quillfen;

/// <summary>What the features' buttons wait for until the first ascension. One that isn't named here waits for that itself.</summary>
public sealed class FeatureHUDButtonsPanelConfig
{
    public List<ButtonConfig> buttonsConfig = [];
}

public sealed class ButtonConfig
{
    public string btnClassName = "";
    public List<Parameters>? prereqs;
}
