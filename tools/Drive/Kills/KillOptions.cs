/*
 * Turns the arguments of the command line into the choices that KillRun plays by. Parse fills one
 * instance pair by pair and nothing can set its properties afterwards from outside; bad input ends
 * in an ArgumentException whose text can be shown as it is.
 */
using System.Globalization;

namespace Bandwagon.Drive;

/// <summary>What is to be tried, as it stands on the command line.</summary>
public sealed class KillOptions
{
    public const string Usage = """
        Kills the game in the middle of purchases, boxes, films, resets, mode switches and logins, and looks at what the next start finds.

          ./play --headless --kills N [--seed S] [--story NAME] [--at MOMENTS]

          --kills N       so many times
          --seed S        at other moments
          --story NAME    only in one of the stories of KillStories.cs
          --at MOMENTS    just there, such as "write 7" or "frame 12, write 3", the second one in the start that follows
        """;

    public int Kills { get; private set; }
    public int Seed { get; private set; } = 1;
    public string Story { get; private set; } = "";
    /// <summary>
    /// If there are any, KillRun tries just this one series in each chosen story, and Kills and
    /// Seed decide nothing.
    /// </summary>
    public KillMoment[] Moments { get; private set; } = [];

    /// <summary>Throws an <see cref="ArgumentException"/> that tells what is wrong.</summary>
    public static KillOptions Parse(string[] args)
    {
        var options = new KillOptions();
        // Each option needs its value beside it: "--kills 5 --seed" leaves a chunk of one, which
        // matches no case and throws the usage.
        foreach (var pair in args.Where(arg => arg != "--headless").Chunk(2))
        {
            switch (pair)
            {
                case ["--kills", var number]:
                    options.Kills = Number(number);
                    break;
                case ["--seed", var number]:
                    options.Seed = Number(number);
                    break;
                case ["--story", var name]:
                    options.Story = name;
                    break;
                case ["--at", var moments]:
                    options.Moments = [.. moments.Split(',').Select(KillMoment.Parse)];
                    break;
                default:
                    throw new ArgumentException(Usage);
            }
        }
        return options;
    }

    /// <summary>
    /// NumberStyles.None takes bare digits, so "-1", "+5" and " 5" are refused, as is a number too
    /// large for an int.
    /// </summary>
    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : throw new ArgumentException(Usage);
}
