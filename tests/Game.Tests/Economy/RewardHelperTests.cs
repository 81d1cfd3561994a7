/*
 * Checks what RewardHelper gives, refuses, limits and puts into words for rewards read from JSON.
 * One SmallStore serves the whole class, so tests that look at holdings begin with Hold, which
 * wipes what earlier ones left. The dice in Chance.Roll and the medal's limit are shared as well,
 * and whoever changes them puts them back.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class RewardHelperTests(SmallStore store) : IClassFixture<SmallStore>
{
    const string Medals = """{"type":"Item","parameters":{"name":"medal","count":3}}""";
    const string Wheel = """
        {"type":"ResourceGambling","parameters":{"resourceType":"Event","amountOptions":3,
          "probability_1":"0.7","resourceAmount_1":"10","probability_2":"0.2","resourceAmount_2":"50","probability_3":"0.1","resourceAmount_3":"500"}}
        """;

    /// <summary>
    /// The text "null" becomes a null reward, which is how the tables reach the case of no reward
    /// at all.
    /// </summary>
    static RewardConfig? Read(string reward) => JsonUtil.Deserialize<RewardConfig>(reward);

    /// <summary>What the player has, how often the reward is given, in which context, and what there is then. Dice show 0.25.</summary>
    [Theory]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"1e3"}}""", "Points 1", 3, null, "Points 3001")]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"-5"}}""", "Points 9", 1, null, "Points 9")]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Points"}}""", "Points 9", 1, null, "Points 9")]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"5","gameMode":"UserEvent"}}""", "Points 9", 1, null, "Points 9")]
    [InlineData("""{"type":"TimeWarpPack","parameters":{"string":"nothing"}}""", "Points 9", 1, null, "Points 9")]
    [InlineData("""{"type":"BankedPrestige"}""", "Prestige 9", 1, null, "Prestige 9")]
    [InlineData(Medals, "medal 1", 1, null, "medal 4")]
    [InlineData(Medals, "medal 4", 1, null, "medal 4")]
    [InlineData(Medals, "medal 4", 1, "UserEventDailySale", "medal 5")]
    [InlineData(Medals, "medal 5", 1, "UserEventDailySale", "medal 5")]
    [InlineData("""{"type":"Item","parameters":{"name":"crumb","count":2000000000}}""", "crumb 1", 2, null, "crumb 2147483647")]
    [InlineData("""{"type":"Item","parameters":{"name":"crumb","count":-2}}""", "crumb 5", 1, null, "crumb 5")]
    [InlineData(Wheel, "Event 0", 1, null, "Event 50")]
    [InlineData(Wheel, "Event 0", 4, null, "Event 200")]
    [InlineData("""{"type":"None"}""", "Event 1", 1, null, "Event 1")]
    [InlineData("null", "Event 1", 1, null, "Event 1")]
    public void The_player_gets_what_the_reward_says(string reward, string held, int count, string? context, string after)
    {
        var dice = Chance.Roll;
        Chance.Roll = () => 0.25f;
        store.Hold(held);
        // An item that doesn't fit is refused whole: 4 medals and 3 more would pass the limit of
        // 5, so it stays at 4. In the context UserEventDailySale the room is filled instead, up to
        // 5. Sums stop at int.MaxValue, as with 1 crumb and twice 2,000,000,000. Negative or
        // missing amounts, and a reward meant for another game mode, change nothing.
        var given = RewardHelper.ApplyReward(Read(reward), count, 0, true, context);
        // Put back before the assertion, so that a failing case doesn't leave its dice to the
        // next.
        Chance.Roll = dice;
        // The result must be true exactly when the holdings have changed.
        Assert.Equal((after, after != held), (store.Held(after), given));
    }

    [Theory]
    [InlineData("medal 0", 0, true, "medal 6")]
    [InlineData("medal 0", 5, false, "medal 3")]
    [InlineData("medal 0", 6, true, "medal 6")]
    public void A_list_has_room_when_all_of_it_has_and_gives_what_it_can(string held, int limit, bool all, string after)
    {
        store.Hold(held);
        var medal = ItemManager.instance.GetItemConfig("medal")!;
        var usual = medal.limit;
        medal.limit = limit;
        List<RewardConfig> rewards = [Read(Medals)!, Read(Medals)!, Read("""{"type":"Resource","parameters":{"resourceType":"Points","resourceAmount":"7"}}""")!];
        // The two medal rewards need room for 6 together. A limit of 6 takes the list once and a
        // limit of 5 not at all, although either reward alone would fit; a limit of 0 means none,
        // hence int.MaxValue.
        Assert.Equal(limit == 0 ? int.MaxValue : all ? 1 : 0, RewardHelper.GetRewardsLimit(rewards));
        // Rewards are tried one by one. With a limit of 5 the first brings 3 medals, the second is
        // refused and the Points still come, but the result is false because something was left
        // out.
        Assert.Equal(all, RewardHelper.ApplyRewards(rewards, 1, 0, true, null));
        medal.limit = usual;
        Assert.Equal(after + ", Points 7", store.Held("medal, Points"));
    }

    /// <summary>The odds of the wheel, sorted, are 0.1 for 500, 0.2 for 50 and 0.7 for 10.</summary>
    [Theory]
    [InlineData(0.05f, 500)]
    [InlineData(0.25f, 50)]
    [InlineData(0.9f, 10)]
    public void The_wheel_pays_the_rarest_prize_for_the_lowest_roll(float roll, int prize)
    {
        var dice = Chance.Roll;
        Chance.Roll = () => roll;
        store.Hold("Event 0");
        // The odds are added up from the smallest: below 0.1 pays 500, below 0.3 pays 50, and the
        // rest pays 10. In the order of the config a roll of 0.25 would already fall under the 0.7
        // of the first prize and pay 10.
        RewardHelper.ApplyRewards([Read(Wheel)!], 1, 0, true, null);
        Chance.Roll = dice;
        Assert.Equal($"Event {prize}", store.Held("Event"));
    }

    [Theory]
    [InlineData("medal 0", 1, false)]
    [InlineData("medal 2", 1, false)]
    [InlineData("medal 3", 0, false)]
    [InlineData("medal 5", 0, true)]
    public void A_reward_is_offered_as_often_as_there_is_room_for_it(string held, int limit, bool maxed)
    {
        store.Hold(held);
        // The limit is the free room divided by the count, rounded down: with 2 medals held, 3 of
        // 5 are free and one reward of 3 fits. With 3 held it no longer fits, yet the item isn't
        // maxed until 5. The wheel in the list sets no limit of its own.
        Assert.Equal((limit, maxed), (RewardHelper.GetRewardsLimit([Read(Medals)!, Read(Wheel)!]), RewardHelper.IsMaxed(Read(Medals))));
        Assert.Equal(limit > 0, RewardHelper.WithinItemRewardLimits(Read(Medals), 1));
    }

    [Fact]
    public void A_message_comes_only_with_a_reward_that_was_given()
    {
        // The refused reward goes first, since the second one leaves a message in the queue and
        // the check for no dialog would then fail.
        store.Hold("medal 5");
        RewardHelper.ApplyReward(Read("""{"type":"Item","parameters":{"name":"medal","rewardTextKey":"Cancel"}}"""), 1, 0, true, null);
        Assert.False(DialogManager.instance.HasActiveDialog());
        store.Hold("medal 4");
        RewardHelper.ApplyReward(Read("""{"type":"Item","parameters":{"name":"medal","rewardTextKey":"Cancel"}}"""), 1, 0, true, null);
        Assert.True(DialogManager.instance.TryGetQueuedDialog<FancyAlertDialog>(out var message));
        Assert.Equal("NOT NOW", message.alertMessage.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_surprise_is_paid_once_when_it_is_revealed_or_saved(bool savedFirst)
    {
        store.Hold("crumb 0");
        UserManager.instance.SetFlag("FreeDailyTutorial_FirstPull", false, GameMode.None);
        // The reward names the box "other", but while the flag of the first pull is false the
        // content comes from this box. Three pulls of 2 crumbs make the 6 expected below.
        SurpriseContent.Fill("free_daily_box_ftue", """{"type":"Item","parameters":{"name":"crumb","count":2}}""");
        RewardHelper.ApplyReward(Read("""{"type":"SurpriseBoxPull","parameters":{"boxName":"other","pullAmount":3}}"""), 1, 0, true, null);
        Assert.Equal("crumb 0", store.Held("crumb"));
        if (savedFirst)
        {
            // Saving pays a surprise that is still hidden, so it isn't lost with the session.
            // Closing the dialogs afterwards must not pay it a second time.
            SessionManager.instance.SaveUserImmediately(null, true, false);
            Assert.Equal("crumb 6", store.Held("crumb"));
        }
        store.game.CloseDialogs();
        Assert.Equal("crumb 6", store.Held("crumb"));
    }

    /// <summary>The sentence, the amount for two, and the line for analytics.</summary>
    [Theory]
    [InlineData("""{"type":"Item","parameters":{"name":"CampaignButton","count":3}}""", "Campaign Button x3", "6", "+1 CampaignButton3")]
    [InlineData("""{"type":"Item","parameters":{"name":"CampaignButton","count":0}}""", "Campaign Button x0", "0", "+1 CampaignButton")]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Event","resourceAmount":"1"}}""", "1 raffle ticket", "2", "+1 Event")]
    [InlineData("""{"type":"Resource","parameters":{"resourceType":"Event","resourceAmount":"2500000"}}""", "2.5M raffle tickets", "5M", "+2500000 Event")]
    [InlineData("""{"type":"TimeWarp","parameters":{"period":3600}}""", "1h of income at once", "2h", "TimeWarp 3600")]
    [InlineData(Wheel, "Whatever the wheel says", "", null)]
    [InlineData("""{"type":"ItemFromGachaBoxByRarity","parameters":{"string":"fair","Common":5,"Epic":2}}""", "Epic x2\nCommon x5\n", null, "PullByRarityFrom fair")]
    [InlineData("""{"type":"SurpriseBoxPull","parameters":{"boxName":"daily","pullAmount":2}}""", "A surprise. No shaking the box", null, "2 daily")]
    [InlineData("null", null, null, null)]
    public void Rewards_read_well(string reward, string? sentence, string? amountForTwo, string? summary)
    {
        // The amount is multiplied before it is shortened, so 2500000 for two reads "5M". Rarities
        // are listed with Epic before Common, whatever their order in the JSON. The analytics line
        // leaves out an item count of 0, and a null reward gives null three times.
        Assert.Equal((sentence, amountForTwo, summary),
            (RewardHelper.LocalizeReward(Read(reward)), RewardHelper.LocalizeRewardAmount(Read(reward), 2), RewardHelper.SummarizeReward(Read(reward))));
    }
}
