using System.Globalization;

namespace Quillfen;

/// <summary>What was asked for on the command line.</summary>
public sealed class GameOptions
{
    public const string Usage = """
        Bandwagon - an idle campaign

          --scene NAME    opens another scene than the game, such as gallery
          --data DIR      keeps saves and settings in this folder
          --size WxH      size of the window, such as 540x960
          --fullscreen    fills the screen (F11 or Alt+Enter changes it while playing)
          --mute          plays without sound
          --fps           shows frames a second and what they cost
          --seconds N     plays so long, then ends
          --shot FILE.png saves a picture at the end
          --help          shows this
        """;

    /// <summary>Pixels a side; no picture can be larger.</summary>
    const int LARGEST = 16384;

    static readonly Dictionary<string, Action<GameOptions, string>> s_valued = new()
    {
        ["--scene"] = (o, value) => o.Scene = value,
        ["--data"] = (o, value) => o.Data = value,
        ["--size"] = (o, value) => o.Size = ParseSize(value),
        ["--seconds"] = (o, value) => o.Seconds = ParseSeconds(value),
        ["--shot"] = (o, value) => o.Shot = value,
    };

    static readonly Dictionary<string, Action<GameOptions>> s_switches = new()
    {
        ["--fullscreen"] = o => o.FullScreen = true,
        ["--mute"] = o => o.Mute = true,
        ["--fps"] = o => o.Fps = true,
        ["--help"] = o => o.Help = true,
        ["-h"] = o => o.Help = true,
    };

    public string Scene { get; private set; } = Scenes.Main;
    public string Data { get; private set; } = "";
    public (int Width, int Height)? Size { get; private set; }
    public double Seconds { get; private set; } = double.PositiveInfinity;
    public string Shot { get; private set; } = "";
    public bool FullScreen { get; private set; }
    public bool Mute { get; private set; }
    public bool Fps { get; private set; }
    public bool Help { get; private set; }

    /// <summary>Somebody sits before it, as it doesn't end by itself.</summary>
    public bool IsWatched => double.IsInfinity(Seconds);

    /// <summary>Throws an <see cref="ArgumentException"/> that tells the player what is wrong.</summary>
    public static GameOptions Parse(string[] args)
    {
        var options = new GameOptions();
        for (var i = 0; i < args.Length; i++)
        {
            if (s_switches.TryGetValue(args[i], out var turn))
                turn(options);
            else if (!s_valued.TryGetValue(args[i], out var set))
                throw new ArgumentException($"There is no option {args[i]}. --help shows those that there are.");
            else if (++i == args.Length || args[i].StartsWith("--", StringComparison.Ordinal))
                throw new ArgumentException($"{args[i - 1]} needs a value. --help tells which.");
            else
                set(options, args[i]);
        }
        return options;
    }

    static (int, int) ParseSize(string text)
    {
        var parts = text.Split('x');
        return parts.Length == 2 && int.TryParse(parts[0], out var width) && int.TryParse(parts[1], out var height)
            && width is > 0 and <= LARGEST && height is > 0 and <= LARGEST
            ? (width, height)
            : throw new ArgumentException($"--size is written like 540x960, not \"{text}\".");
    }

    static double ParseSeconds(string text) =>
        double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var seconds) && double.IsFinite(seconds)
            ? seconds
            : throw new ArgumentException($"--seconds takes a number, not \"{text}\".");
}
