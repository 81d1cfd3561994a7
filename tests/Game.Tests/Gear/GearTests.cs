/*
 * Checks the rules of the wardrobe itself, without the shop's dialogs: what worn and collected
 * clothes do, how boxes draw, how spares are used up and how the day's offer is chosen. The tests
 * grant and put on pieces through SmallWardrobe and compare its short texts Effects and Owned with
 * what is expected. Restarts, retirements and passing days go through the same running game.
 * Chance.Roll and the shop config are static, so a test that changes them affects whatever runs
 * after it until they are set back.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class GearTests : IDisposable
{
    /// <summary>
    /// Only the time of day of the reset counts: offers made long after this date still end at
    /// 23:59:59.
    /// </summary>
    static readonly GearShopConfig s_shop = new()
    {
        targetOfferResetTime = new DateTime(2000, 1, 1, 23, 59, 59),
        targetExchangeValues = [new() { type = GearRarity.common, amount = 30 }, new() { type = GearRarity.rare, amount = 90 }],
    };

    readonly SmallWardrobe m_wardrobe = new();

    static GearSystemManager gear => SmallWardrobe.gear;

    public void Dispose()
    {
        // Chance outlives the game, and tests here replace its Roll, so it is seeded again after
        // each of them.
        Chance.Seed(1);
        m_wardrobe.Dispose();
    }

    [Fact]
    public void What_is_worn_and_collected_counts_once_through_restarts_and_modes()
    {
        // Tramp and king are both complete and each gives medal, hence medal2 before anything is
        // worn. The second pair of shoes adds nothing.
        SmallWardrobe.Own("bowler", "shoes", "shoes", "crown", "robe");
        Assert.Equal("medal2", SmallWardrobe.Effects);
        // Bowler is put on twice but counts once, and toque is not owned, so it changes nothing.
        // Wearing both pieces of tramp brings charm.
        SmallWardrobe.PutOn("shoes", "bowler", "bowler", "toque");
        const string Tramp = "bowler1 charm1 medal2 shoes1";
        Assert.Equal((Tramp, "tramp"), (SmallWardrobe.Effects, gear.Model!.complete));

        m_wardrobe.game.Wait(3); // Clothes are saved soon, not only with the next purchase.
        m_wardrobe.game.Kill().Start();
        Assert.Equal(Tramp, SmallWardrobe.Effects);
        // Neither the fair nor a retirement within it takes the clothes off, unlike a retirement
        // at home.
        LiveEvent.EnterFair(m_wardrobe.game);
        Assert.Equal(Tramp, SmallWardrobe.Effects);
        Assert.True(RetirementManager.instance.Retire());
        m_wardrobe.game.WaitUntil(GameManager.IsReady);
        Assert.Equal(Tramp, SmallWardrobe.Effects);
        LiveEvent.Leave(m_wardrobe.game);
        Assert.Equal(Tramp, SmallWardrobe.Effects);

        // Crown and bowler both go on the head, so crown takes its place. Tramp is broken up and
        // charm goes with it, while shoes stay on.
        SmallWardrobe.PutOn("crown");
        Assert.Equal(("crown1 medal2 shoes1", ""), (SmallWardrobe.Effects, gear.Model!.complete));
        SmallWardrobe.PutOn("robe");
        Assert.Equal(("awe1 crown1 medal2 robe1 shoes1", "king"), (SmallWardrobe.Effects, gear.Model!.complete));
        Assert.Empty(m_wardrobe.game.Errors);
    }

    /// <summary>
    /// The badge rests on owning both pieces, so medal1 remains when the worn ones come off. The
    /// restart shows that the empty outfit is saved too.
    /// </summary>
    [Fact]
    public void Whoever_retires_leaves_without_clothes_but_keeps_them()
    {
        SmallWardrobe.Own("bowler", "shoes");
        SmallWardrobe.PutOn("bowler", "shoes");
        Assert.True(RetirementManager.instance.Retire());
        m_wardrobe.game.WaitUntil(GameManager.IsReady);
        Assert.Equal(("medal1", "bowler1 shoes1", 0), (SmallWardrobe.Effects, SmallWardrobe.Owned, gear.Model!.equiped!.Count));
        m_wardrobe.game.Kill().Start();
        Assert.Equal(("medal1", 0), (SmallWardrobe.Effects, gear.Model!.equiped!.Count));
    }

    /// <summary>
    /// Cook names an equipReward that no component defines. The set still counts as complete, only
    /// without a bonus effect. Ascension then takes everything off, and star stays because it comes
    /// from owning.
    /// </summary>
    [Fact]
    public void A_set_whose_bonus_is_missing_can_be_worn_all_the_same()
    {
        SmallWardrobe.Own("toque", "apron", "ladle");
        SmallWardrobe.PutOn("toque", "apron", "ladle");
        Assert.Equal(("apron1 ladle1 star1 toque1", "cook"), (SmallWardrobe.Effects, gear.Model!.complete));
        AscensionManager.Events.Ascension();
        Assert.Equal(("star1", ""), (SmallWardrobe.Effects, gear.Model!.complete));
    }

    [Fact]
    public void Boxes_draw_by_weight_and_tell_of_what_is_new()
    {
        var news = 0;
        GearSystemManager.Events.OnNewItemGranted.Add(() => news++);
        // The weights are 3, 1 and 0, in all 4. A roll of 0.74 comes to 2.96, still below bowler's
        // 3, and 0.75 comes to exactly 3, which is shoes. Even a roll of 1 stops at shoes, as
        // crown weighs nothing.
        foreach (var (roll, piece) in new[] { (0f, "bowler"), (0.74f, "bowler"), (0.75f, "shoes"), (1f, "shoes") })
        {
            Chance.Roll = () => roll;
            Assert.True(gear.TryGetRandomItemFromBox("trunk", out var drawn));
            Assert.Equal(piece, drawn.name);
        }
        // The roll is still 1, so all three are shoes, and one event covers them. The draws above
        // granted nothing, or there would be more than these three.
        Assert.True(Open("trunk", 3));
        Assert.Equal(("shoes3", 1), (SmallWardrobe.Owned, news));
        // One box has no items, one holds an undefined piece and one does not exist. Each gives
        // false, so the chain goes on to the last.
        Assert.False(Open("empty", 1) || Open("moths", 1) || Open("nowhere", 1));
        Assert.Equal("shoes3", SmallWardrobe.Owned);

        // Takes away one copy, not all of them.
        gear.RemoveGearItem(gear.Items!.First(item => item.name == "shoes"));
        Assert.Equal("shoes2", SmallWardrobe.Owned);
    }

    /// <summary>Those that came first go first, one of each stays, and too few are left alone.</summary>
    [Fact]
    public void Spare_pieces_pay_for_others()
    {
        SmallWardrobe.Own("shoes", "shoes", "shoes", "crown", "crown", "ladle", "ladle", "ladle", "ladle");
        // Shoes 3 - 1 and ladle 4 - 1 make 5 common spares, and crown 2 - 1 makes one rare.
        Assert.Equal((5, 1), (gear.GetExtraItemsAmountByRarity(GearRarity.common), gear.GetExtraItemsAmountByRarity(GearRarity.rare)));
        Assert.False(gear.TryConsumeItemsForExchange(new() { type = GearRarity.common, amount = 6 }));
        // Two shoes go, down to the last pair, and then one ladle. The refused call for 6 took
        // nothing, or less would be left.
        Assert.True(gear.TryConsumeItemsForExchange(new() { type = GearRarity.common, amount = 3 }));
        Assert.Equal("shoes1 crown2 ladle3", SmallWardrobe.Owned);
    }

    [Fact]
    public void Once_a_day_a_missing_piece_is_on_offer()
    {
        Assert.Equal("", Offer());
        SmallWardrobe.Own("toque");
        // With a roll of 0 the first of the two pieces that cook lacks comes up. Tramp stands
        // earlier in the config but is passed over, as nothing of it is owned.
        Chance.Roll = () => 0;
        Assert.Equal("apron for 30 until 23:59:59", Offer());
        SmallWardrobe.Own("crown"); // One piece to go: that is wanted most, but not before tomorrow.
        Assert.Equal("apron for 30 until 23:59:59", Offer());
        Assert.False(gear.ShouldShowDotNotificationForNewTargetBoxItem());

        m_wardrobe.game.Away(86400);
        Assert.True(gear.ShouldShowDotNotificationForNewTargetBoxItem());
        Assert.Equal("robe for 90 until 23:59:59", Offer());
        Assert.False(gear.ShouldShowDotNotificationForNewTargetBoxItem());
        // King is complete now, so the choice falls back to cook.
        SmallWardrobe.Own("robe");
        m_wardrobe.game.Away(86400);
        Assert.Equal("apron for 30 until 23:59:59", Offer());
        m_wardrobe.game.Away(86400);
        Assert.Equal("ladle for 30 until 23:59:59", Offer()); // Never the same twice while there is another one.

        // The config is shared, so the old time is put back right after the check.
        s_shop.targetOfferResetTime = new DateTime(2000, 1, 1, 6, 0, 0);
        m_wardrobe.game.Away(86400);
        Assert.Equal("", Offer()); // It's noon: today's offer has ended.
        s_shop.targetOfferResetTime = new DateTime(2000, 1, 1, 23, 59, 59);
        // Cook and king are complete and tramp is not begun, so nothing is left to offer, and the
        // stored target is empty too.
        SmallWardrobe.Own("apron", "ladle");
        Assert.Equal(("", ""), (Offer(), UserManager.instance.GetTag(GearSystemManager.TARGET_ITEM, null, GameMode.Default)));
    }

    static bool Open(string box, int draws) =>
        RewardHelper.ApplyReward(new() { type = RewardType.GearBox, parameters = new() { ["boxName"] = box, ["int"] = draws } }, 1, 0, true, null);

    /// <summary>The piece, its price in both purses, and when the offer ends.</summary>
    static string Offer()
    {
        // Asking is not neutral: the first call of a day settles that day's piece, and it puts out
        // the dot.
        var offer = gear.GetTargetOffer(s_shop, "Boxes");
        if (offer.Count == 0)
            return "";
        Assert.Equal(["Premium", "Contract"], offer.Select(item => item.resourceType));
        Assert.All(offer, item => Assert.True(item.MeetsPrereqs() && item.resourceCost == offer[0].resourceCost && item.subGroupPointer == "Boxes"));
        // The first prereq holds the length of the offer in seconds, counted from the stored time
        // at which it was made. Noon is second 43200 of the day, and 43199 more lead to 23:59:59.
        var end = UserManager.instance.GetTimer(GearSystemManager.OFFER_MADE, 0, GameMode.Default) + (int)offer[0].prereqs![0]["int"]!;
        return $"{RewardHelper.GetTargetItemName(offer[0].rewards![0])} for {offer[0].resourceCost} until {DateTime.UnixEpoch.AddSeconds(end):HH:mm:ss}";
    }
}
