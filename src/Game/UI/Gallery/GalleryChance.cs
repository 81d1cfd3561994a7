namespace Quillfen;

/// <summary>The page of boxes, gifts and the fair. What opens only with an event is shown here as if one were on.</summary>
public sealed class GalleryChance : Component
{
    const string FAIR = "fair";

    static readonly Dictionary<string, BigInteger> s_tickets = new()
    {
        [ResourceType.EVENT] = 900,
        [ResourceType.EVENT_UNCOMMON] = 40,
        [ResourceType.EVENT_RARE] = 6,
    };

    /// <summary>What the visitor has won there before.</summary>
    static readonly Dictionary<string, int> s_costumes = new() { ["magician"] = 1, ["pie_judge"] = 3, ["red_rosette"] = 1, ["lemonade"] = 6, ["birthday"] = 4 };

    public void OnBoxClick() => Visit(GameMode.Default, () => Open<GachaBoxDialog>(dialog => dialog.Populate(GachaBoxManager.instance.GetGachaBoxConfig(0))));

    public void OnDrawClick() =>
        Visit(GameMode.Default, () => GachaBoxManager.instance.PullGachaBox(GachaBoxManager.instance.GetGachaBoxConfig("politicians"), 8, isFree: true, nonCommonPull: false));

    public void OnGiftClick() => Visit(GameMode.Default, () => Open<FreePullDialog>(dialog => dialog.Populate(new ShopItemConfig
    {
        name = "gallery_gift",
        type = ShopGridItemType.CooleableShopGridItem,
        purchaseType = ShopItemPurchaseType.Free,
        cooldownDuration = 60,
        rewards = [new() { type = RewardType.SurpriseBoxPull, parameters = new() { ["boxName"] = "free_daily_box", ["pullAmount"] = 1 } }],
    }, Object.GetOrCreateComponent<CooleableShopGridItem>(), forceClose: true)));

    public void OnRaffleClick() => Visit(GameMode.UserEvent, () => Open<GamblingDialog>(dialog => dialog.Populate()));

    public void OnTrunkClick() => Visit(GameMode.UserEvent, () => Open<GachaBoxDialog>(dialog => dialog.Populate(GachaBoxManager.instance.GetGachaBoxConfig(0))));

    public void OnWardrobeClick() => Visit(GameMode.UserEvent, () => GachaBoxInfoDialog.Open(GachaBoxManager.instance.GetGachaBoxConfig(0)!.name, null));

    /// <summary>The other pages know nothing of fairs.</summary>
    protected override void OnDisable()
    {
        if (GameManager.instance.gameMode != GameMode.Default)
            GameManager.instance.StartStep(Enter(GameMode.Default));
    }

    void Visit(GameMode mode, Action open) => StartStep(EnterAndOpen(mode, open));

    Steps EnterAndOpen(GameMode mode, Action open)
    {
        yield return StartStep(Enter(mode));
        open();
    }

    /// <summary>Lets those managers change the mode that these screens need.</summary>
    static Steps Enter(GameMode mode)
    {
        var (game, events) = (GameManager.instance, UserEventManager.instance);
        game.config ??= ConfigManager.instance.GetConfig<GameConfig>("config", "game");
        game.gameMode = mode;
        if (mode == GameMode.UserEvent)
        {
            if (!events.CanActivateEvent(FAIR))
                events.openSchedules.Add(FAIR);
            events.ActivateEvent(FAIR);
            events.activatedTemplate = new()
            {
                name = FAIR, resources = "fair_resources", items = "fair_items", gachaBoxes = "fair_gacha_boxes", enchantment = "fair_enchantment", gambling = "fair_gambling",
            };
        }
        else
        {
            events.DeactivateEvent();
        }
        if (mode == GameMode.UserEvent && UserManager.instance.GetUser(mode) is { gachaBoxes: null or { Count: 0 } } visitor)
        {
            (visitor.resources, visitor.items) = (new(s_tickets), new(s_costumes));
            visitor.gachaBoxes = new() { ["fair_gacha_box_1"] = new() { pulledItems = new(s_costumes) } };
        }
        Manager[] managers = [ResourceManager.instance, GachaBoxManager.instance, EnchantmentManager.instance, SurpriseBoxesManager.instance, ItemManager.instance, GamblingManager.instance];
        foreach (var manager in managers)
            yield return manager.StartStep(manager.PreSwitchMode());
        foreach (var manager in managers)
            yield return manager.StartStep(manager.SwitchMode());
    }

    static void Open<T>(Action<T> populate) where T : BaseDialog
    {
        var dialog = DialogManager.instance.StackDialog<T>();
        if (dialog != null)
            populate(dialog);
    }
}
