namespace Quillfen;

/// <summary>Boxes to draw from. There are none yet.</summary>
public sealed partial class GachaBoxManager : ManagerSingleton<GachaBoxManager>
{
    public GachaBoxConfig? GetGachaBoxConfig(int index) => null;

    public GachaBoxConfig? GetGachaBoxConfig(string gachaBoxName) => null;

    public bool TryGetElegibleEventMainGachaBox(out GachaBoxModel? model)
    {
        model = null;
        return false;
    }

    /// <summary>Answers whether anything was drawn.</summary>
    public bool PullGachaBox(GachaBoxConfig? boxConfig, int requestedPulls, bool isFree, bool nonCommonPull)
    {
        Log.Warning("There is no gacha box to pull.");
        return false;
    }

    /// <summary>Draws up to so many items of a rarity and pays them. What the box didn't have comes back as the amount not pulled.</summary>
    public bool TryPullItemByRarity(string gachaBoxName, int amount, GachaBoxItemRarity rarity, out int amountOfItemsNotPulled,
        ref Dictionary<string, int> itemsPulledReference, ref bool completed)
    {
        amountOfItemsNotPulled = amount;
        return false;
    }

    public string LocalizeGachaBoxPullDescription(string gachaBoxRawName)
    {
        if (!string.IsNullOrEmpty(gachaBoxRawName))
            return LocalizationManager.instance.GetText("gachabox_pull_desc_event_reward_" + gachaBoxRawName);
        Log.Warning("gachaBoxName == null or empty");
        return "";
    }
}
