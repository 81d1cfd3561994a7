/*
 * Starts a headless game on a small set of resources, items and grants, and lets tests state and
 * read holdings as short texts. Hold and Held share one notation and one parser, so what a test
 * expects can be written just like what it sets up. The configs must be in place before the start,
 * and EnterEvent moves the running game into an event with its own resources and items.
 */
using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>A running game with a handful of resources and items, so that every price and prize can be worked out by hand.</summary>
public sealed class SmallStore : IDisposable
{
    /// <summary>
    /// The limits cover different cases: 5 for medal, 3 for mug and none for crumb. The two harvest
    /// configs only count once EnterEvent names them; there the mug's limit is 99, which shows
    /// whose items are in use.
    /// </summary>
    static readonly Dictionary<string, string> s_configs = new()
    {
        ["resources"] = """
            {
              "resources": [
                { "type": "Points" }, { "type": "Prestige" }, { "type": "Event" }, { "type": "Premium", "gameMode": "Default" },
                { "type": "Water", "generator": { "bonus": 3, "interval": 10 } },
                { "type": "Oil", "generator": { "bonus": 2000000000, "interval": 1 } },
                { "type": "Dust", "generator": { "bonus": 1, "interval": 0 } },
                { "type": "Snow", "generator": { "bonus": 1, "interval": 1 }, "prereqs": [{ "type": "disabled", "bool": true }] }
              ]
            }
            """,
        ["items"] = """
            {
              "items": [
                { "name": "mug", "limit": 3, "type": "Simple" },
                { "name": "crumb" },
                { "name": "medal", "limit": 5 },
                { "name": "spoon", "applicationLimit": 4, "effects": [{ "effectType": "TapPercentageBonusEffect", "effectOptions": { "percent": 1 } }] },
                { "name": "whistle", "limit": 9, "forceApplyOnly": true, "effects": [{ "effectType": "TapPercentageBonusEffect", "effectOptions": { "percent": 1 } }] },
                { "name": "fair", "type": "EventBadge", "effects": [{ "effectType": "TapPercentageBonusEffect", "effectOptions": { "percent": 1 } }] },
                { "name": "rodeo", "type": "EventBadge" },
                { "name": "AllEventBadge", "effects": [{ "effectType": "TapPercentageBonusEffect", "effectOptions": { "percent": 1 } }] }
              ]
            }
            """,
        ["grants"] = """
            {
              "prereqs": [{ "type": "flag", "string": "noGrants", "bool": false }],
              "grants": [
                { "name": "empty", "rewards": [] },
                { "name": "muffins", "prereqs": [{ "type": "timer", "string": "muffins", "int": 0, "bool": false }, { "type": "flag", "string": "hungry", "bool": true }],
                  "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "5" } },
                    { "type": "Item", "parameters": { "name": "crumb", "count": 3 } }] },
                { "name": "tea", "prereqs": [{ "type": "timer", "string": "tea", "int": 0, "bool": false }, { "type": "flag", "string": "hungry", "bool": true }],
                  "rewards": [{ "type": "Item", "parameters": { "name": "mug" } }] }
              ]
            }
            """,
        ["harvest_resources"] = """{ "resources": [{ "type": "Points", "generator": { "bonus": 1, "interval": 5 } }, { "type": "EventCorn" }] }""",
        ["harvest_items"] = """{ "items": [{ "name": "mug", "limit": 99 }, { "name": "corncob", "gameMode": "None" }] }""",
    };

    public SmallStore()
    {
        foreach (var (name, text) in s_configs)
            game.Configs[name] = text;
        // No events come from content. EnterEvent hands over its template itself and needs no
        // entry here.
        game.Configs["user_events"] = null;
        game.Start();
    }

    public HeadlessGame game { get; } = new();

    /// <summary>
    /// Looked up anew at each use, so it follows the user that UserManager holds at that moment.
    /// </summary>
    public UserModel user => UserManager.instance.GetUser(GameMode.None)!;

    /// <summary>"Premium 250, mug 2": what the player has of resources and items, and nothing else of either.</summary>
    public void Hold(string goods)
    {
        // Both are emptied first, so Hold("") leaves the player with nothing and no test depends
        // on what another held.
        user.resources = [];
        user.items = [];
        foreach (var (name, amount) in Parse(goods))
        {
            // The resource config decides where a name belongs; a name it doesn't know is taken
            // for an item, even a misspelt one. Resource amounts may be as large as BigInteger can
            // read, but item counts go through int.Parse, which throws on anything that isn't an
            // int.
            if (ResourceManager.instance.GetResourceItemConfig(name) != null)
                user.resources[name] = new BigInteger(amount);
            else
                ItemManager.instance.SetItemCount(name, int.Parse(amount));
        }
    }

    /// <summary>The same of the things named.</summary>
    public string Held(string goods) => string.Join(", ", Parse(goods).Select(thing => thing.Name + " "
        + (ResourceManager.instance.GetResourceItemConfig(thing.Name) != null
            ? ResourceManager.instance.GetResourceAmount(thing.Name)
            : ItemManager.instance.GetItemCount(thing.Name))));

    /// <summary>Plays a live event with resources and items of its own.</summary>
    public void EnterEvent() => LiveEvent.Enter(game, new() { name = "harvest", resources = "harvest_resources", items = "harvest_items" });

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Takes the first and the last word of each part, so "mug 2" gives mug and 2. A bare "mug"
    /// gives mug twice, which suits Held, as it ignores the amount, but makes int.Parse throw in
    /// Hold. Parts must be separated by a comma and one space.
    /// </summary>
    static IEnumerable<(string Name, string Amount)> Parse(string goods) =>
        goods.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(thing => thing.Split(' ')).Select(words => (words[0], words[^1]));
}
