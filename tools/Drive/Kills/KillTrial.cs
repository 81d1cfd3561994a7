using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>Plays a story once to the end, and then again and again up to a moment at which the program is killed.</summary>
public sealed class KillTrial : IDisposable
{
    private static readonly DateTime s_noon = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Seconds by which two plays of the same story differ, to see what changes by itself.</summary>
    private const double Pause = 7;

    /// <summary>Of what differs, so much is told.</summary>
    private const int MostNames = 6;
    private const int MostLines = 6;

    /// <summary>What a start draws anew, what grows by the second, or what somebody just sees.</summary>
    private static readonly string[] s_trifles =
        ["_NotificationSeen", "/generatedAmount", "user/scalableRotationModels/", "user/tags/scalable_shopItem_", "user/uploads/"];

    /// <summary>What a guided player has at the end, whichever way it went.</summary>
    private static readonly string[] s_goods = ["user/resources/Premium", "user/items/", "user/flags/ftue", "user/gearModel/"];

    private readonly KillStory _story;
    private readonly string _folder = Directory.CreateTempSubdirectory("bandwagon-kills-").FullName;
    private readonly List<SavedState> _states = [];
    private readonly HashSet<string> _restless = [];

    public KillTrial(KillStory story)
    {
        _story = story;
        using (var game = Open(Before, s_noon))
        {
            game.Start();
            story.Prepare(game);
            game.CloseDialogs();
            game.Quit();
            Now = game.Now;
        }
        for (var steps = 0; steps <= story.Steps.Length; steps++)
        {
            var state = Play(steps, 0);
            _restless.UnionWith(state.Compare(Play(steps, Pause)));
            _states.Add(state);
        }
    }

    /// <summary>When it can be killed.</summary>
    public IReadOnlyList<KillMoment> Moments { get; private set; } = [];

    private DateTime Now { get; }

    private string Before => Path.Combine(_folder, "before");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Kills the program at a moment of the story, then at one of the next start, and so on. Answers what is wrong in the end; "" if nothing is.</summary>
    public string Kill(params KillMoment[] moments)
    {
        using var game = Enter();
        foreach (var (i, moment) in moments.Index())
            SuddenEnd.Kill(game, moment, i == 0 ? () => TakeFrom(game, 0) : () => game.Start().Wait(1));
        var logged = game.LogEntries.Count;
        try
        {
            var found = Look(game);
            if (FindTrouble(game, logged) is { Length: > 0 } trouble)
                return trouble;
            var step = _story.IsGuided ? 0 : _states.FindIndex(state => Differences(state, found).Length == 0);
            if (step < 0)
                return "Neither before nor after: " + Describe(found);
            // What is still to do can be done, and what was done stays so.
            TakeFrom(game, step);
            game.Wait(Pause).Kill();
            found = Look(game);
            return Differences(_states[^1], found) is { Length: > 0 } ? "Afterwards it went wrong: " + Describe(found) : FindTrouble(game, logged);
        }
        catch (InvalidOperationException e)
        {
            return "It can't go on. " + e.Message;
        }
    }

    /// <summary>What went wrong, or files that were found damaged or old, since the log had so many entries.</summary>
    internal static string FindTrouble(HeadlessGame game, int since) => game.LogEntries.Skip(since)
        .Where(entry => entry.Kind is LogKind.Error or LogKind.Exception || entry.Message.Contains("put aside", StringComparison.Ordinal))
        .Select(entry => string.Join('\n', $"{entry.Message}\n{entry.Stack}".Split('\n').Take(MostLines))).FirstOrDefault() ?? "";

    private SavedState Look(HeadlessGame game)
    {
        Chance.Seed(0);
        game.Start().Wait(_story.Settled);
        game.CloseDialogs();
        game.Wait(0.5).Save();
        return new SavedState();
    }

    private SavedState Play(int steps, double pause)
    {
        using var game = Enter();
        game.Wait(pause);
        using (var end = new SuddenEnd(game))
        {
            TakeFrom(game, 0, steps);
            game.Wait(pause);
            Moments = [.. end.Moments];
        }
        if (game.IsOpen)
            game.Save();
        game.Kill();
        var state = Look(game);
        return FindTrouble(game, 0) is { Length: > 0 } trouble ? throw new InvalidOperationException($"{_story.Name} fails without a kill. {trouble}") : state;
    }

    private void TakeFrom(HeadlessGame game, int first, int end = int.MaxValue)
    {
        for (var step = first; step < Math.Min(end, _story.Steps.Length); step++)
        {
            Chance.Seed(step + 1);
            _story.Steps[step](game);
        }
    }

    private string[] Differences(SavedState expected, SavedState found) => [.. expected.Compare(found)
        .Where(name => !_restless.Contains(name) && !s_trifles.Any(name.Contains) && (!_story.IsGuided || s_goods.Any(name.Contains)))];

    /// <summary>How it differs from the state that comes closest.</summary>
    private string Describe(SavedState found)
    {
        var (closest, names) = _states.Select(state => (State: state, Names: Differences(state, found))).MinBy(state => state.Names.Length);
        return string.Join(", ", names.Take(MostNames).Select(name => $"{name} is \"{found[name]}\" and not \"{closest[name]}\""))
            + (names.Length > MostNames ? $" and {names.Length - MostNames} more" : "");
    }

    private HeadlessGame Enter()
    {
        var folder = Path.Combine(_folder, "now");
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Copy(Before, folder);
        Chance.Seed(0);
        var game = Open(folder, Now);
        return _story.BeginsClosed ? game : game.Start();
    }

    private HeadlessGame Open(string folder, DateTime now)
    {
        var game = new HeadlessGame(folder) { Now = now, HasTutorials = _story.IsGuided };
        SafeFile.OutlivesPowerCut = false;
        return game;
    }

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var file in Directory.GetFiles(from))
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
        foreach (var folder in Directory.GetDirectories(from))
            Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
    }
}
