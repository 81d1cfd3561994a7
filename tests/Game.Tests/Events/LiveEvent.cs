using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>The way into an event and back, with the content that its template names.</summary>
static class LiveEvent
{
    /// <summary>Opens a run of an event, which is called as the event is, to a player who has come far enough.</summary>
    public static void Open(UserEventTemplateConfig template)
    {
        var (events, users) = (UserEventManager.instance, UserManager.instance);
        events.templateConfigsByName[template.name] = template;
        events.scheduleConfigsByName[template.name] = new() { name = template.name, templateName = template.name };
        users.SetFlag("ftue_basic", true, GameMode.Default);
        if (!TutorialManager.instance.IsFTUEFinished())
            users.ModifySavedStat("investment_count_all", 1, GameMode.Default);
        if (users.config != null)
            users.config.advancedFeaturesUnlockLevel = 0;
    }

    public static void Open(string name) => Open(new UserEventTemplateConfig { name = name });

    public static void Enter(HeadlessGame game, UserEventTemplateConfig template)
    {
        Open(template);
        Switch(game, GameManager.instance.SwitchModeToUserEvent(template.name), GameMode.UserEvent);
    }

    /// <summary>An event with the content of the fair, which is only held here, and everything else as in the campaign, but for what the test changes.</summary>
    public static void EnterFair(HeadlessGame game, Action<UserEventTemplateConfig>? change = null)
    {
        foreach (var name in new[] { "investments", "shop", "shopscalableboxes", "upgrades", "endorsements", "candidates", "trophies", "ads" })
            game.Configs.TryAdd(name, AssetFiles.ReadText($"data/config/{name}.json"));
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Events", "Fair")))
            game.Configs.TryAdd(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file));
        var fair = new UserEventTemplateConfig
        {
            name = "fair", resources = "fair_resources", investments = "investments", shop = "shop", scalableBoxes = "shopscalableboxes", items = "fair_items",
            upgrades = "upgrades", endorsements = "endorsements", candidates = "candidates", trophies = "trophies",
            gachaBoxes = "fair_gacha_boxes", enchantment = "fair_enchantment", gambling = "fair_gambling", crafting = "fair_crafting", ads = "ads",
        };
        change?.Invoke(fair);
        Enter(game, fair);
    }

    public static void Leave(HeadlessGame game) => Switch(game, GameManager.instance.SwitchModeToDefault(), GameMode.Default);

    public static void Switch(HeadlessGame game, IEnumerator<Wait> steps, GameMode mode)
    {
        GameManager.instance.StartStep(steps);
        for (var frame = 0; frame < 500 && (GameManager.instance.restarting || GameManager.instance.gameMode != mode); frame++)
            game.RunFrame(0.01);
    }
}
