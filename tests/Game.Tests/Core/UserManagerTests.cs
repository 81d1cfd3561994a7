/*
 * Checks what UserManager keeps in a player's profile: timers, tags, statistics, logs, lists of
 * names and event sales. Each test starts its own HeadlessGame, which loads a profile into the
 * shared UserManager.instance. Getters for timers and tags may store the default they are given,
 * so the order of reads within a test matters.
 */
using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public class UserManagerTests
{
    static UserManager users => UserManager.instance;

    [Fact]
    public void Timers_and_tags_keep_the_default_that_they_were_asked_with()
    {
        using var game = new HeadlessGame();
        game.Start();
        users.SetTimer("zero", 0, GameMode.Default);
        users.SetTimer("set", 12, GameMode.Default);
        users.SetTag("empty", "", GameMode.Default);
        // A timer that is missing or 0 takes the default of 30 and keeps it, so the reads below
        // get 30 although they pass 0. A default of 0 is not stored, hence no entry for "none".
        Assert.Equal((30, 30, 12, 0), (users.GetTimer("new", 30, GameMode.Default), users.GetTimer("zero", 30, GameMode.Default),
            users.GetTimer("set", 30, GameMode.Default), users.GetTimer("none", 0, GameMode.Default)));
        Assert.Equal((30, 30), (users.GetTimer("new", 0, GameMode.Default), users.GetTimer("zero", 0, GameMode.Default)));
        Assert.DoesNotContain("none", users.GetTimers(GameMode.Default)!.Keys);
        // An empty tag counts as set and wins over the default, whereas a missing one adopts "x"
        // and still returns it when asked with null.
        Assert.Equal(("", "x", "x"), (users.GetTag("empty", "x", GameMode.Default), users.GetTag("new", "x", GameMode.Default), users.GetTag("new", null, GameMode.Default)));
    }

    [Fact]
    public void Without_a_profile_everything_reads_neutral_and_nothing_is_kept()
    {
        using var game = new HeadlessGame();
        game.Start();
        users.SetUser(null);
        users.SetFlag("f", true, GameMode.Default);
        users.ModifySavedStat("s", 1, GameMode.Default);
        // The defaults 5 and "x" are not returned either: without a profile the answers are 0 and
        // null.
        Assert.Equal((false, 0, 0, null), (users.GetFlag("f", GameMode.Default), users.GetCounter("c", GameMode.Default),
            users.GetTimer("t", 5, GameMode.Default), users.GetTag("t", "x", GameMode.Default)));
        Assert.Null(users.GetUser(GameMode.UserEvent));
        Assert.Equal(0, users.GetSavedStatAllValue("s", GameMode.Default));
        Assert.False(UserGameSettingsManager.instance.muteBGM);
    }

    [Fact]
    public void A_statistic_counts_a_run_a_life_and_all_time_with_the_best_runs()
    {
        using var game = new HeadlessGame();
        game.Start();
        // A delta of 0 is logged and creates no statistic.
        users.ModifySavedStat("s", 0, GameMode.Default);
        Assert.Contains(Log.Entries, e => e.Message == "delta for s is <= 0, 0");
        Assert.Null(users.GetSavedStat("s", false, GameMode.Default));

        users.ModifySavedStat("s", 5, GameMode.Default);
        // This ends a run at 5. The 3 added next makes the new run 3 and the life 5 + 3 = 8, while
        // the best run stays 5. The daily and weekly counts also run on to 8.
        users.GetSavedStat("s", false, GameMode.Default)!.ResetGameStats();
        users.ModifySavedStat("s", 3, GameMode.Default);
        Assert.Equal(
            new BigInteger[] { 3, 8, 5, 8, 5, 8, 8 },
            new[] { "saved_game", "saved_life", "saved_life_max", "saved_all", "saved_all_max", "saved_daily", "saved_weekly" }
                .Select(type => users.GetSavedStatValue(type, "s", GameMode.Default)));
        Assert.Equal(0, users.GetSavedStatValue("saved_yearly", "s", GameMode.Default));
        Assert.Contains(Log.Entries, e => e.Message == "Unspported stat type saved_yearly, unable to retrieve stat s");
    }

    [Fact]
    public void Logs_and_lists_of_names_keep_their_bounds()
    {
        using var game = new HeadlessGame();
        game.Start();
        // With room for three entries, the fourth pushes out the oldest, the delta of 1.
        GameManager.instance.config!.maxPremiumGameLogs = 3;
        foreach (var delta in new BigInteger[] { 1, 2, -50, 4 })
            users.AddPremiumGameLog(delta);
        Assert.Equal(["2 Premium", "-50 Premium", "4 Premium"], users.GetGameLogsByType("premium", GameMode.Default)!.Select(log => log.msg));

        users.SetItemAsPriority("hat");
        users.SetItemAsPriority("tie");
        // Naming "hat" again doesn't bring it to the front; "tie" is still the answer.
        users.SetItemAsPriority("hat");
        Assert.True(users.TryGetItemWithPriority(out var wanted));
        Assert.Equal("tie", wanted);
        Assert.True(users.TryRemoveItemFromPriorityList("tie"));
        Assert.False(users.TryRemoveItemFromPriorityList("tie"));

        Assert.Equal([true, false], new[] { users.TryAddActiveContract("c"), users.TryAddActiveContract("c") });
        users.SetMilestoneRewardApplied(12, "box", true, GameMode.Default);
        // The profile stores this exact key, so changing its spelling would lose rewards already
        // marked.
        Assert.True(users.GetMilestoneRewardsApplied(GameMode.Default)!["milestone_12_reward_box_recived"]);
    }

    [Fact]
    public void A_sale_of_an_event_remembers_what_was_bought()
    {
        using var game = new HeadlessGame();
        game.Start();
        // The null entry is skipped, so the stored sale has two items.
        var sale = new UserEventSaleConfig { name = "fair", type = "daily", saleItems = [new() { name = "pie" }, null, new() { name = "hat" }] };
        Assert.True(users.TrySetUserEventSale(sale));
        Assert.True(users.TrySetUserEventItemAsPurchased(sale, "pie"));
        // A sale already stored under this name is refused, which keeps the purchase of "pie" from
        // being overwritten.
        Assert.False(users.TrySetUserEventSale(sale));
        Assert.True(users.TryGetUserEventSale("fair", out var model));
        Assert.Equal([("pie", true), ("hat", false)], model.saleItems!.Select(item => (item.name!, item.purchased)));
        Assert.False(users.TrySetUserEventItemAsPurchased(new UserEventSaleConfig { name = "other" }, "pie"));
        Assert.True(users.TryRemoveUserEventSale("fair"));
    }
}
