/*
 * Starts a headless game on a tiny economy of its own and gives the player 25 toys, 75 coal, no
 * tea and 40 prestige. The configs go in before the start and the holdings after it, since they
 * are written to the user of the running game. Tests then change holdings with Own and Hold, let
 * time pass with NextFrame, and dispose of the whole at the end.
 */
using Bandwagon.Engine;

namespace Quillfen.Tests;

/// <summary>A running game whose economy is three lobbies, one generator and two spells, so that every figure can be worked out by hand.</summary>
public sealed class SmallCampaign : IDisposable
{
    /// <summary>
    /// Each lobby has another alignment, so an effect on one can be told from an effect on all. The
    /// fair has toys too, but at cost 5 instead of 50, which shows whose config a figure came from.
    /// </summary>
    static readonly Dictionary<string, string> s_configs = new()
    {
        ["investments"] = """
            {
              "baseInvestmentBonusFromPrestigePercent": "200", "investmentCostMultiplier": 1.15, "maxInvestmentAmount": 5000,
              "investments": [
                { "name": "toys", "alignment": "liberal", "bonus": "1000", "cost": "50", "time": 4 },
                { "name": "coal", "alignment": "conservative", "bonus": "3000", "cost": "700", "time": 6 },
                { "name": "tea", "alignment": "neutral", "bonus": "9000", "cost": "8000", "time": 9 }
              ]
            }
            """,
        ["resources"] = """
            {
              "resources": [
                { "type": "Points" }, { "type": "Prestige" }, { "type": "Premium" },
                { "type": "AscensionTier1", "generator": { "bonus": 2, "interval": 60 } }
              ]
            }
            """,
        ["spells"] = """
            [
              { "name": "default_2", "type": "Default", "duration": 300, "cooldown": 900 },
              { "name": "party", "type": "Purchasable", "duration": 60, "cooldown": 0 }
            ]
            """,
        ["items"] = """
            {
              "items": [
                {
                  "name": "poster",
                  "effects": [
                    { "effectType": "MultiplyAlignmentInvestmentBonus", "effectOptions": { "alignment": "all", "percent": 10 } },
                    { "effectType": "MultiplyAlignmentInvestmentTime", "effectOptions": { "alignment": "all", "percent": -50 } }
                  ]
                }
              ]
            }
            """,
        ["fair_investments"] = """
            {
              "baseInvestmentBonusFromPrestigePercent": "200", "investmentCostMultiplier": 1.15, "maxInvestmentAmount": 5000,
              "investments": [
                { "name": "toys", "alignment": "liberal", "bonus": "1", "cost": "5", "time": 2 },
                { "name": "balloons", "alignment": "neutral", "bonus": "2", "cost": "5", "time": 4 }
              ]
            }
            """,
    };

    public SmallCampaign()
    {
        foreach (var (name, text) in s_configs)
            game.Configs[name] = text;
        game.Start();
        Own("toys", 25);
        Own("coal", 75);
        Hold(ResourceType.PRESTIGE, 40);
        // Comes last, so that a test begins with a game that has already run a frame with these
        // holdings.
        NextFrame();
    }

    /// <summary>
    /// Created by its initializer, before the constructor's body fills its configs.
    /// </summary>
    public HeadlessGame game { get; } = new();

    public void NextFrame() => game.RunFrame(0.01);

    /// <summary>
    /// Replaces the whole model, so whatever else was recorded for this lobby starts afresh.
    /// </summary>
    public void Own(string investment, int amount) =>
        UserManager.instance.GetUser(GameMode.None)!.investments![investment] = new InvestmentModel { amount = amount };

    /// <summary>
    /// Sets the amount directly instead of through ResourceManager.ModifyResource, so it isn't
    /// counted as earned or spent.
    /// </summary>
    public void Hold(string resource, BigInteger amount) => UserManager.instance.GetUser(GameMode.None)!.resources![resource] = amount;

    public void Dispose() => game.Dispose();
}
