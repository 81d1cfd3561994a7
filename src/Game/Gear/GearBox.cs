namespace Quillfen;

/// <summary>Gives pieces by chance.</summary>
public sealed class GearBox
{
    public string name = "";
    /// <summary>The weight of each piece in the draw.</summary>
    public Dictionary<string, int> items = [];
    public GearRarity rarity;
    /// <summary>Each piece as often as it weighs. Made from the weights.</summary>
    public List<string> completeItemList = [];
    public int itemsAmount;

    public void InitializeBox()
    {
        completeItemList = [.. (items ?? []).SelectMany(item => Enumerable.Repeat(item.Key, Math.Clamp(item.Value, 0, Chance.MOST_COPIES)))];
        itemsAmount = completeItemList.Count;
    }

    public bool TryGetRandomItemName(out string itemName)
    {
        itemName = "";
        if (itemsAmount == 0)
            Log.Warning("GearBox items its empty");
        else if (string.IsNullOrEmpty(itemName = completeItemList[(int)Chance.Next(0, itemsAmount)]))
            Log.Warning("Null gear box item");
        return itemName != "";
    }

    /// <summary>How likely a piece of each rarity is, from the most likely one on.</summary>
    public IEnumerable<(GearRarity rarity, double share)> GetOdds() => completeItemList
        .GroupBy(item => GearSystemManager.instance.TryGetGearComponentRarity(item, out var rarity) ? rarity : GearRarity.none)
        .Select(items => (items.Key, (double)items.Count() / itemsAmount))
        .OrderByDescending(odds => odds.Item2);
}
