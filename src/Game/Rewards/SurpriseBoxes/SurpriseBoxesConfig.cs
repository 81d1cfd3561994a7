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

    /// <summary>How likely a draw gives this entry now, from 0 to 1.</summary>
    public float GetChance(SurpriseBoxItem item) =>
        item.IsActive() && GetActiveItems().Sum(active => active.pullProbability) is > 0 and var sum ? (float)(item.pullProbability / sum) : 0;

    /// <summary>Draws one of the entries that are active now, each as likely as its weight says.</summary>
    public bool TryGetRandomSurpriseItemName(out string name)
    {
        var active = GetActiveItems();
        var (roll, sum) = (Chance.Roll() * (float)active.Sum(item => item.pullProbability), 0.0);
        name = active.Find(item => (sum += item.pullProbability) >= roll)?.name ?? "";
        return name != "";
    }

    List<SurpriseBoxItem> GetActiveItems() => items?.FindAll(item => item.IsActive()) ?? [];
}

public sealed class SurpriseBoxItem
{
    public string name = "";
    /// <summary>A weight: they need not add up to anything.</summary>
    public double pullProbability;
    /// <summary>An entry without a list is never drawn; an empty one asks for nothing.</summary>
    public List<Parameters>? prereqs;

    public bool IsActive() => prereqs != null && PrerequisiteHelper.CheckPrerequisites(prereqs);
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
    /// <summary>"common", "uncommon", "rare", "epic" or "legendary": only the colour goes by it.</summary>
    public string rarity = "";
    public List<RewardConfig> rewards = [];
}
