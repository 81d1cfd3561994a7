namespace Quillfen;

/// <summary>Makes things of other things, by the recipes of the mode that is played. The workshop is one such manager, the raffle of a fair another.</summary>
public abstract class RecipeManager<T> : ManagerSingleton<T>, IRecipeBook where T : RecipeManager<T>, new()
{
    /// <summary>As many as the player can pay for.</summary>
    public const int CRAFT_MAX = -1;

    /// <summary>How many can be made at once.</summary>
    public static readonly int[] craftAmounts = [1, 5, 20, 50, CRAFT_MAX];

    public Callbacks craftAmountUpdatedCallbacks { get; } = new();

    public Callbacks recipeCraftedCallbacks { get; } = new();

    public CraftingConfig? config { get; private set; }

    public Dictionary<string, CraftingRecipeConfig> craftingRecipeConfigsByName { get; } = [];

    public int craftIndex { get; private set; }

    public int craftAmount => craftAmounts[craftIndex];

    public bool IsEnabled() => config != null && PrerequisiteHelper.CheckPrerequisites(config.prereqs);

    /// <summary>The next amount; after the last one comes the first.</summary>
    public void IncrementCraftAmount()
    {
        craftIndex = (craftIndex + 1) % craftAmounts.Length;
        craftAmountUpdatedCallbacks.Raise();
    }

    /// <summary>Makes so many and pays for them, and answers whether it did. For what can't be given nothing is taken.</summary>
    public bool CraftRecipe(CraftingRecipeConfig? recipeConfig, int count)
    {
        if (WhyNotCraft(recipeConfig, count) is { } trouble)
        {
            Log.Warning($"{typeof(T).Name}: {trouble}");
            return false;
        }
        var (recipe, report, isCrafted) = (recipeConfig!, CreateReport(recipeConfig!), false);
        using (var craft = Transaction.TryBeginPurchase(nameof(CraftRecipe)))
            craft?.Commit(() => isCrafted = RewardHelper.GiveAtOnce(recipe.rewards, count) && CostHelper.DeductCosts(recipe.costs, count));
        if (!isCrafted)
            return false;
        if (report != null)
            AnalyticsHelper.TrackEvent(report);
        recipeCraftedCallbacks.Raise();
        return true;
    }

    public override Steps PreInitialize()
    {
        craftingRecipeConfigsByName.Clear();
        craftIndex = 0;
        config = LoadConfig();
        foreach (var recipe in config?.recipes ?? [])
        {
            if (!craftingRecipeConfigsByName.TryAdd(recipe.name, recipe))
                Log.Warning($"{typeof(T).Name}: there are two recipes called {recipe.name}.");
        }
        yield return Wait.Frame;
    }

    /// <summary>The recipes of the mode that is played, or null.</summary>
    protected abstract CraftingConfig? LoadConfig();

    static string? WhyNotCraft(CraftingRecipeConfig? recipe, int count)
    {
        if (recipe == null)
            return "Unable to craft recipe, recipe is null.";
        if (!recipe.IsActive())
            return "Unable to craft recipe, recipe is not active.";
        if (count < 1)
            return "Unable to craft recipe, count is <= 0.";
        if (!CostHelper.CanCoverCosts(recipe.costs, count))
            return "Unable to cover recipe costs.";
        return count > recipe.GetLimit() ? "Unable to craft recipe, there is no room for what it gives." : null;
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
