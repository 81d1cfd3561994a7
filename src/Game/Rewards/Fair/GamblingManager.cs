namespace Quillfen;

/// <summary>
/// The raffle: recipes whose reward is left to chance. An event brings its own; in the campaign they stand among the recipes of the workshop. It opens with
/// the first visit to an event.
/// </summary>
public sealed partial class GamblingManager : ManagerSingleton<GamblingManager>
{
    /// <summary>As many as the player can pay for.</summary>
    public const int CRAFT_MAX = -1;

    /// <summary>For how many rolls at once the prices can be shown.</summary>
    public static readonly int[] craftAmounts = [1, 5, 20, 50, CRAFT_MAX];

    public readonly Callbacks craftAmountUpdatedCallbacks = new();
    public readonly Callbacks recipeCraftedCallbacks = new();

    int craftIndex;

    public CraftingConfig? config { get; private set; }

    /// <summary>In the order of the config.</summary>
    public Dictionary<string, CraftingRecipeConfig> craftingRecipeConfigsByName { get; } = [];

    public int craftAmount => craftAmounts[craftIndex];

    public bool IsEnabled() => config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    /// <summary>A workshop alone is no raffle.</summary>
    public bool HasGames() => craftingRecipeConfigsByName.Values.Any(recipe => recipe.rewards.FirstOrDefault() is { type: RewardType.ResourceGambling });

    public void IncrementCraftAmount()
    {
        craftIndex = (craftIndex + 1) % craftAmounts.Length;
        craftAmountUpdatedCallbacks.Raise();
    }

    /// <summary>Pays for so many rolls and makes them. Answers whether it did.</summary>
    public bool CraftRecipe(CraftingRecipeConfig? recipeConfig, int count)
    {
        if (WhyNotCraft(recipeConfig, count) is { } trouble)
        {
            Log.Warning($"{nameof(GamblingManager)}: {trouble}");
            return false;
        }
        var report = CreateReport(recipeConfig!);
        CostHelper.DeductCosts(recipeConfig!.costs, count);
        RewardHelper.ApplyRewards(recipeConfig.rewards, count, 0, true, null);
        SessionManager.instance.SaveUser();
        if (report != null)
            AnalyticsHelper.TrackEvent(report);
        recipeCraftedCallbacks.Raise();
        return true;
    }

    public override Steps PreInitialize()
    {
        craftingRecipeConfigsByName.Clear();
        craftIndex = 0;
        config = LoadModeConfig("crafting", template => template.GetGamblingConfig(), optionalInCampaign: true);
        foreach (var recipe in config?.recipes ?? [])
            craftingRecipeConfigsByName.TryAdd(recipe.name, recipe);
        yield return Wait.Frame;
    }

    static string? WhyNotCraft(CraftingRecipeConfig? recipe, int count)
    {
        if (recipe == null)
            return "Unable to craft recipe, recipe is null.";
        if (!recipe.IsActive())
            return "Unable to craft recipe, recipe is not active.";
        if (count < 1)
            return "Unable to craft recipe, count is <= 0.";
        return CostHelper.CanCoverCosts(recipe.costs, count) ? null : "Unable to cover recipe costs.";
    }

    /// <summary>For analytics. To be made before anything is paid.</summary>
    static EconomyAnalyticsEvent? CreateReport(CraftingRecipeConfig recipe)
    {
        if (GameManager.instance.gameMode == GameMode.Default)
            return new() { type = "Crafting", summary = recipe.name, context = "" };
        var events = UserEventManager.instance;
        return events.HasActivatedEvent() ? new() { type = "EventCrafting", summary = recipe.name, context = events.GetActivatedScheduleName() ?? "" } : null;
    }
}
