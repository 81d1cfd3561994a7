using System.Globalization;

namespace Quillfen;

/// <summary>Boxes of which a draw gives one surprise. It draws and shows; what was drawn is given by whoever asked for the draw.</summary>
public sealed partial class SurpriseBoxesManager : ManagerSingleton<SurpriseBoxesManager>
{
    const string NOT_ACTIVE = "Surprise Boxes System is not active";

    static readonly Dictionary<string, SKColor> s_rarityColors = new()
    {
        ["common"] = new(193, 193, 193),
        ["uncommon"] = new(14, 194, 36),
        ["rare"] = new(16, 118, 239),
        ["epic"] = new(195, 62, 130),
        ["legendary"] = new(251, 177, 60),
    };

    public static class Events
    {
        /// <summary>Surprises have been won: raised with them and with what is to be called when the player has seen them.</summary>
        public static readonly Callbacks<List<SurpriseItem>, Action> OnSurpriseItemsGrantComplete = new();

        public static void SurpriseItemsGrantComplete(List<SurpriseItem> grantedItems, Action onContinueButtonCallback) =>
            OnSurpriseItemsGrantComplete.Raise(grantedItems, onContinueButtonCallback);
    }

    public SurpriseBoxesConfig? surpriseBoxesConfig { get; private set; }
    public SurpriseItemsConfig? surpriseItemsConfig { get; private set; }

    public bool TryGetSurpriseBoxByName(string? boxName, out SurpriseBox? box)
    {
        box = IsReady() ? surpriseBoxesConfig?.surpriseBoxes?.Find(box => box.name == boxName) : null;
        return box != null;
    }

    public bool TryGetSurpriseItemByName(string? itemName, out SurpriseItem? item)
    {
        item = null;
        if (!IsReady())
            return false;
        if (string.IsNullOrEmpty(itemName))
            Log.Error("Item name is null or empty");
        else if (surpriseItemsConfig?.surpriseItems is not { Count: > 0 } items)
            Log.Error("Null or empty surprise items config");
        else
            item = items.Find(item => item.name == itemName);
        return item != null;
    }

    /// <summary>One draw.</summary>
    public bool TryToPull(string? surpriseBoxName, out SurpriseItem? resultItem)
    {
        resultItem = null;
        return IsReady() && !string.IsNullOrEmpty(surpriseBoxName)
            && TryGetSurpriseBoxByName(surpriseBoxName, out var box)
            && box!.TryGetRandomSurpriseItemName(out var itemName)
            && TryGetSurpriseItemByName(itemName, out resultItem);
    }

    /// <summary>Shows what was drawn, and calls back once: when the player closes it, when it goes without that, or at once where it can't be shown.</summary>
    public void RevealGrantedSurpriseItems(List<SurpriseItem>? grantedItems, Action onDialogCloseCallback)
    {
        if (!IsReady() || grantedItems == null)
            return;
        var dialog = DialogManager.instance.StackDialog<SurpriseBoxesRevealDialog>();
        if (dialog == null)
        {
            onDialogCloseCallback();
            return;
        }
        dialog.OnClose.Add(onDialogCloseCallback);
        dialog.Populate(grantedItems);
    }

    /// <summary>Nothing to be seen for a rarity that there isn't.</summary>
    public SKColor GetRarityColor(string rarity)
    {
        if (s_rarityColors.TryGetValue(rarity ?? "", out var color))
            return color;
        Log.Error("Unhandled rarity");
        return SKColors.Transparent;
    }

    /// <summary>Writes to the log what a thousand draws give.</summary>
    public void TestPullProbability(string boxName)
    {
        Log.Info($"Testing {boxName} pull probability\n");
        var amounts = new Dictionary<string, int>();
        for (var pull = 0; pull < 1000; pull++)
        {
            if (TryToPull(boxName, out var item))
                amounts[item!.name] = amounts.GetValueOrDefault(item.name) + 1;
        }
        foreach (var (name, amount) in amounts)
            Log.Info(name + " item amount is " + amount.ToString(CultureInfo.InvariantCulture));
    }

    public void MainTest()
    {
        TestPullProbability("free_daily_box");
        Log.Info("");
        TestPullProbability("investment_speed_boost_box");
    }

    // ---- Life: the boxes are the same in all modes ----

    protected override void SetUp()
    {
        surpriseBoxesConfig = ConfigManager.instance.GetConfig<SurpriseBoxesConfig>("config", "surprise_boxes");
        surpriseItemsConfig = ConfigManager.instance.GetConfig<SurpriseItemsConfig>("config", "surprise_items");
        Events.OnSurpriseItemsGrantComplete.Add(RevealGrantedSurpriseItems);
    }

    protected override void TearDown() => ResetContent();

    /// <summary>Nothing is drawn until the next start.</summary>
    public void ResetContent()
    {
        initialized = false;
        Events.OnSurpriseItemsGrantComplete.Remove(RevealGrantedSurpriseItems);
    }

    /// <summary>Surprises don't depend on how often the player has begun anew.</summary>
    public void OnRetireOrAscensionCallback()
    {
    }

    bool IsReady()
    {
        if (!initialized)
            Log.Error(NOT_ACTIVE);
        return initialized;
    }
}
