/*
 * Runs a headless game from typed lines and writes the results to a text writer. Run cuts a line
 * into words, finds the command in a static table, checks how many words follow and calls the
 * command's delegate. The delegate works on the game directly, or through a private helper that
 * first parses numbers, sizes and points. Failures of the listed exception types become a printed
 * message and false. Two counters remember how much of the game's log has been told, so one
 * instance has to serve the whole session.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Bandwagon.Engine;
using Quillfen;
using SkiaSharp;

namespace Bandwagon.Drive;

/// <summary>Plays a game by commands, a line each.</summary>
public sealed partial class CommandLine(HeadlessGame game, TextWriter output)
{
    /// <summary>
    /// The second string is shown in the help and also read by Takes, so it decides how many words
    /// get through. That is why a delegate may index the words it requires, but has to use
    /// ElementAtOrDefault or a length check for those in brackets. The table is static, so each
    /// delegate gets its CommandLine as c. Help lists the commands in this order.
    /// </summary>
    private static readonly Command[] s_commands =
    [
        new("tree", "[NAME]", "all that is on the stage, or below an object", (c, w) => c.PrintTree(w)),
        new("tap", "NAME|X,Y", """
            taps an object, or a point of the stage. Objects go by the name in the tree or by the words on them:
            tap "NOT NOW", tap Footer/Ok (below another), tap InvestmentGridItem[3]/buyButton (of the third)
            """, (c, w) => c.Tap(w[0])),
        new("doubletap", "NAME", "taps it twice", (c, w) => c.Game.DoubleTap(w[0])),
        new("hold", "NAME SECONDS", "keeps a finger on it", (c, w) => c.Game.Hold(w[0], Number(w[1]))),
        new("hover", "NAME", "lets the mouse rest on it", (c, w) => c.Game.Hover(w[0])),
        new("swipe", "left|right|up|down [X,Y]", "moves a finger over the stage", (c, w) => c.Swipe(w)),
        new("wheel", "STEPS [NAME]", "turns the wheel over an object or the middle; -1 scrolls down",
            (c, w) => c.Game.Wheel((float)Number(w[0]), w.ElementAtOrDefault(1) ?? "")),
        new("scroll", "NAME", "scrolls the lists around an object until it can be seen", (c, w) => c.Game.ScrollTo(w[0])),
        new("keys", "KEY ...", "presses keys one after the other: Escape, Shift+Tab", (c, w) => Array.ForEach(w, c.Press)),
        new("type", "TEXT", "writes into the field that is selected", (c, w) => c.Game.Type(w[0])),
        new("dialogs", "", "which dialogs are open, the one in front first", (c, _) => c.Print(c.Game.Dialogs)),
        new("answer", "NAME", "taps a button of the dialog in front: answer OK", (c, w) => c.Game.Answer(w[0])),
        new("close", "[all]", "closes the dialog in front, or all", (c, w) => c.Close(w)),
        new("pages", "", "which pages there are; a star marks the one in view",
            (c, _) => c.Print(c.Game.Pages.Select(p => p == c.Game.Page ? p + " *" : p))),
        new("page", "NAME", "turns to a page: page shop", (c, w) => c.Game.ShowPage(w[0])),
        new("follow", "", "does what the game shows until the first steps are over; for games with --tutorials",
            (c, _) => new GuidedPlayer(c.Game).PlayUntil(TutorialManager.instance.IsFTUEFinished)),
        new("wait", "SECONDS", "lets the game go on", (c, w) => c.Game.Wait(Number(w[0]))),
        new("away", "SECONDS", "closes the game and opens it again so much later", (c, w) => c.Open(c.Game.Quit().Wait(Number(w[0])))),
        new("kill", "", "ends the game without a warning and opens it again", (c, _) => c.Open(c.Game.Kill())),
        new("minimise", "SECONDS", "minimises the window for so long", (c, w) => c.Game.Minimise().Wait(Number(w[0])).Restore()),
        new("window", "WxH", "gives the window another size: 1600x900 has room for three pages", (c, w) => { c.Game.Window = Size(w[0]); c.Game.Wait(0.5); }),
        new("shot", "FILE.png [WxH]", "takes a picture, as large as the window if no size is given", (c, w) => c.Shoot(w)),
        new("frames", "FILE.png COUNT SECONDS [WxH]", "takes several, so far apart, side by side in one file, to look at movement",
            (c, w) => c.ShootFrames(w)),
        new("album", "FOLDER [WxH] [PLAYER] [EVENT|home] [DIALOG] ...", """
            pictures of every dialog with sample data and of its tabs, in English and in long words beside each other. It needs
            --scene gallery; PLAYER is newcomer, broke or rich; with an EVENT, lower_house or one_knight, as
            they are in there; DIALOGs are all, unless some are named
            """, (c, w) => c.ShootAll(w)),
        new("language", "english|long", "long words with accents, to see whether layouts hold", (c, w) => c.Game.HasLongWords = w[0] == "long"),
        new("misfits", "", "texts that don't fit where they stand, in the dialog in front or on the page", (c, _) => c.Print(c.Game.Misfits())),
        new("event", "[NAME]", "enters the live event that is open, or closes the game until the next week of another: event one_knight",
            (c, w) => c.Game.EnterEvent(w.ElementAtOrDefault(0))),
        new("home", "", "leaves the event", (c, _) => c.Game.LeaveEvent()),
        new("buy", "LOBBY [COUNT]", "buys units of a lobby", (c, w) => c.Game.Buy(w[0], w.Length > 1 ? Whole(w[1]) : 1)),
        new("give", "NAME AMOUNT", "adds to a resource, an item, a lobby or the wardrobe: give Points 1e6", (c, w) => c.Game.Give(w[0], w[1])),
        new("set", "NAME AMOUNT [VALUE]", """
            makes it just so much: set CampaignButton 3. Further:
            set level NUMBER, set alignment liberal|conservative, set flag NAME true|false,
            set counter NAME NUMBER, set tag NAME WORD, set timer NAME SECONDS (from now)
            """, (c, w) => c.Set(w)),
        new("save", "", "writes the profile and waits until it is on the disk", (c, _) => c.Game.Save()),
        new("profile", "", "the player's profile as it is saved",
            (c, _) => c.Print([JsonUtil.ConvertToJSONStringReadable(UserManager.instance.GetUser(GameMode.None))])),
        new("log", "", "what was logged since the last time", (c, _) => c.PrintLog()),
        new("help", "", "shows this", (c, _) => c.Print([Help])),
    ];

    /// <summary>
    /// An index into the game's log: entries before it were shown by "log". It holds only while the
    /// log grows at its end.
    /// </summary>
    private int _logged;
    /// <summary>
    /// Counts errors and exceptions only, so it is no index into the whole log. It is apart from
    /// _logged, so "log" still shows the errors that Run has already printed.
    /// </summary>
    private int _errors;

    public static string Help => string.Join('\n', s_commands.Select(c => c.Help));

    /// <summary>
    /// The delegates of the static table can't reach a constructor parameter through c, but they
    /// can reach this.
    /// </summary>
    private HeadlessGame Game => game;

    /// <summary>Runs a line; false, with a word about it, if that failed. The first one also tells what went wrong before it.</summary>
    public bool Run(string line)
    {
        // Everything from the first # on is dropped, even between quotes. Then tap "NOT NOW" #
        // later gives the two words tap and NOT NOW.
        var words = Word().Matches(line.Split('#')[0]).Select(word => word.Value.Trim('"')).ToArray();
        // A blank line or a mere remark succeeds without a look at the log, so errors that wait
        // there are left for the next command.
        if (words.Length == 0)
            return true;
        try
        {
            var command = Array.Find(s_commands, c => c.Name == words[0])
                ?? throw new ArgumentException($"There is no command {words[0]}. \"help\" shows those that there are.");
            if (!command.Takes(words.Length - 1))
                throw new ArgumentException($"It is written: {command.Name} {command.Words}");
            // The game may already have changed when this throws, and nothing is rolled back.
            // Exceptions of types that aren't listed below go on to the caller.
            command.Run(this, words[1..]);
        }
        catch (Exception e) when (e is ArgumentException or FormatException or OverflowException or InvalidOperationException
            or IOException or UnauthorizedAccessException)
        {
            output.WriteLine($"{line.Trim()}: {e.Message}");
            // This leaves before the log is read, so errors logged by a failed command are told
            // after the next one that gets through.
            return false;
        }
        // The filter has to come before Skip, as _errors counts filtered entries: with 2 told and
        // 3 in the log, one is printed and _errors becomes 3.
        var errors = game.LogEntries.Where(e => e.Kind is LogKind.Error or LogKind.Exception).Skip(_errors).ToArray();
        _errors += errors.Length;
        Print(errors.Select(error => $"! {error.Message}"));
        // A command that ran to its end still counts as failed if errors were logged.
        return errors.Length == 0;
    }

    /// <summary>
    /// The quoted form is tried first, so blanks between quotes stay in the word. A quote without a
    /// partner matches neither form and is passed over.
    /// </summary>
    [GeneratedRegex("\"[^\"]*\"|[^\\s\"]+")]
    private static partial Regex Word();

    /// <summary>
    /// Takes a point for decimals and exponents whatever the system's language is: 0.5 or 1e3. A
    /// comma only groups digits, so 1,5 is 15.
    /// </summary>
    private static double Number(string word) => double.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>
    /// Takes no exponent or decimals: 1e6 is a FormatException and 3000000000 an OverflowException,
    /// both of which Run reports.
    /// </summary>
    private static int Whole(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>
    /// Null means "not a point" rather than a failure: 540,960 becomes a vector, while Footer/Ok,
    /// 1,2,3 or a missing word give null.
    /// </summary>
    private static Vector2? Point(string? word) =>
        word?.Split(',') is [var x, var y]
        && float.TryParse(x, CultureInfo.InvariantCulture, out var left) && float.TryParse(y, CultureInfo.InvariantCulture, out var top)
            ? new Vector2(left, top) : null;

    /// <summary>
    /// Only a small x divides the two, so 1080X1920 is refused.
    /// </summary>
    private static (int Width, int Height) Size(string word) => word.Split('x') is [var width, var height]
        ? (Whole(width), Whole(height))
        : throw new ArgumentException($"\"{word}\" is no size such as 1080x1920.");

    /// <summary>
    /// Takes over the picture and disposes of it even if writing fails, so callers mustn't use it
    /// afterwards.
    /// </summary>
    private static void Save(SKImage picture, string file)
    {
        using (picture)
            Screenshot.Save(picture, file);
    }

    private void Print(IEnumerable<string> lines)
    {
        foreach (var line in lines)
            output.WriteLine(line);
    }

    /// <summary>
    /// Expects a game that was just quit or killed. For "away" the time has passed before this,
    /// while the game was closed.
    /// </summary>
    private void Open(HeadlessGame closed) => closed.Open().Wait(0.5);

    private void Tap(string where)
    {
        // The point is tried first, so two numbers with a comma between them are never looked up
        // as a name.
        if (Point(where) is { } point)
            game.Tap(point);
        else
            game.Tap(where);
    }

    /// <summary>
    /// Keys joined by a plus go to the game in one call, whereas separate words get a call each. An
    /// unknown key throws an ArgumentException.
    /// </summary>
    private void Press(string keys) => game.Press([.. keys.Split('+').Select(key => Enum.Parse<Key>(key, ignoreCase: true))]);

    private void Swipe(string[] words) => game.Swipe(Enum.Parse<SwipeDirection>(words[0], ignoreCase: true), Point(words.ElementAtOrDefault(1)));

    private void Close(string[] words)
    {
        // The word itself isn't looked at; its presence is what closes all.
        if (words.Length == 0)
            game.CloseDialog();
        else
            game.CloseDialogs();
    }

    private void Shoot(string[] words)
    {
        var (width, height) = words.Length > 1 ? Size(words[1]) : game.Window;
        Save(game.Shot(width, height), words[0]);
    }

    private void ShootFrames(string[] words)
    {
        // Only the width is handed on, but the size still has to be written with both numbers.
        var (width, _) = Size(words.ElementAtOrDefault(3) ?? "270x480");
        Save(game.Frames(Whole(words[1]), Number(words[2]), width), words[0]);
    }

    private void ShootAll(string[] words)
    {
        // The words count by position, so naming a dialog takes all that stand before it: album
        // out 540x960 rich home NAME. Here "home" becomes null, just as if no event were given.
        var (width, height) = Size(words.ElementAtOrDefault(1) ?? "540x960");
        game.ChoosePlayer(words.ElementAtOrDefault(2) ?? GalleryPlayer.chosen);
        foreach (var (dialog, pictures) in game.Album(width, height, words.ElementAtOrDefault(3) is "home" ? null : words.ElementAtOrDefault(3), words.Skip(4)))
            Save(pictures, Path.Combine(words[0], dialog + ".png"));
    }

    private void Set(string[] words)
    {
        // The order matters: "level" and "alignment" have to stand before the general pair, which
        // would take them for names. Takes lets two or three words through, so words[0] exists,
        // and three with an unknown first word end in the default.
        switch (words)
        {
            case ["level", var level]:
                game.SetLevel(Whole(level));
                break;
            case ["alignment", var alignment]:
                game.SetAlignment(alignment);
                break;
            case ["flag", var name, var value]:
                game.SetFlag(name, bool.Parse(value));
                break;
            case ["counter", var name, var value]:
                game.SetCounter(name, Whole(value));
                break;
            case ["tag", var name, var value]:
                game.SetTag(name, value);
                break;
            case ["timer", var name, var value]:
                game.SetTimer(name, Whole(value));
                break;
            case [var name, var amount]:
                game.Set(name, amount);
                break;
            default:
                throw new ArgumentException($"The profile has no {words[0]}s to set.");
        }
        // Reached after every kind of change, but not when a value couldn't be parsed or the
        // default threw.
        SessionManager.instance.SaveUser();
    }

    private void PrintTree(string[] words)
    {
        if (words.Length == 0)
            output.WriteLine(StageTree.Describe(game.World.Roots));
        else
            output.WriteLine(StageTree.Describe([game.Find(words[0]) ?? throw new ArgumentException($"There is no {words[0]}.")]));
    }

    private void PrintLog()
    {
        var entries = game.LogEntries;
        // The kind is padded to nine characters so that the messages line up.
        Print(entries.Skip(_logged).Select(entry => $"{entry.Kind,-9} {entry.Message}"));
        _logged = entries.Count;
    }

    /// <param name="Words">What follows the name: "NAME [SIZE]", or "KEY ..." for any number.</param>
    private sealed record Command(string Name, string Words, string Text, Action<CommandLine, string[]> Run)
    {
        /// <summary>
        /// Where the explanations start, and how far their further lines are indented.
        /// </summary>
        private const int Column = 39;

        public string Help => $"  {Name} {Words}".PadRight(Column) + Text.ReplaceLineEndings("\n" + new string(' ', Column));

        public bool Takes(int count)
        {
            var words = Words.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // Placeholders without a bracket or dots in front are required: LOBBY [COUNT] takes
            // one or two words, KEY ... at least one and no upper limit. They are split at blanks,
            // so none may contain one.
            return count >= words.Count(word => word[0] is not ('[' or '.')) && (count <= words.Length || words[^1] == "...");
        }
    }
}
