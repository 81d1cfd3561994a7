/*
 * Chooses a way to play from the arguments and turns its outcome into an exit code: 0 if it went
 * well, 1 if the run failed, 2 for arguments that don't fit or a foreseen exception. The choices
 * are tried from top to bottom and the first that matches wins; if none does, commands are read
 * from a file or from standard input. For those, the game is opened once and gets one line after
 * another until the input ends.
 */
using Quillfen;

namespace Bandwagon.Drive;

public static class Program
{
    private const string Usage = """
        Plays the game without a window. Takes a command a line, from a file or from standard input.

          dotnet run --project tools/Drive -- [--data DIR] [--scene NAME] [--tutorials] [FILE]

          --data DIR     keeps the saves there; without it each run begins a new game, on 1 March 2027.
                         The accounts lie in its folder "shared", or where BANDWAGON_SHARED says
          --scene NAME   opens another scene than the game
          --tutorials    guides a new player, from the title on; without it the whole game is open

        Commands:
        """;

    public static int Main(string[] args)
    {
        try
        {
            // Matches only if the option is the sole argument; the choices below find theirs at
            // any position.
            if (args is [DeviceProgram.Option])
            {
                DeviceProgram.Run(Console.In, Console.Out);
                return 0;
            }
            if (args.Contains("--devices"))
                return new DeviceRun(DeviceOptions.Parse(args), Console.Out).Play() ? 0 : 1;
            if (args.Contains("--kills"))
                return new KillRun(KillOptions.Parse(args), Console.Out).Play() ? 0 : 1;
            return args.Contains("--bot") || args.Contains("--headless") ? PlayByItself(args) : PlayByCommands(args);
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // Only the kinds named in the filter end as a plain message; any other exception
            // passes through.
            Console.Error.WriteLine(e.Message);
            return 2;
        }
    }

    private static int PlayByItself(string[] args)
    {
        using var run = new BotRun(BotOptions.Parse(args));
        return run.Play() ? 0 : 1;
    }

    private static int PlayByCommands(string[] args)
    {
        string data = "", scene = Scenes.Main, file = "";
        var hasTutorials = false;
        for (var i = 0; i < args.Length; i++)
        {
            // An option that needs a value but stands last falls through to the usage text, as
            // does a second file name.
            if (args[i] == "--data" && i + 1 < args.Length)
                data = args[++i];
            else if (args[i] == "--scene" && i + 1 < args.Length)
                scene = args[++i];
            else if (args[i] == "--tutorials")
                hasTutorials = true;
            else if (!args[i].StartsWith('-') && file == "")
                file = args[i];
            else
            {
                Console.WriteLine($"{Usage}\n{CommandLine.Help}");
                return args[i] == "--help" ? 0 : 2;
            }
        }
        // Opened before the game, so a missing file ends the run with 2 before any game is made.
        using var input = file == "" ? Console.In : new StreamReader(file);
        using var game = new HeadlessGame(data, scene) { HasTutorials = hasTutorials };
        if (data != "" && Environment.GetEnvironmentVariable("BANDWAGON_SHARED") is { Length: > 0 } shared)
            game.SharedFolder = Path.GetFullPath(shared); // As for the game itself. What is gone afterwards leaves no accounts behind.
        game.Open().Wait(0.5);
        return Run(input, new CommandLine(game, Console.Out), isTyped: file == "" && !Console.IsInputRedirected) ? 0 : 1;
    }

    /// <summary>False if any line failed.</summary>
    private static bool Run(TextReader input, CommandLine commands, bool isTyped)
    {
        var fine = true;
        while (true)
        {
            if (isTyped)
                Console.Write("> ");
            if (input.ReadLine() is not { } line)
                return fine;
            // &= runs the line even when an earlier one failed; && would skip all lines after the
            // first failure.
            fine &= commands.Run(line);
        }
    }
}
