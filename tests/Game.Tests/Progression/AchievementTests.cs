/*
 * Drives the achievement manager in a headless game and reads from the log which achievements it
 * unlocks. The constructor gives the game its platform config before starting only the investment
 * manager. One test then walks through all the moments in order, and as unlocks last for the whole
 * walk, the order of the calls matters.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class AchievementTests : IDisposable
{
    static readonly string[] s_names =
        ["pick_a_side", "road_to_white_house", "electable", "potus", "master_upgrader", "master_lobbyist", "liberalism", "conservativism", "social_media_star", "retiree"];

    readonly HeadlessGame m_game = new();

    public AchievementTests()
    {
        // Only the second line knows this platform, and nobody knows the retiree.
        m_game.Configs["platform"] = JsonUtil.Serialize(new PlatformConfig
        {
            achievements = [.. s_names[..^1].SelectMany(name => new[] { "IPhonePlayer", "Android" }, (name, platform) =>
                new PlatformAchievement { name = name, achievementIds = new() { [platform] = $"{platform}.{name}" } })],
        });
        m_game.StartOnly(typeof(InvestmentManager));
    }

    static AchievementManager manager => AchievementManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Great_moments_are_told_of_once_a_device()
    {
        // Fires the moment twice and expects a single line, so a repeated unlock fails too. An
        // empty name expects silence both times.
        void Told(string name, Action moment)
        {
            using var log = new LogCapture();
            moment();
            moment();
            Assert.Equal(name == "" ? [] : [$"Info: Unlocking {name} with id Android.{name}"], log.Lines);
        }
        Told("pick_a_side", manager.NotifyCandidateSelected);
        Told("road_to_white_house", () => manager.NotifyCandidateLevelChanged(1));
        Told("", () => manager.NotifyCandidateLevelChanged(21));
        Told("potus", () => manager.NotifyCandidateLevelChanged(50));
        Told("", () => manager.NotifyUpgradePurchased(76));
        Told("master_upgrader", () => manager.NotifyUpgradePurchased(75));
        Told("", () => manager.NotifyInvestmentPurchased(10001));
        Told("master_lobbyist", () => manager.NotifyInvestmentPurchased(10000));
        Told("", () => manager.NotifyPrestigeCurrencyUpdated(4999999));
        // This amount is far beyond the range of a long, so the comparison has to work on
        // BigInteger.
        Told("social_media_star", () => manager.NotifyPrestigeCurrencyUpdated(new BigInteger("5e30")));
        Told("", manager.NotifyOnRetire);

        // With one of each liberal lobby owned, only the alignment still decides. The conservative
        // try comes first, as an unlock there would show up as a line.
        foreach (var lobby in AchievementManager.liberalLobbies)
            InvestmentManager.instance.SetInvestmentAmount(lobby, 1);
        m_game.SetAlignment("conservative");
        Told("", () => manager.NotifyInvestmentPurchased(6));
        m_game.SetAlignment("liberal");
        Told("liberalism", () => manager.NotifyInvestmentPurchased(6));
        GameManager.instance.gameMode = GameMode.UserEvent;
        // "electable" has not been told of so far, so the silence here is not that of a repeated
        // unlock.
        Told("", () => manager.NotifyCandidateLevelChanged(20));
    }
}
