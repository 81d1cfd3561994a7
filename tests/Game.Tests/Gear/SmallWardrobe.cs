/*
 * Runs a headless game with a handful of invented clothes, so that tests can work out every effect
 * and count by hand. The constructor writes its own configs, then the caller's, and starts the
 * game. Own and PutOn change the game through GearSystemManager, and Owned and Effects turn its
 * state into short texts to compare. These helpers are static and reach the current managers, so a
 * game must have been started first.
 */
using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>A running game on a Monday at noon, with two small sets of clothes that share a badge, and a third one. Every piece makes taps worth more.</summary>
sealed class SmallWardrobe : IDisposable
{
    /// <summary>
    /// Some entries are edge cases: nobody has no pieces, cook's equipReward and the piece hole are
    /// defined nowhere, crown weighs 0 in trunk, and empty has no items. With $$ only double braces
    /// are filled in, so the JSON keeps its single ones.
    /// </summary>
    static readonly Dictionary<string, string> s_configs = new()
    {
        ["gearsystem"] = """
            {
              "gearSets": [
                { "name": "tramp", "rarity": "common", "items": ["bowler", "shoes"], "completionBadge": "medal", "equipReward": "charm" },
                { "name": "nobody", "rarity": "common", "items": [] },
                { "name": "king", "rarity": "rare", "items": ["crown", "robe"], "completionBadge": "medal", "equipReward": "awe" },
                { "name": "cook", "rarity": "common", "items": ["toque", "apron", "ladle"], "completionBadge": "star", "equipReward": "missing" }
              ]
            }
            """,
        ["gearcontent"] = $$"""
            {
              "gearComponents": [
                {{Piece("bowler", "head")}}, {{Piece("shoes", "legs")}}, {{Piece("crown", "head", "rare")}}, {{Piece("robe", "body", "rare")}},
                {{Piece("toque", "head")}}, {{Piece("apron", "body")}}, {{Piece("ladle", "hand")}},
                { "name": "medal", "type": "badge", {{Effect}} }, { "name": "star", "type": "badge", {{Effect}} },
                { "name": "charm", "type": "bonus", {{Effect}} }, { "name": "awe", "type": "bonus", {{Effect}} }
              ],
              "gearBoxes": [{ "name": "trunk", "items": { "bowler": 3, "shoes": 1, "crown": 0 } }, { "name": "empty" }, { "name": "moths", "items": { "hole": 1 } }]
            }
            """,
    };

    /// <summary>
    /// A bare property without braces around it, to be set into a component's object.
    /// </summary>
    const string Effect = """ "effects": [{ "effectType": "TapPercentageBonusEffect", "effectOptions": { "percent": 10 } }] """;

    /// <summary>With further configs beside those above.</summary>
    public SmallWardrobe(params (string name, string text)[] more)
    {
        foreach (var (name, text) in s_configs)
            game.Configs[name] = text;
        // Comes second, so a config of the same name replaces the one above.
        foreach (var (name, text) in more)
            game.Configs[name] = text;
        game.Start();
    }

    public HeadlessGame game { get; } = new();

    public static GearSystemManager gear => GearSystemManager.instance;

    /// <summary>
    /// Not sorted: the model's own order shows, as in "shoes1 crown2 ladle3".
    /// </summary>
    public static string Owned => string.Join(' ', gear.Model!.items!.Select(item => $"{item.Key}{item.Value}"));

    /// <summary>Every effect of clothes that is applied, with its count.</summary>
    public static string Effects => string.Join(' ', EffectManager.instance.appliedEffects
        .Where(effect => effect.id.StartsWith("Gear", StringComparison.Ordinal)).Select(effect => $"{effect.id.Split('-')[1]}{effect.count}").Order(StringComparer.Ordinal));

    /// <summary>
    /// A repeated name grants another copy; an unknown one makes First throw.
    /// </summary>
    public static void Own(params string[] names) => gear.GrantGearItems([.. names.Select(name => gear.Items!.First(item => item.name == name))], "test");

    /// <summary>
    /// The order matters: a later piece replaces an earlier one in the same place, as crown does
    /// with bowler.
    /// </summary>
    public static void PutOn(params string[] names) => Array.ForEach(names, GearSystemManager.Events.EquipItem);

    public void Dispose() => game.Dispose();

    static string Piece(string name, string place, string rarity = "common") =>
        $$"""{ "name": "{{name}}", "boneName": "hat", "rarity": "{{rarity}}", "gearPiece": "{{place}}", {{Effect}} }""";
}
