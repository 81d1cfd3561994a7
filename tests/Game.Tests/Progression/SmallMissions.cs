using System.Text.RegularExpressions;

namespace Quillfen.Tests;

/// <summary>
/// Missions about shaking hands, on Monday, 1 March 2027, at noon UTC: "hands" for 3 of them on a day pays 2 favors; "tiers" for 2 and 5 pays 10 and 100;
/// "week" for 4 and 8 in a week pays 1000 and 10000. Of "left" and "right", each a waved flag, only one pays.
/// </summary>
public sealed class SmallMissions : IDisposable
{
    const string CONTRACTS = """
        {
          "contractsUnlockLevel": 2,
          "contractsUpdateInterval": 0.5,
          "contractItems": [
            { "name": "hands", "type": "Daily", "objectives": [SHAKE(saved_daily,3)], "rewards": [PAY(2)] },
            { "name": "tiers", "type": "Daily", "objectives": [SHAKE(saved_daily,2), SHAKE(saved_daily,5)], "rewards": [PAY(10), PAY(100)] },
            { "name": "week", "type": "Weekly", "objectives": [SHAKE(saved_weekly,4), SHAKE(saved_weekly,8)], "rewards": [PAY(1000), PAY(10000)] },
            { "name": "left", "type": "Daily", "linkedContract": "right", "objectives": [WAVE(left)], "rewards": [PAY(100000)] },
            { "name": "right", "type": "Daily", "linkedContract": "left", "objectives": [WAVE(right)], "rewards": [PAY(100000)] }
          ]
        }
        """;

    public SmallMissions() => Start();

    public HeadlessGame game { get; } = new();

    public static ContractsManager missions => ContractsManager.instance;

    public BigInteger Favors => game.Amount(ResourceType.CONTRACT);

    /// <summary>Name, tiers reached and tiers paid of each mission that the player sees.</summary>
    public static string Seen(string type) =>
        string.Join(", ", missions.GetVisibleContracts(type).Select(mission => $"{mission.name} {mission.GetCurrentTier()}{mission.GetClaimedTier()}"));

    public void Shake(int hands)
    {
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CLICKS, hands, GameMode.Default);
        game.Wait(1);
    }

    public static bool Claim(string mission) => missions.ClaimContract(missions.GetEntry(mission));

    /// <summary>The window stood still over midnight.</summary>
    public void PassMidnight()
    {
        game.Now = game.Now.Date.AddDays(1);
        game.Wait(1);
    }

    public void Restart()
    {
        game.Kill();
        Start();
    }

    public void Dispose() => game.Dispose();

    void Start()
    {
        game.Configs["contracts"] = Regex.Replace(CONTRACTS, @"(SHAKE|PAY|WAVE)\((\w+),?(\d*)\)", match => match.Groups[1].Value switch
        {
            "SHAKE" => $$"""{ "type": "statValue", "statType": "{{match.Groups[2].Value}}", "statName": "clicks", "bigInt": "{{match.Groups[3].Value}}", "gameMode": "Default" }""",
            "WAVE" => $$"""{ "type": "prereq", "dictionary": { "type": "flag", "string": "{{match.Groups[2].Value}}", "bool": true } }""",
            _ => $$"""{ "type": "Resource", "parameters": { "resourceType": "Contract", "resourceAmount": "{{match.Groups[2].Value}}" } }""",
        });
        game.Start();
        game.Wait(1);
    }
}
