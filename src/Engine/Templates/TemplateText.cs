using System.Text;

namespace Bandwagon.Engine;

/// <summary>A word of a line: a plain one has no key.</summary>
internal sealed record TemplateWord(string Key, string Value, string Place)
{
    public bool IsPlain => Key == "";

    /// <summary>Where the names that it uses are looked up.</summary>
    public TemplateScope? Scope { get; init; }
}

/// <summary>A line of a template with those indented below it.</summary>
internal sealed record TemplateLine(string Name, int Indent, string Place, List<TemplateWord> Words)
{
    public List<TemplateLine> Children { get; init; } = [];
}

/// <summary>
/// Reads the text of a .ui file into its lines; what they mean is <see cref="TemplateCompiler"/>'s business.
/// What can't be read is reported with file and line, and the rest goes on.
/// </summary>
internal static class TemplateText
{
    public static List<TemplateLine> Read(string text, string file, List<string> problems)
    {
        var top = new List<TemplateLine>();
        var open = new Stack<TemplateLine>();
        var lines = text.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            var content = lines[i].TrimEnd();
            var indent = content.Length - content.TrimStart(' ').Length;
            var place = $"{file}:{i + 1}";
            var words = Words(content, indent, place, problems);
            if (words.Count == 0)
                continue;
            var first = words[0];
            words.RemoveAt(0);
            if (first is { IsPlain: true, Value: "+" })
            {
                if (open.TryPeek(out var above) && indent > above.Indent)
                    above.Words.AddRange(words);
                else
                    problems.Add($"{place}: \"+\" goes on with the line above and must be indented below it");
                continue;
            }
            if (!first.IsPlain || first.Value == "")
            {
                problems.Add($"{place}: a line begins with a name, or - for none, not with \"{first.Key}={first.Value}\"");
                continue;
            }
            while (open.TryPeek(out var last) && last.Indent >= indent)
                open.Pop();
            var line = new TemplateLine(first.Value, indent, place, words);
            (open.TryPeek(out var parent) ? parent.Children : top).Add(line);
            open.Push(line);
        }
        return top;
    }

    private static List<TemplateWord> Words(string line, int at, string place, List<string> problems)
    {
        var words = new List<TemplateWord>();
        while (true)
        {
            while (at < line.Length && line[at] == ' ')
                at++;
            if (at == line.Length || line[at] == '#')
                return words;
            if (line[at] == '\t')
            {
                problems.Add($"{place}: indent and separate with spaces, not tabs");
                return words;
            }
            var start = at;
            while (at < line.Length && line[at] is not (' ' or '=' or '"'))
                at++;
            var key = "";
            if (at < line.Length && line[at] == '=')
            {
                key = line[start..at++];
                start = at;
            }
            if (at < line.Length && line[at] == '"')
            {
                words.Add(new TemplateWord(key, Quoted(line, ref at, place, problems), place));
                continue;
            }
            while (at < line.Length && line[at] != ' ')
                at++;
            words.Add(new TemplateWord(key, line[start..at], place));
        }
    }

    private static string Quoted(string line, ref int at, string place, List<string> problems)
    {
        var text = new StringBuilder();
        for (at++; at < line.Length; at++)
        {
            var c = line[at];
            if (c == '"')
            {
                at++;
                return text.ToString();
            }
            if (c == '\\' && at + 1 < line.Length)
                c = line[++at] == 'n' ? '\n' : line[at];
            text.Append(c);
        }
        problems.Add($"{place}: a quote is not closed");
        return text.ToString();
    }
}
