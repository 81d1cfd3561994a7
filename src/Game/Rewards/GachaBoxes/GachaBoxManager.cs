namespace Quillfen;

/// <summary>
/// Boxes that the player draws from: what there is, and what is left in each. How they are drawn from is in GachaBoxManager.Draws.cs, the draw for a
/// sponsor's film in GachaBoxManager.FreePull.cs.
/// </summary>
public sealed partial class GachaBoxManager : ManagerSingleton<GachaBoxManager>
{
    /// <summary>As many as the player can pay for.</summary>
    public const int PULL_MAX = -1;
    public const int FREE_PULL_AMOUNT = 1;

    /// <summary>Also who is very rich draws no more than this at once.</summary>
    public const int MOST_PULLS = 1000;

    /// <summary>Among which the player chooses how often to draw at once.</summary>
    public static readonly int[] pullAmounts = [1, 5, 10, PULL_MAX];

    public readonly Callbacks pullAmountUpdatedCallbacks = new();
    public readonly Callbacks gachaBoxPulledCallbacks = new();

    /// <summary>A box gave what it gives when it is empty.</summary>
    public readonly Callbacks OnCompletionItemPulled = new();

    /// <summary>Raised with the box, the rewards of an item that was drawn and how many of it were.</summary>
    public readonly Callbacks<string, List<RewardConfig>, int> GachaBoxItemAwarded = new();

    readonly Dictionary<string, GachaBoxConfig> gachaBoxConfigsByName = [];
    readonly Dictionary<string, int> totalPullsByName = [];
    readonly Dictionary<string, int> pullsLeftByName = [];
    int pullIndex;

    public GachaBoxesConfig? config { get; private set; }

    /// <summary>The chosen one of <see cref="pullAmounts"/>, for all boxes.</summary>
    public int pullAmount => pullAmounts[pullIndex];

    public bool IsEnabled() => config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    public GachaBoxConfig? GetGachaBoxConfig(string? gachaBoxName) => gachaBoxConfigsByName.GetValueOrDefault(gachaBoxName ?? "");

    public GachaBoxConfig? GetGachaBoxConfig(int index) => config?.gachaBoxes.ElementAtOrDefault(index);

    // ---- What the player has drawn ----

    public Dictionary<string, GachaBoxModel>? GetGachaBoxes() => UserManager.instance.GetUser(GameMode.None) is { } user ? user.gachaBoxes ??= [] : null;

    /// <summary>The box's record, made when there is none yet.</summary>
    public GachaBoxModel? GetGachaBox(string? gachaBoxName)
    {
        if (string.IsNullOrEmpty(gachaBoxName) || GetGachaBoxes() is not { } boxes)
            return null;
        return boxes.TryGetValue(gachaBoxName, out var box) ? box : boxes[gachaBoxName] = new();
    }

    public bool IsGachaBoxCompleted(string gachaBoxName) => GetGachaBox(gachaBoxName)?.completed == true;

    public int GetConsecutiveCommonPulls(string gachaBoxName) => GetGachaBox(gachaBoxName)?.consecutiveCommonPulls ?? 0;

    public int GetTotalPulls(string gachaBoxName) => totalPullsByName.GetValueOrDefault(gachaBoxName);

    public int GetPullsLeft(string gachaBoxName) => pullsLeftByName.GetValueOrDefault(gachaBoxName);

    public int GetPullsLeftForBoxItem(GachaBoxItemConfig? boxItemConfig, string gachaBoxName) => GetPullsLeft(boxItemConfig, GetGachaBox(gachaBoxName));

    public int GetPullsLeftForBoxItem(GachaBoxItemConfig? boxItemConfig, GachaBoxModel? gachaBox) => GetPullsLeft(boxItemConfig, gachaBox);

    /// <summary>How likely the next draw gives this item, from 0 to 1.</summary>
    public float GetPullChance(GachaBoxItemConfig boxItemConfig, string gachaBoxName) =>
        GetGachaBoxConfig(gachaBoxName) is { } box && GetGachaBox(gachaBoxName) is { } record
            ? new GachaBoxPool(box, record, 1).ChanceOf(boxItemConfig, IsPromised(box, record))
            : 0;

    /// <summary>Something better than common can still come out of the box.</summary>
    public bool HasBetterLeft(GachaBoxConfig gachaBox) => GetGachaBox(gachaBox.name) is { } record && new GachaBoxPool(gachaBox, record, 1).hasBetter;

    /// <summary>With this draw at the latest something better than common comes; 0 for a box that promises nothing, or has nothing like that left.</summary>
    public int GetPullsUntilPromise(string gachaBoxName) => GetGachaBoxConfig(gachaBoxName) is { forceNonCommonPull: > 0 and var most } box && HasBetterLeft(box)
        ? Math.Max(most - GetConsecutiveCommonPulls(gachaBoxName), 0) + 1
        : 0;

    public bool IsCompletionItem(GachaBoxItemConfig boxItemConfig, string gachaBoxName) =>
        GetGachaBoxConfig(gachaBoxName)?.completionItem is { } item && item.name == boxItemConfig.name;

    /// <summary>All of a box has been drawn. One without end never is empty.</summary>
    public bool IsEmpty(GachaBoxConfig gachaBox) => gachaBox.type == GachaBoxType.Common && GetPullsLeft(gachaBox.name) < 1;

    /// <summary>The player can draw from the box, or it still owes its last prize.</summary>
    public bool ShouldRedDot(GachaBoxConfig? gachaBox)
    {
        if (gachaBox == null || IsGachaBoxCompleted(gachaBox.name))
            return false;
        return CostHelper.CanCoverCosts(gachaBox.costs, 1) || CanTriggerFreePullAd(gachaBox) || (IsEmpty(gachaBox) && gachaBox.completionItem != null);
    }

    /// <summary>The record of the main box of the event that the player may enter now.</summary>
    public bool TryGetElegibleEventMainGachaBox(out GachaBoxModel? model)
    {
        model = null;
        if (UserManager.instance.GetUser(GameMode.UserEvent) is not { } user)
            return false;
        if (user.gachaBoxes == null)
        {
            Log.Warning("Unable to get elegible event main gacha box. Null gacha boxes");
            return false;
        }
        return UserEventManager.instance.GetCurrentTemplateName() is { Length: > 0 } template
            && user.gachaBoxes.TryGetValue(template.Split('_')[0] + "_gacha_box_1", out model);
    }

    public void IncrementPullAmount()
    {
        pullIndex = (pullIndex + 1) % pullAmounts.Length;
        pullAmountUpdatedCallbacks.Raise();
    }

    public void CompletionItemPulled() => OnCompletionItemPulled.Raise();

    // ---- Texts ----

    public string LocalizeGachaBoxName(string gachaBoxRawName) => LocalizeNamed("gachabox_name_", gachaBoxRawName);

    public string LocalizeGachaBoxPullDescription(string gachaBoxRawName) => LocalizeNamed("gachabox_pull_desc_event_reward_", gachaBoxRawName);

    // ---- Life ----

    public override Steps PreInitialize()
    {
        gachaBoxConfigsByName.Clear();
        totalPullsByName.Clear();
        pullsLeftByName.Clear();
        pullIndex = 0;
        config = LoadModeConfig("gacha_boxes", template => template.GetGachaBoxesConfig());
        foreach (var box in config?.gachaBoxes ?? [])
        {
            if (!gachaBoxConfigsByName.TryAdd(box.name, box))
                Log.Warning($"There are two gacha boxes named {box.name}; the first one counts.");
        }
        yield return Wait.Frame;
    }

    protected override void SetUp()
    {
        ComputeAllTotalPulls();
        ComputeAllPullsLeft();
    }

    public void ComputeAllTotalPulls()
    {
        foreach (var box in gachaBoxConfigsByName.Values)
            totalPullsByName[box.name] = box.boxItems.Sum(item => item.GetCopies());
    }

    /// <summary>Makes the records of all boxes, so that whoever only reads changes nothing.</summary>
    public void ComputeAllPullsLeft()
    {
        foreach (var box in gachaBoxConfigsByName.Values)
            ComputePullsLeft(box, GetGachaBox(box.name));
    }

    public void ComputePullsLeft(GachaBoxConfig? gachaBoxConfig, GachaBoxModel? gachaBox)
    {
        if (gachaBoxConfig != null && gachaBox != null)
            pullsLeftByName[gachaBoxConfig.name] = gachaBoxConfig.boxItems.Sum(item => GetPullsLeft(item, gachaBox));
    }

    internal static int GetPullsLeft(GachaBoxItemConfig? item, GachaBoxModel? gachaBox) =>
        item == null || gachaBox == null ? 0 : Math.Max(item.GetCopies() - (gachaBox.pulledItems?.GetValueOrDefault(item.name) ?? 0), 0);

    static string LocalizeNamed(string prefix, string gachaBoxRawName)
    {
        if (!string.IsNullOrEmpty(gachaBoxRawName))
            return LocalizationManager.instance.GetText(prefix + gachaBoxRawName);
        Log.Warning("gachaBoxName == null or empty");
        return "";
    }
}
