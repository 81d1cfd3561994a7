namespace Bandwagon.Engine;

/// <summary>
/// Commands that bring the game into a state one wants to look at, by their first word: <c>give money 1000</c>. Features add theirs, the driver and
/// tests run them. Players can't reach them.
/// </summary>
public static class Commands
{
    private static readonly SortedDictionary<string, (string Help, Action<string[]> Run)> s_commands = new(StringComparer.Ordinal);

    /// <summary>One line for each: how it is written and what it does.</summary>
    public static IEnumerable<string> Help => s_commands.Select(c => $"{c.Key} {c.Value.Help}");

    /// <summary>
    /// Adds a command, or replaces it. It gets the words behind its name, and throws an
    /// <see cref="ArgumentException"/> if they make no sense.
    /// </summary>
    public static void Add(string name, string help, Action<string[]> run) => s_commands[name] = (help, run);

    /// <summary>False if there is no such command.</summary>
    public static bool Run(string name, string[] words)
    {
        if (!s_commands.TryGetValue(name, out var command))
            return false;
        command.Run(words);
        return true;
    }
}
