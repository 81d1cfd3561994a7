namespace Quillfen;

/// <summary>Boxes of which a draw gives one surprise.</summary>
public sealed class SurpriseBoxesConfig
{
    public List<SurpriseBox> surpriseBoxes = [];
}

public sealed class SurpriseBox
{
    public string name = "";
    public List<SurpriseBoxItem> items = [];
}

public sealed class SurpriseBoxItem
{
    public string name = "";
    /// <summary>A weight: they need not add up to anything.</summary>
    public double pullProbability;
    public List<Parameters>? prereqs;
}

/// <summary>The surprises themselves.</summary>
public sealed class SurpriseItemsConfig
{
    public List<SurpriseItem> surpriseItems = [];
}

public sealed class SurpriseItem
{
    public string name = "";
    public bool iconByAlignment;
    public string rarity = "";
    public List<RewardConfig> rewards = [];
}
