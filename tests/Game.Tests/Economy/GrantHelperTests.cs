using Bandwagon.Engine;
using Xunit;

namespace Quillfen.Tests;

public sealed class GrantHelperTests
{
    [Fact]
    public void Gifts_that_are_due_come_one_after_the_other()
    {
        using var store = new SmallStore();
        Assert.False(GrantHelper.TryGrantUser());
        UserManager.instance.SetFlag("hungry", true, GameMode.None);
        UserManager.instance.SetFlag("noGrants", true, GameMode.None);
        Assert.False(GrantHelper.TryGrantUser());
        UserManager.instance.SetFlag("noGrants", false, GameMode.None);

        var tracked = new List<string>();
        AnalyticsHelper.OnEvent.Add((table, data) =>
        {
            if (table == "economy_transactions")
                tracked.Add($"{data["type"]}: {data["resources_summary"]}: {data["hard_currency_change"]}");
        });
        Assert.True(GrantHelper.TryGrantUser());
        Assert.Equal("Premium 5, crumb 3, mug 0", store.Held("Premium, crumb, mug"));
        Assert.Equal(TimeManager.instance.serverTime, UserManager.instance.GetTimer("muffins", 0, GameMode.None));

        // Closing each message brings the next gift.
        store.game.Play(1);
        DialogManager.instance.CloseActiveDialog();
        Assert.Equal("Premium 5, crumb 3, mug 1", store.Held("Premium, crumb, mug"));
        Assert.Equal(["muffins: +5 Premium, +1 crumb3: 5", "tea: +1 mug1: 0"], tracked);
    }

    [Fact]
    public void Only_what_was_given_is_announced()
    {
        using var store = new SmallStore();
        UserManager.instance.SetFlag("hungry", true, GameMode.None);
        GrantHelper.GetGrantConfigs()!.Find(grant => grant.name == "muffins")!.rewards[0].parameters!["resourceType"] = "Tulips";
        store.Hold("mug 3");
        var tracked = new List<object?>();
        AnalyticsHelper.OnEvent.Add((table, data) => tracked.Add(table == "economy_transactions" ? data["resources_summary"] : null));
        Assert.True(GrantHelper.TryGrantUser());
        Assert.Contains("+1 crumb3", tracked);

        // There is no room for the mug, so it stays due and nobody speaks of it.
        Assert.False(GrantHelper.TryGrantUser());
        Assert.Equal(0, UserManager.instance.GetTimer("tea", 0, GameMode.None));
        store.Hold("mug 0");
        Assert.True(GrantHelper.TryGrantUser());
    }
}
