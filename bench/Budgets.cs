/*
 * Measures start-up, drawing, saving, memory and long play, and prints each result as a row with
 * its budget, if it has one. Print runs the whole series; the other public methods run a part of
 * it. Measurements of the published program go through PlayedGame and Tour, while the rest run a
 * HeadlessGame, a BotRun or a LocalCloud inside this process. Repeated timings pass through Time
 * and Usual, and Show writes the row. A missed budget is only marked "over"; exceptions are kept
 * for runs that did not do what was to be measured.
 */
using System.Diagnostics;
using System.Globalization;
using Bandwagon.Drive;
using Bandwagon.Engine;
using Bandwagon.Platform;
using Quillfen;
using SkiaSharp;

namespace Bandwagon.Bench;

/// <summary>What the game promises its players about speed and memory, beside what it does on this machine, without a graphics card.</summary>
public static class Budgets
{
    private const double FrameTime = 1 / 60.0;
    private const int Day = 86400;

    /// <summary>Milliseconds that a frame may take while a page or a dialog opens for the first time.</summary>
    private const double ScreenOpens = 16;

    /// <summary>Milliseconds that a picture drawn whole may take.</summary>
    private const double Whole = 4;

    /// <summary>A twentieth of a processor core at 60 frames a second.</summary>
    private const double Frame = 1000 / 60.0 / 20;

    /// <summary>
    /// DrawWhole and PlayFrame share this surface and pass the same 540 and 960 to the renderer, so
    /// a change of size has to be made in all three places.
    /// </summary>
    private static readonly SKSurface s_surface = SKSurface.Create(new SKImageInfo(540, 960));

    public static void Print()
    {
        Console.WriteLine($"{"",-66}{"measured",12}{"budget",12}");
        // Comes before MeasureWide, which starts the published program but leaves publishing to
        // its caller.
        MeasureProgram();
        MeasureWide();
        MeasureGallery();
        MeasureGame();
        PrintSaves();
        MeasureStage();
        MeasureBoard();
        MeasureMonth();
    }

    /// <summary>How soon the program is there.</summary>
    public static void PrintStart()
    {
        PlayedGame.Publish();
        MeasureStart();
    }

    /// <summary>Only the board.</summary>
    public static void PrintBoard() => MeasureBoard();

    /// <summary>Each page and dialog by itself, slowest first.</summary>
    public static void PrintScreens(string size = PlayedGame.Narrow)
    {
        PlayedGame.Publish();
        var folder = Directory.CreateTempSubdirectory("bandwagon-bench-");
        PlayedGame.SaveWithLobbies(folder.FullName);
        // The larger allowance of 8 % applies to any size other than the narrow one.
        ShowTours(TakeTours(folder.FullName, size), all: true, mostInEvent: size == PlayedGame.Narrow ? 5 : 8);
        folder.Delete(true);
    }

    /// <summary>What three pages side by side cost.</summary>
    public static void PrintWide()
    {
        PlayedGame.Publish();
        MeasureWide();
    }

    /// <summary>Somebody in the first hours and somebody after months, each with every page that the row moves for, and a start in such a window.</summary>
    private static void MeasureWide()
    {
        var folder = Directory.CreateTempSubdirectory("bandwagon-bench-");
        string Data(string name) => Path.Combine(folder.FullName, name);
        // A folder of its own makes each start that of a new player. The array keeps the five
        // results, so both rows below describe the same starts; of five values Usual takes the
        // second smallest.
        var starts = Enumerable.Range(0, 5).Select(i => PlayedGame.Start(Data($"{i}"), 0, PlayedGame.Wide)).ToArray();
        Show("First picture of a wide window", Usual(starts.Select(s => s.Picture)), "s", 0.25);
        Show("Ready to play in it", Usual(starts.Select(s => s.Ready)), "s", 0.5);
        // Both campaigns have to be on disk before the tours, the clicks and the page measurements
        // below start from them.
        PlayedGame.Save(Data("young"), 3, 20, lobbies: 6);
        PlayedGame.Save(Data("old"), 62, 350);
        ShowTours(TakeTours(Data("old"), PlayedGame.Wide), mostInEvent: 8);
        // The 300 are seconds: at the ten presses a second that Clicker makes, they come to 3,000
        // clicks.
        Show("Memory at rest, after 3,000 quick clicks", PlayedGame.MemoryAfterClicks(Data("old"), 300, PlayedGame.Wide), "MB", 170);
        foreach (var (campaign, most) in new[] { ("young", 8), ("old", 12) })
        {
            foreach (var page in new[] { nameof(CandidateDialog), nameof(ShopDialog), nameof(MoreDialog) })
            {
                // Nothing has started yet here: the query runs when Usual reads it in the next
                // line, one game after the other. It must be read once, as a second reading would
                // start three more games.
                var games = Enumerable.Range(0, 3).Select(_ => PlayedGame.Start(Data(campaign), 8, PlayedGame.Wide, page));
                Show($"Three pages of the {campaign} campaign ({page}), of a core", Usual(games.Select(g => g.Core)) * 100, "%", most);
            }
        }
        folder.Delete(true);
    }

    /// <summary>
    /// Collected into an array because ShowTours goes through the tours several times, and a lazy
    /// query would take them anew each time.
    /// </summary>
    private static Tour[] TakeTours(string data, string size = PlayedGame.Narrow) => [.. Enumerable.Range(0, 3).Select(_ => Tour.Take(data, size))];

    /// <summary>Started by a new player.</summary>
    private static void MeasureStart()
    {
        var folder = Directory.CreateTempSubdirectory("bandwagon-bench-");
        var starts = Enumerable.Range(0, 7).Select(i => PlayedGame.Start(Path.Combine(folder.FullName, $"{i}"), 0)).ToArray();
        Show("First picture after the start of the program", Usual(starts.Select(s => s.Picture)), "s", 0.25);
        Show("Ready to play", Usual(starts.Select(s => s.Ready)), "s", 0.5);
        folder.Delete(true);
    }

    /// <summary>The program itself: started by a new player, then played by one with all lobbies of a party.</summary>
    private static void MeasureProgram()
    {
        PlayedGame.Publish();
        MeasureStart();
        var folder = Directory.CreateTempSubdirectory("bandwagon-bench-");
        PlayedGame Play(string data, int seconds) => PlayedGame.Start(Path.Combine(folder.FullName, data), seconds);
        Show("The title screen, of a core", Play("title", 5).Core * 100, "%");
        // Has to precede the games and tours below, which load this folder.
        PlayedGame.SaveWithLobbies(Path.Combine(folder.FullName, "lobbies"));
        var games = Enumerable.Range(0, 3).Select(_ => Play("lobbies", 5)).ToArray();
        Show("Ordinary play on the page of the lobbies, of a core", Usual(games.Select(g => g.Core)) * 100, "%", 5);
        ShowTours(TakeTours(Path.Combine(folder.FullName, "lobbies")));
        // The block disposes the game before its folder is deleted.
        using (var game = new HeadlessGame(Path.Combine(folder.FullName, "lobbies")).Start())
        {
            game.Wait(1);
            game.CloseDialogs();
            game.Wait(1);
            Show("Whole picture of it", DrawWhole(game.World), "ms", Whole);
        }
        folder.Delete(true);
    }

    /// <summary>
    /// The first tour decides which screens are listed. Times and processor shares take the
    /// smallest of the three tours, through Usual, but memory takes the largest. Unless all is set,
    /// the slowest screen is printed in any case and others only above 16 ms: with 20, 17 and 9 ms
    /// the first two appear, with 12 and 9 just the 12.
    /// </summary>
    private static void ShowTours(Tour[] tours, bool all = false, double mostInEvent = 5)
    {
        var screens = tours[0].Screens.Keys.Select(screen => (Name: screen, Slowest: Usual(tours.Select(t => t.Screens.GetValueOrDefault(screen))))).ToArray();
        // The index counts after sorting, so 0 is the slowest screen.
        foreach (var (name, slowest) in screens.OrderByDescending(s => s.Slowest).Where((s, i) => all || i == 0 || s.Slowest > ScreenOpens))
            Show($"Slowest frame while a screen opens ({name})", slowest, "ms", ScreenOpens);
        Show("The way into an event", Usual(tours.Select(t => t.Entry)), "s", 1);
        Show($"Memory after a visit to all {screens.Length} screens, with the event open", tours.Max(t => t.Memory), "MB", 150);
        Show("The lobbies of the event, of a core", Usual(tours.Select(t => t.Core)) * 100, "%", mostInEvent);
        Show("A hidden window, of a core", Usual(tours.Select(t => t.Hidden)) * 100, "%", 0.5);
    }

    private static void MeasureGallery()
    {
        using var game = new HeadlessGame(scene: Scenes.Gallery).Open();
        var gallery = game.World.Find<Gallery>()!;
        var pages = new Dictionary<string, (double Whole, double Frame)>();
        // Results are kept by page title, so titles must differ, and "Colours" and "Figures" must
        // be among them or the lookups below throw. The wait lets a page play for 1.5 seconds
        // before it is measured.
        for (var i = 0; i < gallery.Pages.Length; i++)
        {
            gallery.View.ShowPage(i);
            game.Wait(1.5);
            pages[gallery.Page(i).Title] = (DrawWhole(game.World), PlayFrame(game.World));
        }
        var fullest = pages.MaxBy(p => p.Value.Whole);
        Show($"Whole picture of the gallery's fullest page, {fullest.Key}", fullest.Value.Whole, "ms", Whole);
        Show("A frame in which nothing moves (Colours)", pages["Colours"].Frame, "ms", Frame);
        Show("A frame with somebody who breathes and blinks (Figures)", pages["Figures"].Frame, "ms", Frame);

        var parent = new SceneObject("cells", active: false);
        var cell = Template.Get("GalleryCell");
        // Time repeats this 40 times, so 4,000 cells are built for the same parent in all.
        Show("A list of 100 cells built from their template", Time(() => Enumerable.Range(0, 100).ToList().ForEach(_ => cell.Build(parent))), "ms");
    }

    private static void MeasureGame()
    {
        PrintFirstSteps();
        // InMemory covers just the constructor, in which the game's folder must be chosen; Start
        // already runs with the usual variable again.
        using var game = InMemory(() => new HeadlessGame()).Start().Wait(1);
        foreach (var investment in InvestmentManager.instance.investmentConfigs)
            game.Set(investment.name, 500);
        game.Wait(Day); // Some things come once a day, and then stay.
        // Taken after the first day, so that what the game sets up once does not count as growth.
        // Both readings force a collection, and a shrunken heap is shown as 0.
        var heap = GC.GetTotalMemory(forceFullCollection: true);
        game.Wait(Day);
        Show("Telling the publisher of an event", Time(() => AnalyticsHelper.TrackErrorEvent("bench", "none")), "ms", 0.2);
        Show("Memory that a day of play leaves behind", Math.Max(0, GC.GetTotalMemory(forceFullCollection: true) - heap) / 1048576.0, "MB", 1);
        // Timed once and not through Time, which would play 40 months.
        var clock = Stopwatch.StartNew();
        game.Wait(30 * Day);
        Show("A month, played without a window", clock.Elapsed.TotalSeconds, "s", 30);

        var before = ResourceManager.instance.GetResourceAmount(ResourceType.POINTS);
        // The clock jumps between Pause and Unpause, so the week counts as absence, and one frame
        // follows within the measured time. Each of the 40 repeats moves the game on by another 7
        // days, 280 in all.
        var week = Time(() =>
        {
            IdleManager.instance.Pause();
            game.Now = game.Now.AddDays(7);
            IdleManager.instance.Unpause();
            game.World.Advance(FrameTime);
        });
        // Guards against a fast but empty measurement: had no repeat changed the points, the time
        // would say nothing about paying out.
        if (ResourceManager.instance.GetResourceAmount(ResourceType.POINTS) == before)
            throw new InvalidOperationException("Nothing was paid for a week away.");
        Show("A week away, paid out", week, "ms", 10);
    }

    /// <summary>What a newcomer sees: the title, where all moves, and the first lobby with a light and a hand on it.</summary>
    public static void PrintFirstSteps()
    {
        using var game = new HeadlessGame { HasTutorials = true }.Open();
        game.Wait(1);
        Show("Whole picture of the title screen", DrawWhole(game.World), "ms", Whole);
        Show("A frame of the title screen, where all moves", PlayFrame(game.World), "ms");
        game.Tap("startButton");
        var player = new GuidedPlayer(game);
        // Both conditions are needed for the picture to be measured: no dialog covers the lobby,
        // and the tutorial's finger is there.
        player.PlayUntil(() => !DialogManager.instance.HasActiveDialog() && player.Finger != null);
        game.Wait(1);
        Show("Whole picture of the first lobby under a light", DrawWhole(game.World), "ms", Whole);
        Show("A frame of it", PlayFrame(game.World), "ms", Frame);
    }

    /// <summary>The campaign's profile after a long life, beside that of a week's event.</summary>
    public static void PrintSaves()
    {
        using var game = new HeadlessGame().Start();
        // Writes one upgrade and one counter per entry, so 1000 entries make 2000 values. The keys
        // are numbered, and filling again would overwrite them.
        void Fill(UserModel user, int entries)
        {
            for (var i = 0; i < entries; i++)
                (user.upgrades![$"upgrade_{i}"], user.counters![$"counter_{i}"]) = (1_800_000_000, i);
        }
        const string Run = "001;bench";
        void Save(Action? onSaved = null) => SessionManager.instance.SaveUserImmediately(onSaved, forceSave: false, forceUpdate: false);
        var user = UserManager.instance.GetDefaultGameModeUser()!;
        Fill(user, 1000);
        Fill(UserEventManager.instance.GetEventUserModel(Run)!, 200);
        Save();
        Show($"A save of {UserModel.Serialize(user).Length / 1024} KB, on the main thread", Time(() => Save()), "ms", 1);
        // The event's model is fetched before every save, outside the measured time.
        Show("The same during an event", Time(() => Save(), () => UserEventManager.instance.GetEventUserModel(Run)), "ms", 1);
        // A static switch that later measurements in this process would inherit, hence the reset
        // after this row. The callback passed to Save stands for somebody who waits.
        SafeFile.OutlivesPowerCut = true;
        Show("The same when somebody waits for the disk", Time(() => Save(() => { })), "ms", 5);
        SafeFile.OutlivesPowerCut = false;
    }

    /// <summary>The candidate's page with all that stands on it, and two dialogs over it.</summary>
    private static void MeasureStage()
    {
        using var game = new HeadlessGame().Start();
        game.ShowPage("candidate");
        CandidateManager.instance.SelectCandidate(CandidateManager.instance.config!.candidates[0]);
        game.SetLevel(12);
        game.Wait(5);
        // Clears what the new level and the wait may have opened, so that the two dialogs below
        // are the ones in the picture.
        game.CloseDialogs();
        DialogHelper.Open<InvestmentRankDialog>(dialog => dialog.Populate());
        game.Wait(1);
        DialogHelper.DisplayAlert("ContentDamaged", null, null);
        game.Wait(1);
        Show("Whole picture of the campaign under two dialogs", DrawWhole(game.World), "ms", Whole);
        Show("A frame of it", PlayFrame(game.World), "ms");
    }

    /// <summary>A place among all rivals, as the backend on this computer finds it, with its files.</summary>
    private static void MeasureBoard()
    {
        var folder = Directory.CreateTempSubdirectory("bandwagon-bench-");
        var now = new DateTime(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);
        // The clock reads the local variable at each call, so changing now later moves the time of
        // this cloud.
        var cloud = new LocalCloud(new CloudFiles(folder.FullName), new() { Rivals = AssetFiles.ReadText("data/cloud/rivals.json")!, UtcNow = () => now });
        var ticket = cloud.Answer(new LoginWithCustomID("", "bench", true), "").SessionTicket;
        cloud.Answer(new UpdatePlayerStatistics([new() { StatisticName = "offices", Value = 47 }]), ticket);
        void Read() => cloud.Answer(new GetLeaderboardAroundPlayer("offices", 7), ticket);
        // One reading outside the measurement, so that the first row shows repeated reading and
        // not the work of the first.
        Read();
        Show("A board of over 10,000 rivals, read", Time(Read), "ms", 1);
        // The hour is added before each repeat and outside the measured time, so all 40 readings
        // find a board that is an hour older.
        Show("The same after an hour in which they have played", Time(Read, () => now = now.AddHours(1)), "ms", 1);
        folder.Delete(true);
    }

    /// <summary>Somebody who plays for ten minutes three times a day, elections, retirements and saves included.</summary>
    private static void MeasureMonth()
    {
        // Runs from before the construction, so setting up the automated player counts towards the
        // 30 seconds.
        var clock = Stopwatch.StartNew();
        using var run = InMemory(() => new BotRun(BotOptions.Parse(["--bot", "casual", "--days", "30"])));
        if (!run.Play())
            throw new InvalidOperationException("The automated player ran into trouble.");
        Show("A month of the automated player", clock.Elapsed.TotalSeconds, "s", 30);
    }

    /// <summary>For a game that saves a thousand times as often as one that is played: its folder lies where no disk is waited for.</summary>
    private static T InMemory<T>(Func<T> makeGame)
    {
        // On Unix, .NET takes its temporary folder from TMPDIR, and /dev/shm is Linux's file
        // system in memory. Where that folder is missing, nothing changes. The variable belongs to
        // the whole process, so it is restored even when makeGame throws; a null puts it back to
        // unset.
        const string Variable = "TMPDIR", Memory = "/dev/shm";
        var usual = Environment.GetEnvironmentVariable(Variable);
        if (Directory.Exists(Memory))
            Environment.SetEnvironmentVariable(Variable, Memory);
        try
        {
            return makeGame();
        }
        finally
        {
            Environment.SetEnvironmentVariable(Variable, usual);
        }
    }

    /// <summary>
    /// The world moves on by a frame before each drawing, outside the measured time, so this is the
    /// cost of drawing alone. PlayFrame, in contrast, counts both.
    /// </summary>
    private static double DrawWhole(World world)
    {
        var renderer = new StageRenderer();
        return Time(() => renderer.Draw(world, s_surface.Canvas, 540, 960, everything: true), () => world.Advance(FrameTime));
    }

    /// <summary>What an average frame costs that is played and drawn as far as it changed.</summary>
    private static double PlayFrame(World world)
    {
        var renderer = new StageRenderer();
        void Play(int frames)
        {
            for (; frames > 0; frames--)
            {
                world.Advance(FrameTime);
                renderer.Draw(world, s_surface.Canvas, 540, 960);
            }
        }
        // A second of frames goes by unmeasured first, which takes the new renderer's first
        // picture out of the result. Then 40 batches of 60 frames are timed, and the chosen batch
        // is divided by 60.
        Play(60);
        return Time(() => Play(60)) / 60;
    }

    /// <summary>Milliseconds that it takes.</summary>
    private static double Time(Action work, Action? before = null)
    {
        // Runs the work 40 times and returns the eleventh smallest time. Whatever before does
        // stays out of it, as the clock restarts afterwards. Work that changes the game does so 40
        // times, which callers must allow for.
        var clock = new Stopwatch();
        return Usual(Enumerable.Range(0, 40).Select(_ =>
        {
            before?.Invoke();
            clock.Restart();
            work();
            return clock.Elapsed.TotalMilliseconds;
        }));
    }

    /// <summary>The lower quartile: what else the machine does can only add to a time.</summary>
    private static double Usual(IEnumerable<double> values)
    {
        // The index is a whole-number division: 3 values give the smallest, 5 or 7 the second, 40
        // the eleventh. At least one value is needed, since an empty sequence throws.
        var sorted = values.Order().ToArray();
        return sorted[sorted.Length / 4];
    }

    private static void Show(string what, double measured, string unit, double? budget = null)
    {
        // The measured value chooses the digits for the budget too: 9.5 against 16 reads "9.50"
        // and "16.00", 12.3 reads "12" and "16". The comparison uses the unrounded values, so 16.3
        // shows as "16" beside "16" and is still over. Without a budget the column stays empty and
        // the comparison is false.
        var format = measured < 10 ? "0.00" : "0";
        string Written(double value) => value.ToString(format, CultureInfo.InvariantCulture) + " " + unit;
        Console.WriteLine($"{what,-66}{Written(measured),12}{(budget is { } most ? Written(most) : ""),12}{(measured > budget ? "  over" : "")}");
    }
}
