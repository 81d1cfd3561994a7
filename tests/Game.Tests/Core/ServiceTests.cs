/*
 * Exercises the services under the game: version comparison, file parsing, logging, clocks, time
 * scale, error reports, device quality, the event bus and the instance mapper. Parsing and version
 * tests call static helpers directly, while tests of clocks and reports run a HeadlessGame, whose
 * time they move with Now, RunFrame and Wait. Managers are reached through static instance
 * properties, so a test that quits and restarts the game reads them again afterwards. Static state
 * changed by hand, such as the asset folder or a log listener, is put back within the test.
 */
using System.Text;
using Bandwagon.Engine;
using Bandwagon.Platform;
using Xunit;

namespace Quillfen.Tests;

public class ServiceTests
{
    /// <summary>
    /// Parts compare as integers from the left, and the first difference decides: 1.10 is above 1.9
    /// because 10 &gt; 9, and 2.0 meets 1.3 although 0 &lt; 3. A missing part counts as zero, so
    /// 1.2 meets 1.2.0 but not 1.2.1. An empty version on either side passes.
    /// </summary>
    [Theory]
    [InlineData("1.2", "1.2", true)]
    [InlineData("1.2.0", "1.2", true)]
    [InlineData("1.2.1", "1.2", false)]
    [InlineData("1.2", "1.2.1", true)]
    [InlineData("1.10", "1.9", false)]
    [InlineData("2.0", "10.0", true)]
    [InlineData("1.3", "2.0", true)]
    [InlineData("", "1.0", true)]
    [InlineData("1.0", "", true)]
    public void Versions_compare_number_by_number(string required, string actual, bool meets) =>
        Assert.Equal(meets, VersionUtil.MeetsOrExceedsVersion(required, actual));

    [Fact]
    public void A_build_file_may_hold_a_number_for_a_text_and_rubbish_costs_nothing()
    {
        // The JSON number 317 comes back as text, and an object where a text belongs yields
        // LocalBranch instead of failing the read.
        Assert.Equal(("317", "LocalBranch"), (BuildManifest.Read("""{ "buildNumber": 317 }""")!.buildNumber, BuildManifest.Read("""{ "scmBranch": {} }""")!.scmBranch));
        // Text that isn't JSON still gives a manifest, not null.
        Assert.Equal("0", BuildManifest.Read("rubbish")!.buildNumber);
    }

    /// <summary>
    /// A repeated name is refused just as an unclosed brace is.
    /// </summary>
    [Theory]
    [InlineData("{}", true)]
    [InlineData("{", false)]
    [InlineData("""{ "name": "one", "name": "two" }""", false)]
    public void An_environment_file_is_read_whole_or_refused(string text, bool isRead)
    {
        using var world = new World();
        var (assets, folder) = (AssetFiles.Folder, Directory.CreateTempSubdirectory("assets").FullName);
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "intro")).FullName, "environment.json"), text);
        AssetFiles.Folder = folder;
        // What is downloaded can't change the settings of the build, such as where downloads come from.
        AssetFiles.Bundles = [AssetBundle.Open(new MemoryStream(AssetBundle.Pack([new("intro/environment.json", "{}"u8.ToArray())])))!];
        // The bundle offers a valid file under the same path as the one on disk. If the bundle
        // were read, the two broken cases would initialize and the test would fail.
        EnvironmentManager.instance.Initialize();
        AssetFiles.Bundles = [];
        // The folder goes back before the assertion, so a failing case doesn't leave later tests
        // with a deleted folder.
        AssetFiles.Folder = assets;
        Directory.Delete(folder, recursive: true);
        Assert.Equal(isRead, EnvironmentManager.instance.initialized);
    }

    [Fact]
    public void Whoever_logs_hears_nothing_of_a_listener_that_fails()
    {
        static void Fail(LogEntry entry) => throw new InvalidOperationException("no paper");
        // Fail subscribes ahead of the capture, so the captured line shows that an exception in
        // one listener doesn't keep the message from the next.
        Log.Written += Fail;
        using var next = new LogCapture();
        Log.Error("the printer is on fire");
        Log.Written -= Fail;
        Assert.Equal(["Error: the printer is on fire"], next.Lines);
        // The listener's exception becomes the newest entry, yet the capture above holds only one
        // line: the failure is recorded without being announced to listeners.
        Assert.Contains("no paper", Log.Entries[^1].Message);
    }

    [Fact]
    public void The_clock_goes_on_by_itself_and_each_setting_counts_from_then()
    {
        using var game = new HeadlessGame();
        game.Start();
        var clock = TimeManager.instance;
        UserManager.instance.SetTimer("offer", 1_700_000_100, GameMode.Default);
        clock.serverTime = 1_700_000_000;
        // Thirty seconds pass in one frame, which moves serverTime from 1_700_000_000 to
        // 1_700_000_030.
        game.RunFrame(30);
        Assert.Equal(1_700_000_100, UserManager.instance.GetTimer("offer", 0, GameMode.Default)); // Only the device's clock can have been wrong.
        Assert.Equal(1_700_000_030, clock.serverTime);
        // Remaining and elapsed time are one difference with opposite signs, and a past event
        // gives a negative remainder.
        Assert.Equal(-30, TimeHelper.GetTimeRemainingUntilEvent(1_700_000_000));
        Assert.Equal(30, TimeHelper.GetTimeElapsedSinceEvent(1_700_000_000));
        Assert.Equal(new DateTime(2023, 11, 14, 22, 13, 50), TimeHelper.GetServerDateTime());
        clock.SetTimeTravelDuration(3600);
        // Time travel is added on top of the running clock: 1_700_000_030 + 3600.
        Assert.Equal(1_700_003_630, clock.serverTime);
    }

    [Fact]
    public void A_campaign_still_opens_when_the_seconds_of_the_clock_have_run_out()
    {
        using var game = new HeadlessGame();
        game.Start().SetLevel(3);
        // Signed 32-bit Unix seconds end at 2,147,483,647, in January 2038, so the present moment
        // no longer fits into them here.
        game.Quit().Now = new DateTime(2040, 1, 18, 22, 0, 0, DateTimeKind.Utc);
        game.Start().Away(86400).Wait(5);
        Assert.Equal((true, 3), (GameManager.IsReady(), CandidateManager.instance.GetCandidateLevel()));
        Assert.Empty(game.Errors);
    }

    /// <summary>A computer may believe for an evening that it is next year.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_sets_a_wrong_clock_right_waits_no_longer_than_before(bool whileClosed)
    {
        using var game = new HeadlessGame();
        game.Start();
        SetClock(400);
        game.SetTimer("offer", 500);
        game.SetTimer("film", -500);
        UserManager.instance.GetDefaultGameModeUser()!.spells!["haste"] = new() { endTimes = [TimeManager.instance.serverTime + 50] };
        // The timers were set while the clock was 400 days ahead. If they kept their absolute
        // times, "offer" would now have some 400 days left instead of 500 seconds, so each must
        // move along with the clock.
        SetClock(-400);
        var now = TimeManager.instance.serverTime;
        int Left(string timer) => UserManager.instance.GetTimer(timer, 0, GameMode.Default) - now;
        // The margin of 20 seconds allows for the time that passes while the game starts and
        // waits.
        Assert.InRange(Left("offer"), 480, 500);
        Assert.InRange(Left("film"), -520, -500);
        Assert.InRange(SpellManager.instance.GetSpellTimeRemaining("haste"), 30, 50);
        Assert.InRange(ContractsManager.instance.GetResetTime(ContractType.DAILY) - now, 0, 86400);

        void SetClock(int days)
        {
            // With whileClosed the change is met on loading; otherwise the clock jumps while the
            // game is open.
            if (whileClosed)
                game.Quit();
            game.Now = game.Now.AddDays(days);
            game.Start().Wait(3);
        }
    }

    /// <summary>Yesterday's clock pays no mission twice and takes no vault of this week.</summary>
    [Theory]
    [InlineData(-20)]
    [InlineData(-24)]
    [InlineData(-30)]
    public void Who_sets_the_clock_to_yesterday_lives_no_day_twice(int hours)
    {
        using var game = new HeadlessGame();
        game.Start().Wait(2);
        var (bank, missions) = (BankManager.instance, ContractsManager.instance);
        // The bank reports time left, so serverTime is added to turn it into a moment. All three
        // values can then be compared across the change of clock.
        string Ends() =>
            $"{missions.GetResetTime(ContractType.DAILY)} {missions.GetResetTime(ContractType.WEEKLY)} "
            + $"{bank.TimeUnitlNextOffshoreAccountReset() + TimeManager.instance.serverTime}";
        var ends = Ends();
        var today = missions.GetUnixCurrentDate();
        var (gift, goods) = (FindItem(ShopGridItemType.CooleableShopGridItem), FindItem(ShopGridItemType.ShopTimedGridItem));
        gift.NotePurchase();
        goods.NotePurchase();
        var rests = gift.GetCountdown() + goods.GetCountdown();
        // The indexer at the end throws if this contract is gone, so the test demands that
        // UpdateFinishedContracts keeps it, with its date, although the clock has gone back.
        UserManager.instance.GetFinishedContracts()["done"] = new() { name = "done", StartingDate = today, IsClaimed = true };
        game.Quit();
        game.Now = game.Now.AddHours(hours);
        game.Start().Wait(3);
        missions.UpdateFinishedContracts();
        (bank, missions) = (BankManager.instance, ContractsManager.instance);
        // Ends captures the variables, not the managers they held at first, so it now asks the
        // managers of the restarted game.
        Assert.Equal(ends, Ends());
        // The moment at which each item is available again stays put, so its countdown grows by
        // the hours set back. For -20 hours that is 72000 seconds each, 144000 for both, less up
        // to 60 for the time that has run.
        Assert.InRange(gift.GetCountdown() + goods.GetCountdown() - rests, -7200 * hours - 60, -7200 * hours);
        Assert.Equal(today, UserManager.instance.GetFinishedContracts()["done"].StartingDate);

        static ShopItemConfig FindItem(ShopGridItemType type) =>
            ShopManager.instance.config!.featuredShopItems!.Concat(ShopManager.instance.config.hardCurrencyShopItems ?? []).First(item => item.type == type);
    }

    [Fact]
    public void A_clock_set_right_is_right_in_every_profile()
    {
        using var game = new HeadlessGame();
        game.Start().Wait(1);
        // This timer belongs to an event's own model, not to the default profile. Left unshifted,
        // it would have 500 + 18000 seconds to go after the clock goes back five hours.
        UserEventManager.instance.GetEventUserModel("001;fair")!.timers!["offer"] = TimeManager.instance.serverTime + 500;
        game.Quit();
        game.Now = game.Now.AddHours(-5);
        game.Start().Wait(1);
        Assert.InRange(UserEventManager.instance.GetEventUserModel("001;fair")!.timers!["offer"] - TimeManager.instance.serverTime, 480, 500);
    }

    [Fact]
    public void The_newest_request_decides_how_fast_game_time_runs()
    {
        using var game = new HeadlessGame();
        game.Start();
        var scales = TimeScaleManager.instance;
        Assert.True(scales.AddGameTimeScale("a", 0));
        Assert.True(scales.AddGameTimeScale("b", 0.5f));
        // A name that already holds a request is refused, and its value of 3 is dropped: "b" stays
        // in charge with 0.5.
        Assert.False(scales.AddGameTimeScale("a", 3));
        Assert.Equal((0.5f, "b"), (GameTime.Scale, scales.activeGameMutex));
        // Removing an older request changes nothing while a newer one stands.
        scales.RemoveGameTimeScale("a");
        Assert.Equal(0.5f, GameTime.Scale);
        // With no request left, the scale returns to 1 and no name is active.
        scales.RemoveGameTimeScale("b");
        Assert.Equal((1f, null), (GameTime.Scale, scales.activeGameMutex));
    }

    [Fact]
    public void Error_reports_carry_the_last_steps_and_a_storm_of_them_ends_in_silence()
    {
        using var game = new HeadlessGame();
        game.Start();
        var posts = new List<List<KeyValuePair<string, string>>>();
        var log = LogManager.instance;
        // Reports land in a list instead of being sent, and done is called at once, so none stays
        // under way.
        log.post = (_, fields, done) =>
        {
            posts.Add(fields);
            done();
        };
        // The call to Single below shows that this error isn't posted, not even after the address
        // has been filled in.
        Log.Error("before the intake is known");
        EnvironmentManager.instance.GetConfigValue("loggly")!["url"] = "https://logs.example";
        EnvironmentManager.instance.GetConfigValue("loggly")!["token"] = "secret";
        EnvironmentManager.instance.GetConfigValue("loggly")!["tag"] = "tests";
        log.StartStep(log.Reset());

        log.AddBreadcrumb(new string('x', 61));
        log.AddBreadcrumb("last");
        log.SendLog("Something", "", LogSeverity.Error, new() { ["Message"] = "other", ["Extra"] = "1" });
        var record = posts.Single().ToDictionary();
        // Extra fields are added but can't replace the report's own: Message stays "Something"
        // although the caller passed "other".
        Assert.Equal(("Something", "1", PlayFabManager.instance.playFabId), (record["Message"], record["Extra"], record["PlayFabId"]));
        // Steps are listed newest first and cut to 60 characters, so the 61 letters come back as
        // 60.
        Assert.StartsWith("last," + new string('x', 60) + ",", record["Breadcrumbs"]);
        Assert.DoesNotContain(record.Values, value => value.Contains("secret"));

        Log.Warning("not posted");
        // Ten rounds of 20 errors would make 200 posts. No more than 30 may get out, counting the
        // report above.
        for (var window = 0; window < 10; window++)
        {
            for (var i = 0; i < 20; i++)
                Log.Error("storm");
            game.RunFrame(31);
        }
        Assert.InRange(posts.Count, 20, 30);
        var silence = posts.Count;
        // Another 31 seconds bring no new allowance, so the silence outlasts a single round.
        game.RunFrame(31);
        Log.Error("nobody hears");
        Assert.Equal(silence, posts.Count);
    }

    [Fact]
    public void A_device_is_judged_by_its_model_first_and_then_by_its_memory()
    {
        var config = new QualitySettingsConfig
        {
            AndroidMinSystemMemoryDefault = 3000, AndroidMinSystemMemoryMedium = 1500, AndroidMinVideoMemoryDefault = 1000, AndroidMinVideoMemoryMedium = 500,
            AndroidDefault = DeviceQuality.High,
            Android = { ["old"] = DeviceQuality.Medium },
        };
        DeviceQuality Judge(string model, int memory, int video = 0) => QualitySettingsHelper.GetDeviceQualityForAndroid(
            new PlatformProfile { DeviceModel = model, SystemMemoryMegabytes = memory, VideoMemoryMegabytes = video }, config);
        // A listed model takes its entry whatever its memory, so "old" is Medium even with 9000.
        // Others must reach both limits of a level: 3000 with 500 of video memory is Medium, with
        // 499 Low. A video memory of 0 counts as unknown and is left out, which is why 3000 alone
        // gives High.
        Assert.Equal(
            [DeviceQuality.Medium, DeviceQuality.High, DeviceQuality.Medium, DeviceQuality.Low, DeviceQuality.Medium, DeviceQuality.Low],
            new[] { Judge("old", 9000), Judge("new", 3000), Judge("new", 1500), Judge("new", 1499), Judge("new", 3000, 500), Judge("new", 3000, 499) });
        Assert.Equal(DeviceQuality.Low, QualitySettingsHelper.GetDeviceQualityForAndroid(new PlatformProfile(), null));
    }

    [Fact]
    public void The_bus_calls_each_listener_once_in_order_and_the_mapper_shares_instances()
    {
        var heard = new List<string>();
        void First() => heard.Add("first");
        void Second()
        {
            heard.Add("second");
            // The listener list changes in the middle of a dispatch. First has already been called
            // in that round, so it is heard once and then no more.
            EventBus.instance.RemoveListener("test", First);
        }
        EventBus.instance.AddListener("test", First);
        EventBus.instance.AddListener("test", Second);
        // Adding the same listener again has no effect; otherwise "first" could be heard twice in
        // the first round.
        EventBus.instance.AddListener("test", First);
        EventBus.instance.DispatchEvent("test");
        EventBus.instance.DispatchEvent("test");
        EventBus.instance.RemoveListener("test", Second);
        EventBus.instance.DispatchEvent("test");
        Assert.Equal(["first", "second", "second"], heard);

        // Asking for an interface that was never bound throws, and the message names it.
        Assert.Contains("IFormattable", Assert.Throws<InvalidOperationException>(() => InterfaceMapper.instance.GetInstance<IFormattable>()).Message);
        InterfaceMapper.instance.Bind<ICloneable>().ToSingleton<UserModel>();
        Assert.Same(InterfaceMapper.instance.GetInstance<ICloneable>(), InterfaceMapper.instance.GetInstance<ICloneable>());
    }
}
