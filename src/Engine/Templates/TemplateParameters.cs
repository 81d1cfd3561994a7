using System.Text;

namespace Bandwagon.Engine;

/// <summary>
/// Values that a template takes from the line that uses it: {title} in one of its words stands for title=.. there, {title|Hello} for Hello where
/// that is missing. A word that is nothing but a missing value is left out.
/// </summary>
internal static class TemplateParameters
{
    /// <summary>The values on a line that uses a template, and the line without them.</summary>
    public static (List<TemplateWord> Values, TemplateLine Others) Split(TemplateLine line, List<TemplateLine>? used)
    {
        if (used is not [var root, ..] || !HasPlaces(root) || !line.Words.Exists(w => !w.IsPlain && Asks(root, w.Key)))
            return ([], line);
        var words = line.Words.ToLookup(w => !w.IsPlain && Asks(root, w.Key));
        return ([.. words[true]], new TemplateLine(line.Name, line.Indent, line.Place, [.. words[false]]) { Children = line.Children });
    }

    /// <summary>A line, with those below it, that has the values in it.</summary>
    /// <param name="line">The line.</param>
    /// <param name="values">Of several with the same name the last one counts.</param>
    /// <param name="keepsMissing">Leaves the places of missing values, for somebody else to fill.</param>
    public static TemplateLine Fill(TemplateLine line, List<TemplateWord> values, bool keepsMissing = false)
    {
        if (!HasPlaces(line))
            return line;
        // What is made for each row of a table gets the rest from there.
        keepsMissing |= IsRepeated(line, out _);
        var words = line.Words.ConvertAll(w => Fill(w, values, keepsMissing));
        return new TemplateLine(line.Name, line.Indent, line.Place, [.. words.OfType<TemplateWord>()])
        {
            Children = line.Children.ConvertAll(c => Fill(c, values, keepsMissing)),
        };
    }

    /// <summary>It is made for each row of a table: "card*candidates".</summary>
    public static bool IsRepeated(TemplateLine line, out string table)
    {
        var star = line.Name.IndexOf('*');
        table = star < 0 ? "" : line.Name[(star + 1)..];
        return table != "" && !char.IsDigit(table[0]);
    }

    private static bool HasPlaces(TemplateLine line) => line.Words.Exists(w => w.Value.Contains('{')) || line.Children.Exists(HasPlaces);

    private static bool Asks(TemplateLine line, string name) =>
        line.Words.Exists(w => w.Value.Contains($"{{{name}}}") || w.Value.Contains($"{{{name}|")) || line.Children.Exists(c => Asks(c, name));

    private static TemplateWord? Fill(TemplateWord word, List<TemplateWord> values, bool keepsMissing)
    {
        var (text, at) = (word.Value, 0);
        StringBuilder? filled = null;
        while (Next(text, at) is var (from, to))
        {
            var (name, other) = text[(from + 1)..to].Split('|') is [var n, var o] ? (n, o) : (text[(from + 1)..to], null);
            var value = values.FindLast(v => v.Key == name)?.Value ?? (keepsMissing ? text[from..(to + 1)] : other);
            if (value is null && from == 0 && to == text.Length - 1)
                return null;
            (filled ??= new()).Append(text, at, from - at).Append(value);
            at = to + 1;
        }
        return filled is null ? word : word with { Value = filled.Append(text, at, text.Length - at).ToString() };
    }

    /// <summary>The next place for a value; braces around anything but a name are just text.</summary>
    private static (int From, int To)? Next(string text, int at)
    {
        for (var from = text.IndexOf('{', at); from >= 0; from = text.IndexOf('{', from + 1))
        {
            var to = text.IndexOf('}', from);
            if (to > from + 1 && char.IsLetter(text[from + 1]))
                return (from, to);
        }
        return null;
    }
}
