using System.Globalization;
using System.Numerics;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Drive;

/// <summary>The driver's commands, a line each.</summary>
public sealed class CommandLine(Driver driver, TextWriter output)
{
    private static readonly Dictionary<string, Vector2> s_directions = new()
    {
        ["left"] = new(-1, 0),
        ["right"] = new(1, 0),
        ["up"] = new(0, -1),
        ["down"] = new(0, 1),
    };

    private static readonly (string Name, string Help, Action<CommandLine, string[]> Run)[] s_commands =
    [
        ("tree", "[NAME]               all that is on the stage, or below an object", (c, w) => c.PrintTree(w)),
        ("tap", "NAME | X,Y            taps an object (Footer/Ok for one below another) or a point of the stage", (c, w) => c.Tap(Only(w))),
        ("swipe", "left|right|up|down [X,Y]  moves a finger over the stage", (c, w) => c.Swipe(w)),
        ("keys", "KEY ...              presses keys, such as Escape", (c, w) => Array.ForEach(w, c.Press)),
        ("wait", "SECONDS              lets the game go on", (c, w) => c.Driver.Wait(Number(Only(w)))),
        ("away", "SECONDS              closes the game and opens it again so much later", (c, w) => c.Driver.Away(Number(Only(w)))),
        ("shot", "FILE.png [WxH]       takes a picture, 540x960 if no size is given", (c, w) => c.Shoot(w)),
        ("profile", "                  the player's profile as it is saved", (c, _) => c.Output.WriteLine(JsonUtil.ConvertToJSONStringReadable(UserManager.instance.GetUser(GameMode.None)))),
        ("log", "                      what was logged since the last time", (c, _) => c.PrintLog()),
        ("help", "                     shows this", (c, _) => c.Output.WriteLine(Help)),
    ];

    private int _logged;
    private int _errors;

    public static string Help =>
        string.Join('\n', s_commands.Select(c => $"  {c.Name} {c.Help}").Concat(Commands.Help.Select(h => "  " + h)));

    private Driver Driver => driver;

    private TextWriter Output => output;

    /// <summary>Runs a line; false, with a word about it, if that failed. The first one also tells what went wrong before it.</summary>
    public bool Run(string line)
    {
        var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length == 0)
            return true;
        try
        {
            var command = Array.Find(s_commands, c => c.Name == words[0]);
            if (command.Run is not null)
                command.Run(this, words[1..]);
            else if (!Commands.Run(words[0], words[1..]))
                throw new ArgumentException($"There is no command {words[0]}. \"help\" shows those that there are.");
        }
        catch (Exception e) when (e is ArgumentException or FormatException or IOException or UnauthorizedAccessException)
        {
            output.WriteLine(e.Message);
            return false;
        }
        var errors = driver.Errors.Skip(_errors).ToArray();
        _errors += errors.Length;
        foreach (var error in errors)
            output.WriteLine($"! {error.Message}");
        return errors.Length == 0;
    }

    private static string Only(string[] words) => words.Length == 1 ? words[0] : throw new ArgumentException("This takes one word.");

    private static double Number(string word) => double.Parse(word, CultureInfo.InvariantCulture);

    private static bool TryPoint(string word, out Vector2 point)
    {
        var parts = word.Split(',');
        point = default;
        return parts.Length == 2 && float.TryParse(parts[0], CultureInfo.InvariantCulture, out point.X)
            && float.TryParse(parts[1], CultureInfo.InvariantCulture, out point.Y);
    }

    private void Tap(string where)
    {
        if (TryPoint(where, out var point))
            driver.Tap(point);
        else if (driver.Tap(where) is { Length: > 0 } trouble)
            throw new ArgumentException(trouble);
    }

    private void Press(string key) => driver.Press(Enum.Parse<Key>(key, ignoreCase: true));

    private void Swipe(string[] words)
    {
        if (words.Length == 0 || !s_directions.TryGetValue(words[0], out var direction))
            throw new ArgumentException("Swipe left, right, up or down?");
        driver.Swipe(direction, words.Length > 1 && TryPoint(words[1], out var from) ? from : null);
    }

    private void Shoot(string[] words)
    {
        if (words.Length is not (1 or 2))
            throw new ArgumentException("shot FILE.png [WxH]");
        var size = (words.Length == 2 ? words[1] : "540x960").Split('x');
        if (size.Length != 2)
            throw new ArgumentException($"\"{words[1]}\" is no size such as 1080x1920.");
        using var image = driver.Shot(int.Parse(size[0]), int.Parse(size[1]));
        Screenshot.Save(image, words[0]);
    }

    private void PrintTree(string[] words)
    {
        if (words.Length == 0)
            output.WriteLine(StageTree.Describe(driver.World.Roots));
        else if (driver.Find(Only(words)) is { } o)
            output.WriteLine(StageTree.Describe([o]));
        else
            throw new ArgumentException($"There is no {words[0]}.");
    }

    private void PrintLog()
    {
        foreach (var entry in driver.LogEntries.Skip(_logged))
            output.WriteLine($"{entry.Kind,-9} {entry.Message}");
        _logged = driver.LogEntries.Count;
    }
}
