/*
 * Checks PoliticianManager in a small world of five characters with round numbers: what a
 * promotion costs, whose staffers count, how owed draws add up, and how the collection panel leads
 * through all of it. The constructor starts a HeadlessGame, meets the config's prerequisite and
 * takes the conservative side; Dispose ends that game again. Tests change stock, flags and
 * counters through m_game and read the outcome from the singleton managers. Staffers is a computed
 * stat, so it is read after something has refreshed the effects: the test itself, or a manager
 * call that must do so.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Ann and Bob are conservatives, Cid is a liberal, Dot has a rarity that nobody can raise, and Eve is a candidate. Each gives ten staffers a level.</summary>
public sealed class PoliticianTests : IDisposable
{
    /// <summary>
    /// Spliced into each item through the doubled braces, so that a sum of staffers can be split by
    /// hand into levels of ten.
    /// </summary>
    const string Helps = """ "effects": [{ "effectType": "AddStaffers", "effectOptions": { "amount": 10 } }] """;

    /// <summary>
    /// Costs are indexed by the level already reached: entry 1 (5 Premium, 2 cards) pays for the
    /// step from 1 to 2, entry 2 (9 Premium, 4 cards) for the step from 2 to 3. The rarity `odd`
    /// has no recipe. The expected values in the tests are worked out from these numbers.
    /// </summary>
    readonly HeadlessGame m_game = new()
    {
        Configs =
        {
            ["items"] = $$"""
                {
                  "items": [
                    { "name": "ann", "type": "Politician", "rarity": "common", "alignment": "conservative", "gender": "female", {{Helps}} },
                    { "name": "bob", "type": "Politician", "rarity": "common", "alignment": "conservative", "gender": "male", {{Helps}} },
                    { "name": "cid", "type": "Politician", "rarity": "common", "alignment": "liberal", "gender": "male", {{Helps}} },
                    { "name": "dot", "type": "Politician", "rarity": "odd", "alignment": "conservative", "gender": "female", {{Helps}} },
                    { "name": "eve", "type": "Candidate", "rarity": "common", "alignment": "liberal", "gender": "female", {{Helps}} }
                  ]
                }
                """,
            ["politicians"] = """
                {
                  "PendingPullAlert": 3, "lockDefaultCandidateLevel": true, "prereqs": [{ "type": "flag", "string": "open", "bool": true }],
                  "Recipes": [{ "name": "common", "maxLevel": 3, "costs": [
                    [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "0" } },
                      { "type": "Item", "parameters": { "itemType": "Politician", "count": 0 } }],
                    [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "5" } },
                      { "type": "Item", "parameters": { "itemType": "Politician", "count": 2 } }],
                    [{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "9" } },
                      { "type": "Item", "parameters": { "itemType": "Politician", "count": 4 } }]
                  ] }]
                }
                """,
        },
    };

    static PoliticianManager manager => PoliticianManager.instance;

    static BigInteger Staffers => GameplayStatManager.instance.GetGameplayStatValue(StatConstants.STAT_STAFFERS);

    /// <summary>
    /// xUnit builds the class anew for each test. Without the flag friends add no staffers and won
    /// draws are not booked, so it is set before anything else.
    /// </summary>
    public PoliticianTests()
    {
        m_game.Start();
        m_game.SetFlag("open");
        m_game.SetAlignment("conservative");
    }

    public void Dispose() => m_game.Dispose();

    /// <summary>Only such a friend can run at once.</summary>
    [Theory]
    [InlineData("conservative")]
    [InlineData("liberal")]
    public void The_first_friend_is_from_the_players_side(string side)
    {
        // The managers are singletons, so the game from the constructor has to end before another
        // one starts. The new one is given none of the configs above.
        m_game.Quit();
        using var game = new HeadlessGame().Start();
        for (var seed = 0; seed < 10; seed++)
        {
            // Ten draws follow each other in one game and the cards pile up, so the amounts are
            // noted afresh before each draw and the friend drawn is the one whose amount rose.
            var owned = manager.politicians.ToDictionary(politician => politician, politician => politician.GetAmount());
            game.SetAlignment(side);
            UserManager.instance.SetPendingPull("first_friend", 1, GameMode.Default);
            manager.OnClickPoliticianButton();
            Assert.False(manager.IsPullPending());
            var friend = Assert.Single(manager.politicians, politician => politician.GetAmount() > owned[politician]);
            Assert.True(friend.CheckAlignment(side));
        }
    }

    static Politician Of(string name) => manager.GetPoliticianByName(name)!;

    [Fact]
    public void Everybody_begins_at_the_first_level_and_rises_as_their_rarity_allows()
    {
        // Each text reads name, level/most, cards. Nobody needs a card to stand at level 1, dot
        // has 0/0 for want of a recipe, and eve is owned from the start with no level above her
        // first.
        Assert.Equal(["ann 1/3 0", "bob 1/3 0", "cid 1/3 0", "dot 0/0 0", "eve 1/1 1"],
            manager.politicians.Select(politician => $"{politician.ItemConfig.name} {politician.GetLevel()}/{politician.GetMaxLevel()} {politician.GetAmount()}"));
        // The first promotion takes 2 of 7 cards and 5 Premium. The balance is compared with what
        // it was before, not with 13, so a starting sum would not matter.
        m_game.Give("ann", 7);
        m_game.Give("Premium", 13);
        var before = m_game.Amount("Premium");
        Assert.True(Of("ann").CheckIfCanBuyUpgrade());
        Of("ann").LevelUp();
        Assert.Equal((2, 5, before - 5), (Of("ann").GetLevel(), Of("ann").GetAmount(), m_game.Amount("Premium")));
        // One Premium short of 9: CanUpgrade looks at cards and level and stays true, while
        // CheckIfCanBuyUpgrade also minds the price.
        m_game.Set("Premium", 8);
        Assert.Equal((true, false), (Of("ann").CanUpgrade, Of("ann").CheckIfCanBuyUpgrade()));
        m_game.Set("Premium", 9);
        // The first call takes 9 Premium and 4 of 5 cards and reaches level 3, the most; the
        // second must change nothing.
        Of("ann").LevelUp();
        Of("ann").LevelUp();
        Assert.Equal((3, 1, 0, false), (Of("ann").GetLevel(), Of("ann").GetAmount(), m_game.Amount("Premium"), Of("ann").CanUpgrade));
        // The test does not save first, and level and cards must come back all the same.
        m_game.Kill().Start();
        Assert.Equal((3, 1), (Of("ann").GetLevel(), Of("ann").GetAmount()));
    }

    [Fact]
    public void Friends_of_ones_party_help_and_whoever_stands_beside_one_twice_as_much()
    {
        int Help()
        {
            manager.RefreshPoliticiansEffects();
            return BigInteger.ToInt32(Staffers);
        }
        Assert.Equal(0, Help());
        m_game.Give("ann", 1);
        m_game.Give("bob", 1);
        m_game.Give("cid", 1);
        // Ann and bob give 10 each. Cid is owned too, but a liberal.
        Assert.Equal(20, Help());
        // The level is kept in a counter named after the friend. Ann now gives 30 and bob 10.
        m_game.SetCounter("politician_ann_level", 3);
        Assert.Equal(40, Help());
        m_game.Set("ann", 0); // Her cards went into her promotions.
        Assert.Equal(40, Help());
        // Ann's 30 doubles to 60, and bob adds 10. Staffers is read without Help, so UsePolitician
        // has to refresh the effects itself.
        manager.UsePolitician(Of("ann"));
        Assert.Equal(70, Staffers);
        m_game.SetAlignment("liberal");
        // Raised by hand, and the manager must refresh on it. Ann still stands beside the player
        // and gives 60 though she is of the other side; cid and eve, both liberals, add 10 each.
        CandidateManager.instance.onAlignmentUpdatedCallbacks.Raise();
        Assert.Equal(80, Staffers);
        // Now bob's 10 counts as well, which makes 90.
        GameManager.GetConfig()!.applyEffectsFromAllAlignments = true;
        Assert.Equal(90, Help());
        GameManager.GetConfig()!.applyEffectsFromAllAlignments = false;
        m_game.SetFlag("open", false);
        Assert.Equal(0, Help());
        m_game.SetFlag("open");
        // Coming back must restore the 80 without a refresh from the test.
        m_game.Away(10);
        Assert.Equal(80, Staffers);
    }

    [Fact]
    public void Won_elections_owe_each_draw_once()
    {
        var reward = new RewardConfig { type = RewardType.PoliticianGachaBoxPull, parameters = new() { ["name"] = "raffle", ["count"] = 2 } };
        m_game.SetFlag("open", false);
        // Granted while the prerequisite fails, so nothing is booked, and the number 4 is not used
        // up either: the next grant with 4 still counts. The one after it repeats the number and
        // adds nothing, which leaves 2.
        manager.GrantPoliticianBoxReward(reward, 4);
        m_game.SetFlag("open");
        manager.GrantPoliticianBoxReward(reward, 4);
        manager.GrantPoliticianBoxReward(reward, 4);
        Assert.Equal(2, manager.CalculatePendingPulls());
        // Two draws are owed, below the PendingPullAlert of 3, so no dialog comes.
        CandidateManager.instance.NextelectionStarted.Raise();
        Assert.Empty(m_game.Dialogs);
        // A new number adds 2 more. With 4 owed the alert is due, but it waits for the next
        // election to start.
        manager.GrantPoliticianBoxReward(reward, 5);
        manager.OnCandidateElected();
        Assert.Empty(m_game.Dialogs); // Nothing covers the celebration.
        CandidateManager.instance.NextelectionStarted.Raise();
        Assert.Equal([nameof(AnnouncementDialog)], m_game.Dialogs);
        using var log = new LogCapture();
        // No box named raffle exists here. The click logs a warning and the 4 draws stay owed
        // instead of being lost.
        manager.OnClickPoliticianButton();
        Assert.Equal((4, true), (manager.CalculatePendingPulls(), log.Lines.Contains("Warning: Box Null: raffle")));
    }

    /// <summary>Who can be promoted stands in front. That friend is picked, read about, promoted and paid for, all by hand.</summary>
    [Fact]
    public void The_collection_can_be_used()
    {
        // Bob has the 2 cards and 5 Premium that level 2 costs; ann lacks the cards. The taps
        // below go by position in the grid, so a change in its order would send them to somebody
        // else.
        m_game.Give("ann", 1);
        m_game.Give("bob", 3);
        m_game.Set("Premium", 5);
        var panel = Template.Get(nameof(SelectPoliticianPanel)).Build<SelectPoliticianPanel>(UIManager.instance.mainScreen.Object);
        panel.SetOpen(true);
        m_game.Wait(0.5);
        const string Bob = "SelectPoliticianGridItem[1]";
        m_game.Tap(Bob);
        m_game.Tap(Bob + "/buttonUse");
        m_game.Answer("acceptButton"); // The first side that one takes is asked about.
        Assert.Equal(Of("bob"), manager.GetSelectedPolitician());
        m_game.Tap(Bob);
        m_game.Tap(Bob + "/buttonUpgradeInfo");
        m_game.Wait(0.5);
        // The bonus is shown for bob's own level, 10 now and 20 after, without the doubling he
        // gets for standing beside the player.
        Assert.Equal(("10", "20"), (m_game.Read("textBeforeUpgradeBonus"), m_game.Read("textAfterUpgradeBonus")));
        m_game.Tap("upgradeButton");
        m_game.Answer("acceptButton");
        m_game.Wait(0.5);
        // He keeps 1 of 3 cards and no Premium. Staffers are bob's 20 doubled plus ann's 10.
        Assert.Equal((2, 1, 0, 50), (Of("bob").GetLevel(), Of("bob").GetAmount(), m_game.Amount("Premium"), Staffers));
        Assert.Equal(("20", "1/4"), (m_game.Read("textCurrentBonus"), m_game.Read("PoliticianDialog/textProgress")));

        // Nobody changes sides in the middle of a campaign.
        m_game.CloseDialogs();
        // Eve is a liberal, so using her would mean changing sides. The click has to leave friend
        // and side as they were and answer with one alert; earlier dialogs are closed first so
        // that Single can tell.
        var (friend, side) = (manager.GetSelectedPolitician(), CandidateManager.instance.GetAlignment());
        panel.politicians.CellOf<SelectPoliticianGridItem>(ItemManager.instance.GetItemConfig("eve")!)!.OnClickUse();
        m_game.Wait(0.5);
        Assert.Equal((friend, side, nameof(AlertDialog)), (manager.GetSelectedPolitician(), CandidateManager.instance.GetAlignment(), m_game.Dialogs.Single()));
    }
}
