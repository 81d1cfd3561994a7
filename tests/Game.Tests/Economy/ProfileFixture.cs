namespace Quillfen.Tests;

/// <summary>
/// A player in the middle of the game, on Monday, 1 March 2027, at noon UTC: a liberal woman at level 5 with 12 door knockers, 15 signs and 9 of the liberals'
/// first lobby, one ascension behind her, and a profile full of small marks.
/// </summary>
public sealed class ProfileFixture : IDisposable
{
    public ProfileFixture()
    {
        game.Start();
        var (users, user) = (UserManager.instance, UserManager.instance.GetUser(GameMode.None)!);
        user.selectedCandidate = new() { alignment = "liberal", gender = "female", level = 5 };
        user.resources!["Prestige"] = new BigInteger("3e9");
        user.upgrades = new() { ["megaphone"] = 1, ["slogan"] = 0 };
        user.gachaBoxes = new() { ["raffle"] = new() { pulledItemsRewardCount = 2, pulledResourcesRewardCount = 3 } };
        user.ImportantAnnouncements = new() { ["merger"] = new() { lastExecution = TimeManager.instance.serverTime - 60, executionAmount = 2 } };
        user.savedStats!["handshakes"] = new() { all = new BigInteger("6e9") };
        var sides = InvestmentManager.instance.investmentConfigsByName.Values.ToLookup(investment => investment.alignment);
        user.investments = sides["neutral"].Concat(sides["liberal"]).ToDictionary(investment => investment.name, _ => new InvestmentModel { amount = 15 });
        user.investments[sides["neutral"].First().name].amount = 12;
        user.investments[sides["liberal"].First().name].amount = 9;
        users.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        users.SetFlag("waved", true, GameMode.None);
        users.SetCounter("hats", 3, GameMode.None);
        users.SetTag("town", "Springfield", GameMode.None);
        users.SetTimer("lunch", TimeManager.instance.serverTime - 100, GameMode.None);
        ItemManager.instance.SetItemCount("CampaignButton", 2);
        game.RunFrame(0.01);
    }

    public HeadlessGame game { get; } = new();

    public void Dispose() => game.Dispose();
}
