/*
 * Checks how ItemManager keeps counts, turns held items into stacked effects, marks items as new
 * and describes politicians' effects. The tests mostly open a SmallStore, change counts through
 * the ItemManager singleton, and compare the stored count with the stacks in appliedEffects and
 * the entries in EffectManager. Ascension, a restart and an event change which items count and
 * where they are kept, so the order of calls within a test matters.
 */
using Xunit;

namespace Quillfen.Tests;

public sealed class ItemManagerTests
{
    static ItemManager items => ItemManager.instance;

    /// <summary>
    /// Reads the stacks of the item's first effect, and 0 where the item has no entry at all.
    /// </summary>
    static int Stacks(string item) => items.appliedEffects.GetValueOrDefault(item)?[0].count ?? 0;

    /// <summary>Added (or taken, where negative), and what the player has then.</summary>
    [Theory]
    [InlineData("mug", 2, 1, 3)]
    [InlineData("mug", 2, 2, 2)]
    [InlineData("mug", 2, -2, 0)]
    [InlineData("mug", 2, -3, 2)]
    [InlineData("crumb", int.MaxValue - 1, 5, int.MaxValue)]
    [InlineData("AllEventBadge", 0, 1, 0)]
    public void A_count_stays_within_its_limits(string item, int held, int change, int left)
    {
        // A mug that would pass its limit is refused whole: 2 and 2 more stay 2, not 3. Taking 3
        // from 2 likewise takes nothing. The crumb is cut off at int.MaxValue instead of
        // overflowing, and AllEventBadge can't be added by hand.
        using var store = new SmallStore();
        store.Hold($"{item} {held}");
        if (change > 0)
            Assert.Equal(left != held, items.AddItem(item, change, true));
        else
            items.RemoveItem(item, -change);
        Assert.Equal(left, items.GetItemCount(item));
        // An item that falls to zero loses its entry rather than keeping a 0.
        Assert.Equal(left > 0, store.user.items!.ContainsKey(item));
        // Negative amounts do nothing in either direction, so adding -1 is no way to remove.
        items.AddItem(item, -1, true);
        items.RemoveItem(item, -1);
        Assert.Equal(left, items.GetItemCount(item));
    }

    [Fact]
    public void Effects_count_as_often_as_the_player_has_the_item()
    {
        using var store = new SmallStore();
        var tap = GameplayStatManager.instance.GetClickBonus();
        items.AddItem("spoon", 3, true);
        Assert.Equal(3, Stacks("spoon"));
        // The second 3 lifts the stacks from 3 to 4, not to 6, and does so within the one effect
        // already there.
        items.AddItem("spoon", 3, true);
        Assert.Equal((4, 1), (Stacks("spoon"), EffectManager.instance.appliedEffects.Count));
        // Applying again what is already applied must not add a second multiplier.
        items.ApplyItemEffects("spoon", false);
        Assert.Single(GameplayStatManager.instance.GetGameplayStat(StatConstants.STAT_CLICK_BONUS)!.multipliers);
        LiveEvent.Open("harvest");
        UserManager.instance.SetCounter("spoon_level", 2, GameMode.UserEvent);
        items.AddItem("spoon", 1, true);
        // With spoon_level at 2 the stacks reach 8, twice the 4 from before.
        Assert.Equal(8, Stacks("spoon"));
        // These are the 3, 3 and 1 added above, so nothing is left and the tap bonus must be back
        // at its first value.
        items.RemoveItem("spoon", 7);
        Assert.Empty(EffectManager.instance.appliedEffects);
        Assert.Equal(tap, GameplayStatManager.instance.GetClickBonus());
    }

    [Fact]
    public void Badges_count_alone_before_the_first_ascension_and_together_after_it()
    {
        using var store = new SmallStore();
        items.AddItem("fair", 2, true);
        items.AddItem("rodeo", 3, true);
        // The count of AllEventBadge is the sum of the badges, 2 + 3, even while the fair's own
        // effect still stacks by itself.
        Assert.Equal((5, 2), (items.GetItemCount("AllEventBadge"), Stacks("fair")));
        UserManager.instance.ModifySavedStat(StatConstants.STAT_ASCEND, 1, GameMode.Default);
        items.SetItemCount("fair", 3);
        // Now 3 + 3 badges stack under AllEventBadge, and the fair's own effect is gone.
        Assert.Equal((6, 0), (Stacks("AllEventBadge"), Stacks("fair")));
        // A negative count is stored as zero, which leaves the 3 of the rodeo.
        items.SetItemCount("fair", -4);
        Assert.Equal((3, 3), (items.eventBadgesCount, Stacks("AllEventBadge")));
    }

    /// <summary>The speed boost forces its items before the items start up, and loses none of them until it is over.</summary>
    [Fact]
    public void Forced_effects_last_until_they_are_taken_back()
    {
        using var store = new SmallStore();
        items.AddItem("whistle", 1, true);
        // Holding a whistle isn't enough to apply it; after the forced call below, further
        // whistles stack at once.
        Assert.Equal(0, Stacks("whistle"));
        items.ApplyItemEffects("whistle", true);
        items.AddItem("whistle", 1, true);
        Assert.Equal(2, Stacks("whistle"));
        GameManager.instance.StartStep(GameManager.instance.SoftRestart(false));
        // The restart is a sequence of steps that runs over several frames, so the game needs time
        // to finish it.
        store.game.Wait(3);
        Assert.Equal((2, 1), (Stacks("whistle"), EffectManager.instance.appliedEffects.Count));
        // This ends the forcing too: the whistle added next stays without effect.
        items.RemoveItemEffects("whistle");
        items.AddItem("whistle", 1, true);
        Assert.Equal((0, 0), (Stacks("whistle"), EffectManager.instance.appliedEffects.Count));
    }

    [Fact]
    public void Items_are_new_until_they_are_looked_at()
    {
        using var store = new SmallStore();
        store.Hold("mug 2");
        Assert.True(items.IsAnyItemMarkedNew([ItemType.Simple]));
        items.MarkItemAsOld(items.GetItemConfig("mug"));
        Assert.False(items.IsAnyItemMarkedNew([ItemType.Simple]));
        items.AddItem("mug", 1, true);
        Assert.True(items.IsAnyItemMarkedNew(null));
    }

    [Fact]
    public void An_event_replaces_and_adds_items()
    {
        using var store = new SmallStore();
        items.AddItem("mug", 1, true);
        store.EnterEvent();
        // The campaign refuses a fourth mug, but the event's own mug takes 10 on top of 1. The
        // mugs still go to the campaign's user, the corncobs to the event's.
        Assert.True(items.AddItem("mug", 10, true));
        Assert.True(items.AddItem("corncob", 2, true));
        Assert.Equal((11, 2), (UserManager.instance.GetDefaultGameModeUser()!.items!["mug"], store.user.items!["corncob"]));
    }

    [Theory]
    [InlineData("""[{"effectType":"MultiplyInvestmentBonus","effectOptions":{"investments":["tea","toys"]}}]""", "Helps <tea_name> and <toys_name> earn more")]
    [InlineData("""[{"effectType":"MultiplyInvestmentSpeed","effectOptions":{"investments":["tea","toys","coal"]}}]""",
        "Helps <tea_name>, <toys_name> and <coal_name> work faster")]
    [InlineData("""[{"effectType":"MultiplyInvestmentBonus","effectOptions":{"investment":"tea"}}]""", "<politician_effect_desc_MultiplyInvestmentBonus_tea>")]
    [InlineData("""[{"effectType":"LobbyCost"}]""", "<politician_effect_desc_LobbyCost>")]
    [InlineData("[]", "")]
    [InlineData("null", "")]
    public void A_politicians_card_tells_what_it_does(string effects, string text)
    {
        using var store = new SmallStore();
        Assert.Equal(text, items.LocalizePoliticianItemEffectDescription(new() { effects = JsonUtil.Deserialize<List<EffectConfig>>(effects) }));
    }
}
