using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Quillfen.Tests;

/// <summary>Texts that only code asks for: no content names them, so nothing else would miss them.</summary>
public sealed partial class TextKeysTests
{
    [Fact]
    public void Every_text_that_code_asks_for_is_in_the_tables()
    {
        using var game = new HeadlessGame();
        game.Start();
        var asked = ReadCode().SelectMany(source => FindKeys(source.Code).Select(key => (Key: key, source.File))).ToArray();
        Assert.True(asked.Length > 200, "The code asks in another way now.");
        Assert.Equal("", string.Join(", ", asked.Where(text => !Localization.Exists(text.Key)).Select(text => $"{text.File}: {text.Key}").Distinct()));
    }

    /// <summary>The game's own code, file by file.</summary>
    internal static IEnumerable<(string File, string Code)> ReadCode() =>
        Directory.EnumerateFiles(Path.Combine(FindSource(), "Game"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
            .Select(file => (Path.GetFileName(file), File.ReadAllText(file)));

    /// <summary>The whole keys in what is passed as the first argument. Those that are put together from pieces belong to content, which is checked by itself.</summary>
    static IEnumerable<string> FindKeys(string code)
    {
        foreach (Match call in Calls().Matches(code))
        {
            var first = FirstArgument(code, call.Index + call.Length, out var rest);
            var prefix = call.Groups["prefixed"].Success ? FindPrefix(rest) : "";
            if (prefix == null || first.Contains('$') || first.Contains('+'))
                continue;
            foreach (Match key in Keys().Matches(first))
                yield return prefix + key.Groups[1].Value;
        }
    }

    static string FirstArgument(string code, int start, out string rest)
    {
        var (depth, end, isText) = (0, start, false);
        for (; end < code.Length && (isText || depth > 0 || code[end] is not (',' or ')')); end++)
        {
            if (code[end] == '"')
                isText = !isText;
            else if (!isText)
                depth += code[end] is '(' or '[' or '{' ? 1 : code[end] is ')' or ']' or '}' ? -1 : 0;
        }
        rest = code.Substring(end, Math.Min(80, code.Length - end));
        return code[start..end];
    }

    /// <summary>Null for one that isn't named.</summary>
    static string? FindPrefix(string arguments) => Prefixes().Match(arguments) is { Success: true } name
        ? typeof(LocalizationPrefix).GetField(name.Groups[1].Value, BindingFlags.Public | BindingFlags.Static)?.GetValue(null) as string
        : null;

    static string FindSource([CallerFilePath] string test = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(test)!, "../../../src"));

    [GeneratedRegex(@"\bGet(?<prefixed>Prefixed)?(Upper)?Text\(")]
    private static partial Regex Calls();

    [GeneratedRegex("(?<![=!]= )\"(\\w+)\"(?! =>)")]
    private static partial Regex Keys();

    [GeneratedRegex(@"^\s*,\s*LocalizationPrefix\.(\w+)")]
    private static partial Regex Prefixes();
}
