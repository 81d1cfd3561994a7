using System.Globalization;

namespace Bandwagon.Drive;

/// <summary>Kills the program so many times, each time in the middle of something that must be whole, and looks at what the next start finds.</summary>
public sealed class KillRun(KillOptions options, TextWriter output)
{
    /// <summary>The next start is killed as well, somewhere in its first frames and writes.</summary>
    private const int FramesOfStart = 60;
    private const int WritesOfStart = 24;

    private readonly Random _dice = new(options.Seed);

    /// <summary>False if anything was lost, came twice or went wrong.</summary>
    public bool Play()
    {
        var stories = KillStories.All.Where(story => options.Story is "" || story.Name == options.Story).ToArray();
        if (stories.Length == 0)
            throw new ArgumentException($"There is no story \"{options.Story}\", only: {string.Join(", ", KillStories.All.Select(story => story.Name))}.");
        var (kills, failures) = (0, 0);
        foreach (var (i, story) in stories.Index())
        {
            // Each story has its share of what is left.
            var share = (options.Kills - kills) / (stories.Length - i);
            using var trial = new KillTrial(story);
            var (before, failed) = (kills, 0);
            foreach (var moments in options.Moments.Length > 0 ? [options.Moments] : Choose(trial.Moments, share))
            {
                kills += moments.Length;
                if (trial.Kill(moments) is not { Length: > 0 } trouble)
                    continue;
                failed++;
                output.WriteLine($"! --story \"{story.Name}\" --at \"{string.Join(", ", moments)}\": {trouble}");
            }
            output.WriteLine($"{story.Name}: {kills - before} kills at {trial.Moments.Count} moments" + (failed > 0 ? $", {failed} went wrong" : ""));
            failures += failed;
        }
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{kills} kills, {failures} went wrong"));
        return failures == 0;
    }

    /// <summary>Frames and writes in turn, for there are many more frames. Of three, one kills the next start, too.</summary>
    private IEnumerable<KillMoment[]> Choose(IReadOnlyList<KillMoment> moments, int count)
    {
        var kinds = moments.GroupBy(moment => moment.IsWriting).Select(kind => kind.ToArray()).ToArray();
        Array.ForEach(kinds, _dice.Shuffle);
        for (int i = _dice.Next(6), left = count; left > 0; i++)
        {
            var kind = kinds[i % kinds.Length];
            var moment = kind[i / kinds.Length % kind.Length];
            var isWriting = _dice.Next(2) == 0;
            KillMoment[] next = i % 3 == 2 && left > 1 ? [moment, new(isWriting, _dice.Next(isWriting ? WritesOfStart : FramesOfStart))] : [moment];
            left -= next.Length;
            yield return next;
        }
    }
}
