/*
 * Tests how trophies are reached, shown and paid, with a small set of them in place of the game's
 * own. Start puts in that config and starts the game; the constructor calls it, and so does a test
 * that has killed the game. Shake adds handshakes and waits until the game has noticed them, and
 * Counts reads how many tiers are reached, claimed and there in total. The page tests open the
 * dialog through Open and read its rows while more handshakes come in.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

/// <summary>A trophy for 2, 4 and 40 handshakes, a secret one for 3, an idea that pays by itself for 5, and an achievement of a fair.</summary>
public sealed class TrophyTests : IDisposable
{
    readonly HeadlessGame m_game = new();

    public TrophyTests() => Start();

    static TrophyManager trophies => TrophyManager.instance;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Every_tier_counts_and_pays_once()
    {
        Shake(4);
        // Tiers are counted, not trophies: 4 handshakes reach the tiers for 2 and 4 and the secret
        // one for 3, out of 3 + 1 tiers.
        Assert.Equal((3, 0, 4), Counts(TrophyType.TROPHY));
        Assert.Equal((0, 0, 0), Counts(TrophyType.EPIC_BADGE));
        Assert.True(trophies.HasUnclaimedTrophies(TrophyType.TROPHY));
        // One claim pays both reached tiers, 1 + 10 gold, which is why 2 are claimed below and 11
        // gold are there.
        Assert.True(trophies.ClaimTrophy(trophies.GetTrophyEntry("handshakes")));
        Assert.Equal((3, 2, 4), Counts(TrophyType.TROPHY));
        m_game.Kill();
        Start();
        // After the restart the paid tiers are still known as paid, and the tier for 40 is not
        // reached, so there is nothing to claim.
        Assert.False(trophies.ClaimTrophy(trophies.GetTrophyEntry("handshakes")));
        Assert.Equal((11, (3, 2, 4)), (m_game.Amount(ResourceType.PREMIUM), Counts(TrophyType.TROPHY)));
    }

    [Fact]
    public void A_prize_that_cannot_be_found_waits_until_it_is_there_again()
    {
        var trophy = trophies.GetTrophyEntry("handshakes")!;
        // The prize is changed in the loaded trophy, and the variable keeps the same object, so
        // that the name can be put right below without a restart.
        var prize = trophy.rewards![0] = new() { type = RewardType.Item, parameters = new() { ["name"] = "LostDesk", ["count"] = 1L } };
        Shake(2);
        Assert.False(trophies.ClaimTrophy(trophy));
        // A prize that cannot be given must not use up the tier.
        Assert.True(trophy.HasUnclaimedRewards());
        prize.parameters!["name"] = "Desk";
        Assert.True(trophies.ClaimTrophy(trophy));
        Assert.Equal((1, false), (m_game.Amount("Desk"), trophy.HasUnclaimedRewards()));
    }

    [Fact]
    public void Ideas_and_achievements_pay_by_themselves_but_not_in_the_middle_of_a_purchase()
    {
        using (Transaction.TryBegin("Purchase"))
        {
            Shake(5);
            // The idea is reached but not paid as long as the transaction is open.
            Assert.Equal((1, 0, 1), Counts(TrophyType.SECRET_UPGRADE));
        }
        // The purchase is over when the using block ends, and the game's next check pays without
        // another handshake.
        m_game.Wait(1.1);
        Assert.Equal(((1, 1, 1), (1, 1, 1)), (Counts(TrophyType.SECRET_UPGRADE), Counts(TrophyType.USER_EVENT_ACHIEVEMENT)));
        // What was paid by itself is marked as new. The trophies that wait to be collected are
        // not.
        Assert.Equal((1, true, false), (m_game.Amount("Desk"), trophies.HasNewTrophies(TrophyType.SECRET_UPGRADE), trophies.HasNewTrophies(TrophyType.TROPHY)));
    }

    [Fact]
    public void A_toast_names_the_tier_that_was_won_last()
    {
        Shake(2);
        Assert.Equal(Title("handshakes_1"), m_game.Read("toasterPanel/descriptionLabel"));
        // The second pair reaches two tiers at once, the one for 4 and the secret one for 3, and
        // the panel ends with the secret one.
        Shake(2);
        Assert.Equal(Title("secret_as_is_1"), m_game.Read("toasterPanel/descriptionLabel"));
    }

    static string Title(string name) => LocalizationManager.instance.GetText("trophy_title_" + name);

    [Fact]
    public void The_cabinet_hides_a_secret_until_it_is_won_and_fills()
    {
        var dialog = Open(TrophyType.TROPHY);
        // Before it is won the secret row gives away nothing, neither icon nor tiers, progress or
        // pay.
        Assert.Equal(("missingSprite", "", false, false, false), Look("secret_as_is"));
        Assert.Equal(("trophy_icon_handshakes", "0/3", true, true, false), Look("handshakes"));
        // The total counts the secret tier too.
        Assert.Equal("0 of 4 trophies", dialog.trophyCount.Value);
        Shake(4);
        // The dialog was open all along, so the rows have to follow the handshakes without being
        // opened again.
        Assert.Equal(("trophy_icon_secret_as_is+legendary", "1/1", true, true, true), Look("secret_as_is"));
        Assert.Equal("3 of 4 trophies", dialog.trophyCount.Value);
        Assert.True(IsReached("handshakes")); // What waits was paid for the goal that is shown, not for the next one.
        Row("handshakes").collectButton.Click();
        m_game.Wait(0.1);
        Assert.False(IsReached("handshakes"));
        // Only this row was collected, so the 1000 gold of the secret one are not in the amount.
        Assert.Equal((11, ("trophy_icon_handshakes+rare", "2/3", true, true, false)), (m_game.Amount(ResourceType.PREMIUM), Look("handshakes")));

        // Icon, tiers, progress, pay, and whether it can be collected.
        (string, string, bool, bool, bool) Look(string name) =>
            (Row(name).trophyIcon.Sprite, Row(name).trophyTier.Value, Row(name).progressBar.IsActive, Row(name).pay.IsActive, Row(name).collectButton.IsActive);

        // The text reads like "4 / 4" when the goal is met, which leaves one distinct part, and
        // like "4 / 40" when it is not.
        bool IsReached(string name) => Row(name).progressText.Value.Split(" / ").Distinct().Count() == 1;

        TrophiesGridItem Row(string name) => dialog.trophyGridItems.CellOf<TrophiesGridItem>(trophies.GetTrophyEntry(name)!)!;
    }

    /// <summary>The secret one pays, too.</summary>
    [Fact]
    public void What_waits_is_collected_with_one_press_once_there_is_more_than_one()
    {
        var dialog = Open(TrophyType.TROPHY);
        // 2 handshakes leave a single tier waiting, and the row's own button is enough for that.
        // With 4 there are three, in two trophies.
        Shake(2);
        Assert.False(dialog.collectAllButton.IsActive);
        Shake(2);
        m_game.Tap(nameof(dialog.collectAllButton));
        m_game.Wait(0.2);
        Assert.Equal((false, false), (trophies.HasUnclaimedTrophies(TrophyType.TROPHY), dialog.collectAllButton.IsActive));
    }

    [Fact]
    public void Who_has_to_stay_reads_hours_not_seconds()
    {
        // The entry is built by hand and needs no config. 14400 seconds are 4 hours, while for
        // another statistic the same number is a plain count.
        static string Ask(string stat) => new TrophyEntry(new() { objectives = [new() { ["type"] = "statValue", ["statName"] = stat }] }).Write(14400);
        Assert.Equal(("4h", "14,400"), (Ask("game_time"), Ask("candidate_elected")));
    }

    [Fact]
    public void What_came_by_itself_has_a_dot_the_first_time_that_it_is_seen()
    {
        Shake(5);
        // The first visit shows the dot, and having seen the page takes it away for the second.
        foreach (var isFirst in new[] { true, false })
        {
            var dialog = Open(TrophyType.SECRET_UPGRADE);
            var row = dialog.trophyGridItems.Cells<TrophiesGridItem>().Single();
            // The idea was paid by itself, so the row has a checkmark instead of a pay.
            Assert.Equal((isFirst, true, false), (UIUtil.HasVisibleNotificationDot(row.trophyIcon.Object), row.completedCheckmark.IsActive, row.pay.IsActive));
            m_game.CloseDialogs();
        }
    }

    TrophiesDialog Open(string type)
    {
        var dialog = DialogHelper.Open<TrophiesDialog>(dialog => dialog.Populate(type))!;
        m_game.Wait(1);
        return dialog;
    }

    static (int reached, int claimed, int all) Counts(string type) =>
        (trophies.GetCurrentTrophyCount(type), trophies.GetClaimedTrophyCount(type), trophies.GetMaxTrophyCount(type));

    void Shake(int hands)
    {
        UserManager.instance.ModifySavedStat(StatConstants.STAT_CLICKS, hands, GameMode.Default);
        // The wait gives the game time to check the trophies; without it the counts would still be
        // the old ones.
        m_game.Wait(1.1);
    }

    void Start()
    {
        // These local functions write the JSON of one objective and one reward. Here Shake means
        // the text, not the method above that shakes hands. With two dollar signs single braces
        // are plain JSON and double ones insert a value.
        string Shake(int hands) => $$"""{ "type": "statValue", "statType": "saved_all", "statName": "clicks", "bigInt": "{{hands}}" }""";
        string Gold(int amount) => $$"""{ "type": "Resource", "parameters": { "resourceType": "Premium", "resourceAmount": "{{amount}}" } }""";
        // The config must be there before the game starts. The same names after a kill let the
        // saved progress find its trophies again.
        m_game.Configs["trophies"] = $$"""
            {
              "trophyItems": [
                { "name": "handshakes", "type": "Trophy", "objectives": [{{Shake(2)}}, {{Shake(4)}}, {{Shake(40)}}], "rewards": [{{Gold(1)}}, {{Gold(10)}}, {{Gold(100)}}] },
                { "name": "secret_as_is", "type": "Trophy", "secret": true, "objectives": [{{Shake(3)}}], "rewards": [{{Gold(1000)}}] },
                { "name": "idea", "type": "SecretUpgrade", "secret": true, "autoClaim": true, "objectives": [{{Shake(5)}}],
                  "rewards": [{ "type": "Item", "parameters": { "name": "Desk", "count": 1 } }] },
                { "name": "fair", "type": "UserEventAchievement", "objectives": [{{Shake(5)}}], "rewards": [{{Gold(10000)}}] }
              ]
            }
            """;
        m_game.Start();
        m_game.Wait(1.1);
    }
}
