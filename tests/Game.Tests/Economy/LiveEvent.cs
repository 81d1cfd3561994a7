using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>The way into an event and back, with the content that its template names.</summary>
static class LiveEvent
{
    public static void Enter(HeadlessGame game, UserEventTemplateConfig template)
    {
        UserEventManager.instance.openSchedules.Add(template.name);
        UserEventManager.instance.activatedTemplate = template;
        Switch(game, GameManager.instance.SwitchModeToUserEvent(template.name), GameMode.UserEvent);
    }

    /// <summary>An event with the content of the fair, and everything else as in the campaign, but for what the test changes.</summary>
    public static void EnterFair(HeadlessGame game, Action<UserEventTemplateConfig>? change = null)
    {
        foreach (var name in new[] { "investments", "shop", "shopscalableboxes", "upgrades", "endorsements", "candidates", "trophies", "ads" })
            game.Configs.TryAdd(name, AssetFiles.ReadText($"data/config/{name}.json"));
        var fair = new UserEventTemplateConfig
        {
            name = "fair", resources = "fair_resources", investments = "investments", shop = "shop", scalableBoxes = "shopscalableboxes", items = "fair_items",
            upgrades = "upgrades", endorsements = "endorsements", candidates = "candidates", trophies = "trophies",
            gachaBoxes = "fair_gacha_boxes", enchantment = "fair_enchantment", gambling = "fair_gambling", ads = "ads",
        };
        change?.Invoke(fair);
        Enter(game, fair);
    }

    public static void Leave(HeadlessGame game) => Switch(game, GameManager.instance.SwitchModeToDefault(), GameMode.Default);

    static void Switch(HeadlessGame game, IEnumerator<Wait> steps, GameMode mode)
    {
        GameManager.instance.StartStep(steps);
        for (var frame = 0; frame < 500 && (GameManager.instance.restarting || GameManager.instance.gameMode != mode); frame++)
            game.RunFrame(0.01);
    }
}
