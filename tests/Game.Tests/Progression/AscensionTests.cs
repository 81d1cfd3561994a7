/*
 * Tests when an ascension is allowed, what it pays, what it leaves of a campaign and how it gets
 * on with ads, kills, retirement and live events. Each test starts from the LongCampaign fixture,
 * which owns the game and is disposed with the test. Ascend only starts the change and returns
 * whether it was accepted. Tests that look at the result therefore run frames until
 * GameManager.IsReady.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class AscensionTests : IDisposable
{
    /// <summary>
    /// Compared as whole strings with LongCampaign.State, so a change in that format breaks them.
    /// Between the two, gold and upgrades stay, while money, followers, office, lobbies and skills
    /// go.
    /// </summary>
    const string Before = "$1234 3 followers 50 gold, office 12liberal, 2 lobbies 2 upgrades 1 skills, 0 retired 0 ascended";
    const string After = "$50 0 followers 50 gold, office 0, 0 lobbies 2 upgrades 0 skills, 0 retired 1 ascended";

    readonly LongCampaign m_campaign = new();

    HeadlessGame game => m_campaign.game;

    static AscensionManager manager => AscensionManager.instance;

    public void Dispose() => m_campaign.Dispose();

    /// <summary>Ascensions so far, and the best office of all time and since the last one.</summary>
    [Theory]
    [InlineData(0, 7, 7, false, 10, false, 0)]
    [InlineData(0, 8, 8, true, 10, false, 0)]
    [InlineData(0, 10, 10, true, 10, true, 0)]
    [InlineData(0, 17, 17, true, 10, true, 70)]
    [InlineData(1, 17, 0, true, 20, false, 0)]
    [InlineData(1, 20, 20, true, 20, true, 0)]
    [InlineData(3, 40, 29, true, 30, false, 0)]
    public void Each_ascension_takes_a_higher_office(int ascensions, int best, int latest, bool isEnabled, int required, bool can, int bonus)
    {
        // Replaces all the saved stats, so that nothing of the campaign itself counts. The last
        // row shows that the best office of all time, 40, does not help when the best since the
        // last ascension is 29 and 30 is required.
        LongCampaign.user.savedStats = new()
        {
            [StatConstants.STAT_ASCEND] = new() { all = ascensions },
            [StatConstants.STAT_CANDIDATE_ELECTED] = new() { allMax = best, lifeMax = latest },
        };
        // The bonus is ten for each office above the required one: 17 reached with 10 required
        // gives 70, and exactly 10 gives 0.
        Assert.Equal((isEnabled, required, can, bonus),
            (manager.IsEnabled(), manager.GetRequiredMaxProgressionLevelToAscend(), manager.CanAscend(), manager.GetFirstTimeTierOneResourceBonus()));
        Assert.Contains($"office {required} ", GameHelpManager.instance.GetHelpHint("ascension"));
    }

    [Fact]
    public void An_ascension_leaves_nearly_everything_behind()
    {
        Assert.True(manager.Ascend());
        // The first call is still under way, so a second one must be refused, not start another
        // ascension.
        Assert.False(manager.Ascend());
        game.WaitUntil(GameManager.IsReady);
        Assert.Equal(After, LongCampaign.State);
        Assert.Equal(0, RetirementManager.instance.prestigeInBank); // A retirement at once would bring the old game's followers back.
        // Office 12 with 10 required gives 2 * 10 = 20.
        Assert.Equal((20, 500), (LongCampaign.user.resources!["AscensionTier1"], RetirementManager.instance.GetPrestigeGainRate()));
        // The best office of this life starts again at 0, while that of all time keeps its 12.
        Assert.Equal((0, 12), (CandidateManager.instance.GetLifetimeMaxCandidateLevel(GameMode.None), CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.None)));
        game.Wait(60);
        // The range leaves room for the time that the game itself took to become ready.
        Assert.InRange(manager.GetTimeSinceLastAscension(), 60, 70);
        Assert.False(manager.Ascend());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_page_says_what_it_is_worth_before_it_takes_anything()
    {
        // 1299999900 percent is 12999999 times the income on top of the income itself, hence x13M
        // in the text below.
        foreach (var upgrade in UpgradeManager.instance.upgradeItemConfigs!.Where(upgrade => upgrade.permanent && upgrade.name.StartsWith("all_bonus_8", StringComparison.Ordinal)))
            (upgrade.effectType, upgrade.effectOptions) = ("MultiplyAlignmentInvestmentBonus", new() { ["alignment"] = "all", ["percent"] = 1299999900L });
        var page = DialogManager.instance.StackDialog<AscensionDialog>()!;
        game.Wait(1);
        Assert.Contains("All lobbies: income x13M", page.giftLabel.Value);
        Assert.DoesNotContain("All lobbies: income x13M", AscensionManager.DescribeGifts(2));
        Assert.Equal("", AscensionManager.DescribeGifts(1000));
    }

    /// <summary>Nor does the question before the first one.</summary>
    [Fact]
    public void No_film_covers_what_it_brings()
    {
        game.Wait(1000);
        game.SetTimer(AdManager.BONUS_PERIOD_START_TIME_KEY, -200_000);
        game.SetTimer(AdManager.FORCED_AD_START_TIME_KEY, -200_000);
        // Without an ad that is due, the loop below would prove nothing.
        Assert.True(AdManager.instance.IsElegibleForInterstitial());
        Assert.True(manager.Ascend());
        // Looks before each frame, as an ad that opened and closed on the way would be missed at
        // the end.
        while (!GameManager.IsReady())
        {
            Assert.False(AdScreen.isOpen);
            game.RunFrame();
        }
        game.Wait(1);
        Assert.True(AdConsentForm.instance != null);
    }

    [Fact]
    public void Whoever_kills_it_finds_the_game_before_or_after()
    {
        var found = new List<string>();
        // Kills the game after 0 to 15 short frames. The save in each round makes the state before
        // the ascension the one on disk when it starts.
        for (var frames = 0; frames < 16; frames++)
        {
            LongCampaign.Campaign();
            game.Save();
            Assert.True(manager.Ascend());
            for (var i = 0; i < frames; i++)
                game.RunFrame(0.01);
            game.Kill().Start();
            found.Add(LongCampaign.ButMoney(LongCampaign.State)); // Some comes in at once.
        }
        // The results must switch once from Before to After and not go back: if the fourth kill is
        // the first to find After, three Before and thirteen After are expected. If After is never
        // found, the index is -1 and Repeat throws, so the test fails then too.
        var changed = found.IndexOf(LongCampaign.ButMoney(After));
        Assert.Equal([.. Enumerable.Repeat(LongCampaign.ButMoney(Before), changed), .. Enumerable.Repeat(LongCampaign.ButMoney(After), 16 - changed)], found);
    }

    /// <summary>It is paid, and the party goes on; the office and its ten medals belong to the game that ends.</summary>
    [Fact]
    public void An_election_that_is_just_won_counts()
    {
        game.Away(1).CloseDialogs();
        Assert.True(CandidateManager.instance.DoElectCandidate());
        // Ascends with no frame after the election, so office 13 must already count: (13 - 10) *
        // 10 = 30.
        Assert.True(manager.Ascend());
        game.WaitUntil(GameManager.IsReady);
        Assert.Equal((30, 13), (game.Amount("AscensionTier1"), CandidateManager.instance.GetAlltimeMaxCandidateLevel(GameMode.Default)));
    }

    [Fact]
    public void A_reset_and_an_event_have_no_room_for_it()
    {
        RetirementManager.instance.Retire();
        // The retirement is still running and blocks the ascension. Once it is over, the right to
        // ascend is still there, as the last line shows.
        Assert.False(manager.Ascend());
        game.WaitUntil(GameManager.IsReady);
        LiveEvent.Enter(game, new() { name = "fair" });
        Assert.Equal((false, int.MaxValue), (manager.CanAscend(), manager.GetRequiredMaxProgressionLevelToAscend()));
        LiveEvent.Leave(game);
        Assert.True(manager.CanAscend());
    }
}
