using System.Text.Json.Nodes;
using Bandwagon.Platform;
using Xunit;

namespace Quillfen.Tests;

/// <summary>What the system shows while the game is closed.</summary>
public sealed class ReminderTests : IReminders, IDisposable
{
    readonly List<(DateTime time, string text)> m_reminders = [];
    readonly HeadlessGame m_game = new() { Now = new DateTime(2027, 3, 1, 12, 0, 0, DateTimeKind.Local).ToUniversalTime() };

    public ReminderTests() => PlatformBindings.reminders = this;

    public bool AreAllowed { get; private set; } = true;

    static NotificationManager Manager => NotificationManager.instance;

    void IReminders.Schedule(DateTime time, string text) => m_reminders.Add((time, text));

    void IReminders.CancelAll() => m_reminders.Clear();

    public void Dispose()
    {
        PlatformBindings.reminders = null;
        m_game.Dispose();
    }

    [Theory]
    [InlineData("""{ "quietPeriod": 3600, "queueInterval": 1800 }""", "10 120", "60 120")]
    [InlineData("""{ "queueInterval": 1800 }""", "120 120 120", "120 150 180")]
    [InlineData("""{ "queueInterval": 1800 }""", "20 -5 10", "10 40")]
    [InlineData("""{ "testMode": true, "quietPeriod": 60, "queueInterval": 120 }""", "500 1 70", "1 3 5")]
    [InlineData("""{ "nightBegins": 21, "nightEnds": 10 }""", "530 550 900 1330", "530 1320 1320 1330")] // From nine in the evening until ten in the morning.
    [InlineData("""{ "nightBegins": 12, "nightEnds": 14 }""", "10 130", "120 130")]
    public void They_come_in_good_time_and_not_at_night(string config, string minutes, string expected)
    {
        m_game.Configs["notifications"] = config;
        m_game.StartOnly(typeof(NotificationManager));
        var now = m_game.Now.ToLocalTime();
        Manager.ScheduleLocalNotifications([.. minutes.Split(' ').Select(after => new LocalNotificationModel { fireDate = now.AddMinutes(int.Parse(after)) })], true);
        Assert.Equal(expected, string.Join(' ', m_reminders.Select(reminder => Math.Round((reminder.time - now).TotalMinutes))));
    }

    [Fact]
    public void Whoever_leaves_hears_of_few_things_and_whoever_is_back_of_none()
    {
        m_game.Start();
        Assert.Empty(m_reminders);
        m_game.Quit();
        Assert.InRange(m_reminders.Count, 2, 4);
        Assert.Contains(m_reminders, reminder => reminder.text.StartsWith("Your campaign earned money", StringComparison.Ordinal));
        Assert.DoesNotContain(m_reminders, reminder => reminder.text.StartsWith('<'));
        Assert.All(m_reminders.Zip(m_reminders.Skip(1)), pair => Assert.True(pair.Second.time - pair.First.time >= TimeSpan.FromHours(20)));
        m_game.Start();
        Assert.Empty(m_reminders);

        m_game.ShowPage("more");
        m_game.ScrollTo("m_remindersContainer");
        m_game.Tap("m_remindersContainer");
        m_game.Quit();
        Assert.Empty(m_reminders);
    }

    [Fact]
    public void The_gift_that_rests_and_an_offer_that_ends_are_told_of_in_time()
    {
        m_game.Configs["notifications"] = "{}";
        m_game.Start();
        var gift = ShopManager.instance.GetShopItemConfigByName("IAPBundle_FreeDailyGacha")!;
        var offer = ShopManager.instance.GetShopItemConfigsByPurchaseType(ShopItemPurchaseType.Resource)[0];
        offer.prereqs = [new() { ["type"] = "timer", ["string"] = "offer", ["int"] = 10_000, ["bool"] = false }];
        LocalizationManager.instance.LoadCSV($"{LocalizationManager.readTable()}\nShopItemNotification_{offer.name},The last hats!\n");
        gift.NotePurchase();
        m_game.SetTimer("offer", 0);
        SessionManager.instance.ScheduleLocalNotifications();
        Assert.Equal((gift.cooldownDuration, 2800), (SecondsUntil("Your daily gift"), SecondsUntil("The last hats!")));

        m_game.SetTimer("offer", -2800); // It ends in two hours, so it's too late.
        SessionManager.instance.ScheduleLocalNotifications();
        Assert.DoesNotContain(m_reminders, reminder => reminder.text == "The last hats!");
    }

    [Fact]
    public void Where_the_system_shows_none_nothing_is_scheduled_and_nobody_is_asked()
    {
        AreAllowed = false;
        m_game.Start();
        Assert.False(m_game.Find("m_remindersContainer")?.ActiveSelf ?? false);
        m_game.Quit();
        Assert.Empty(m_reminders);
        Assert.Contains(File.ReadLines(Path.Combine(m_game.Folder, "events.jsonl")), line => (string?)JsonNode.Parse(line)!["data"]?["local_notifs_enabled"] == "False");
    }

    int SecondsUntil(string text) =>
        (int)Math.Round((Assert.Single(m_reminders, reminder => reminder.text.StartsWith(text, StringComparison.Ordinal)).time - m_game.Now.ToLocalTime()).TotalSeconds);
}
