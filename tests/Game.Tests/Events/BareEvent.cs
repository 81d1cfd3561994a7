/*
 * Starts a headless game whose content holds two event templates and three scheduled runs, and
 * brings the player into a state from which events can be played. Enter takes the name of a run,
 * switches the game over to it and returns the same object, as Leave does on the way back, so the
 * two can be chained. The campaign gets its own progress first, which lets tests see whether an
 * event keeps apart from it.
 */
namespace Quillfen.Tests;

/// <summary>
/// A game with two small events in its content: a picnic, first from March 1 to 8 and again from the 10th to the 17th, and a rodeo from February 20 to March 12.
/// Each has a lobby, a ticket and a prop of its own, and all that every event must have.
/// </summary>
public sealed class BareEvent : IDisposable
{
    /// <summary>
    /// These are names of runs, not of templates, and must match the schedules in the config below
    /// letter by letter. Picnic and NextPicnic share one template, so only the run tells them
    /// apart; the rodeo overlaps both.
    /// </summary>
    public const string Picnic = "001;picnic";
    public const string NextPicnic = "002;picnic";
    public const string Rodeo = "003;rodeo";

    /// <summary>
    /// The rodeo borrows the picnic's configs except for its lobby, and has no items and no
    /// progression leaderboard, so it also stands for an event without them. The leaderboard index
    /// differs between the picnic's runs, 7 and 8, to give each a board of its own. Of the two
    /// bundles, lunch pays the event's own resource and coins pays Premium, which the event's
    /// resources don't list.
    /// </summary>
    static readonly Dictionary<string, string> s_configs = new()
    {
        ["user_events"] = """
            {
              "prunePeriod": 864000,
              "templates": [
                {
                  "name": "picnic", "resources": "picnic_resources", "investments": "picnic_investments", "items": "picnic_items", "candidates": "picnic_candidates",
                  "upgrades": "picnic_upgrades", "endorsements": "picnic_endorsements", "ads": "picnic_ads", "shop": "picnic_shop", "contractShop": "picnic_contract_shop",
                  "iap": "picnic_iap", "scalableBoxes": "picnic_boxes", "trophies": "picnic_trophies", "progressionLeaderboard": "picnic_board"
                },
                {
                  "name": "rodeo", "resources": "picnic_resources", "investments": "rodeo_investments", "candidates": "picnic_candidates",
                  "upgrades": "picnic_upgrades", "endorsements": "picnic_endorsements", "ads": "picnic_ads", "shop": "picnic_shop", "contractShop": "picnic_contract_shop",
                  "iap": "picnic_iap", "scalableBoxes": "picnic_boxes", "trophies": "picnic_trophies"
                }
              ],
              "schedules": [
                { "name": "001;picnic", "templateName": "picnic",
                  "progressionLeaderboardIndex": 7, "progressionLeaderboardRewardGroup": "all", "eventLeaderboardRewardGroup": "all",
                  "prereqs": [{ "type": "start", "date": "2027-03-01 00:00:00" }, { "type": "end", "date": "2027-03-08 00:00:00" }] },
                { "name": "002;picnic", "templateName": "picnic",
                  "progressionLeaderboardIndex": 8, "progressionLeaderboardRewardGroup": "all", "eventLeaderboardRewardGroup": "all",
                  "prereqs": [{ "type": "start", "date": "2027-03-10 00:00:00" }, { "type": "end", "date": "2027-03-17 00:00:00" }] },
                { "name": "003;rodeo", "templateName": "rodeo",
                  "prereqs": [{ "type": "start", "date": "2027-02-20 00:00:00" }, { "type": "end", "date": "2027-03-12 00:00:00" }] }
              ]
            }
            """,
        ["picnic_resources"] = """{ "resources": [{ "type": "Event" }, { "type": "Points" }] }""",
        ["picnic_items"] = """
            {
              "items": [
                {
                  "name": "basket", "gameMode": "UserEvent",
                  "effects": [{ "effectType": "MultiplyAlignmentInvestmentBonus", "effectOptions": { "alignment": "all", "percent": 100 } }]
                }
              ]
            }
            """,
        ["picnic_investments"] = Lobby("sandwiches"),
        ["rodeo_investments"] = Lobby("bulls"),
        ["picnic_candidates"] = """
            {
              "electionGoalBase": "1000", "electionGoalGrowth": "2",
              "candidates": [{ "name": "liberal_female", "alignment": "liberal", "gender": "female" }],
              "milestones": [{ "level": 0, "templateSuffix": "street", "background": "stage_street", "skin": "Original" }]
            }
            """,
        ["picnic_upgrades"] = """{ "upgrades": [] }""",
        ["picnic_endorsements"] = """{ "endorsements": [] }""",
        ["picnic_ads"] = "{}",
        ["picnic_shop"] = "{}",
        ["picnic_contract_shop"] = "{}",
        ["picnic_iap"] = """
            {
              "bundles": [
                {
                  "name": "lunch", "type": "Consumable", "androidProductId": "lunch", "realMoneyValue": 499, "gameMode": "UserEvent",
                  "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Event", "resourceAmount": "900" } }]
                },
                {
                  "name": "coins", "type": "Consumable", "androidProductId": "coins", "realMoneyValue": 99, "gameMode": "UserEvent",
                  "rewards": [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "7" } }]
                }
              ]
            }
            """,
        ["picnic_boxes"] = "{}",
        ["picnic_trophies"] = """{ "trophyItems": [] }""",
        ["picnic_board"] = """
            {
              "leaderboardName": "picnic", "scoreType": "EventLeaderboardScore", "tiers": [1, 10], "tiersV2": [3],
              "rewardGroups": { "all": [[{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": 50 } }], []] }
            }
            """,
    };

    public BareEvent()
    {
        // The configs have to be in before the game starts, while the progress below needs a
        // running game.
        foreach (var (name, text) in s_configs)
            game.Configs[name] = text;
        game.Start();
        // From here on the campaign is given a level, an alignment, lobbies and items, all before
        // any event is entered. A test that finds these figures inside an event, or changed after
        // it, has found a leak between the two.
        game.SetLevel(10);
        game.SetAlignment("conservative");
        game.Set("investment_default_1", 25);
        game.SetFlag("ftue_basic");
        // A party of all that changes the campaign's numbers.
        game.Set("CampaignButton", 3);
        // Last, so that the time away passes with all the above already in place.
        game.Away(1);
    }

    public HeadlessGame game { get; } = new();

    /// <summary>
    /// True only for an event; it reads the game's current mode, so it also tells whether Enter or
    /// Leave has really taken effect.
    /// </summary>
    public bool IsPlayed => GameManager.instance.gameMode == GameMode.UserEvent;

    /// <summary>
    /// The manager's switch is only a sequence of steps; LiveEvent.Switch gets it together with the
    /// mode that the game should be in afterwards.
    /// </summary>
    public BareEvent Enter(string run)
    {
        LiveEvent.Switch(game, GameManager.instance.SwitchModeToUserEvent(run), GameMode.UserEvent);
        return this;
    }

    public BareEvent Leave()
    {
        LiveEvent.Leave(game);
        return this;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// With two dollar signs the single braces stay plain JSON and only the doubled ones are filled
    /// in. Cost and bonus are both 5 and the time is 1, which keeps sums simple, and the only rank
    /// comes at 100 lobbies.
    /// </summary>
    static string Lobby(string name) => $$"""
        {
          "baseInvestmentBonusFromPrestigePercent": "100", "investmentCostMultiplier": 1.1, "maxInvestmentAmount": 1000,
          "investments": [{ "name": "{{name}}", "alignment": "neutral", "bonus": "5", "cost": "5", "time": 1, "ranks": [{ "requiredAmount": 100, "bonusPercent": 100 }] }]
        }
        """;
}
