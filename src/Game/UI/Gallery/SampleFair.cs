namespace Quillfen;

/// <summary>What opens only with an event is shown in the gallery as if one were on. Only those managers change the mode that its screens need.</summary>
public static class SampleFair
{
    static readonly UserEventTemplateConfig s_fair = new()
    {
        name = "fair", resources = "fair_resources", items = "fair_items", gachaBoxes = "fair_gacha_boxes", enchantment = "fair_enchantment", gambling = "fair_gambling",
        crafting = "fair_crafting",
    };

    static readonly Dictionary<string, BigInteger> s_tickets = new()
    {
        [ResourceType.EVENT] = 900,
        [ResourceType.EVENT_UNCOMMON] = 40,
        [ResourceType.EVENT_RARE] = 6,
    };

    /// <summary>What the visitor has won there before.</summary>
    static readonly Dictionary<string, int> s_costumes = new() { ["magician"] = 1, ["pie_judge"] = 3, ["red_rosette"] = 1, ["lemonade"] = 6, ["birthday"] = 4 };

    /// <summary>Opens something of the fair.</summary>
    public static void Visit(Action open) => Go(GameMode.UserEvent, open);

    /// <summary>Opens something that knows nothing of fairs; at once, unless one is on.</summary>
    public static void Leave(Action? open = null) => Go(GameMode.Default, open);

    static void Go(GameMode mode, Action? open)
    {
        if (GameManager.instance.gameMode == mode)
            open?.Invoke();
        else
            GameManager.instance.StartStep(Enter(mode, open));
    }

    static Steps Enter(GameMode mode, Action? open)
    {
        Manager[] managers =
        [
            ResourceManager.instance, GachaBoxManager.instance, EnchantmentManager.instance, SurpriseBoxesManager.instance, ItemManager.instance, GamblingManager.instance,
            CraftingManager.instance,
        ];
        foreach (var manager in managers.Reverse())
            manager.LeaveMode();
        GameManager.instance.gameMode = mode;
        TrophyManager.instance.Enabled = mode == GameMode.Default; // It would give the campaign's trophies to the visitor of the fair.
        if (mode == GameMode.UserEvent)
            UserEventManager.instance.Activate(new() { name = s_fair.name, templateName = s_fair.name }, s_fair);
        else
            UserEventManager.instance.DeactivateEvent();
        if (mode == GameMode.UserEvent && UserManager.instance.GetUser(mode) is { gachaBoxes: null or { Count: 0 } } visitor)
        {
            (visitor.resources, visitor.items) = (new(s_tickets), new(s_costumes));
            visitor.gachaBoxes = new() { ["fair_gacha_box_1"] = new() { pulledItems = new(s_costumes) } };
        }
        foreach (var manager in managers)
            yield return manager.StartStep(manager.PreSwitchMode());
        foreach (var manager in managers)
            yield return manager.StartStep(manager.SwitchMode());
        open?.Invoke();
    }
}
