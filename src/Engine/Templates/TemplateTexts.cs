namespace Bandwagon.Engine;

/// <summary>Finds and reads the texts of templates, and the named sets of the theme.</summary>
internal sealed class TemplateTexts
{
    private const string Theme = "theme";

    // Those that stand in code stay when files are read anew.
    private static readonly Dictionary<string, string> s_written = [];

    private readonly Dictionary<string, List<TemplateLine>> _lines = [];
    private readonly Dictionary<string, string> _files = [];
    private Dictionary<string, List<TemplateWord>>? _sets;

    public TemplateTexts()
    {
        foreach (var file in AssetFiles.List("templates", "*.ui"))
            _files.TryAdd(Path.GetFileNameWithoutExtension(file), file);
        AssetFiles.ApplyVariants(_files);
    }

    public IEnumerable<string> Names => _files.Keys.Where(n => n != Theme);

    public bool Has(string name) => name != Theme && (s_written.ContainsKey(name) || _files.ContainsKey(name));

    /// <summary>Makes a template known that has no file, or takes the place of one; null gives it back.</summary>
    public void Write(string name, string? text)
    {
        _lines.Remove(name);
        if (text is null)
            s_written.Remove(name);
        else
            s_written[name] = text;
    }

    /// <summary>Null if there is no such template.</summary>
    public List<TemplateLine>? Lines(string name, List<string> problems)
    {
        if (_lines.TryGetValue(name, out var known))
            return known;
        if (s_written.TryGetValue(name, out var written))
            return _lines[name] = TemplateText.Read(written, $"\"{name}\"", problems);
        return _files.TryGetValue(name, out var file) && AssetFiles.ReadText(file) is { } text
            ? _lines[name] = TemplateText.Read(text, name + ".ui", problems) : null;
    }

    /// <summary>The rows of a table, NAME.rows beside the templates; null if there is none.</summary>
    public List<TemplateLine>? Rows(string name, List<string> problems)
    {
        var table = name + ".rows";
        if (!_lines.TryGetValue(table, out var rows) && AssetFiles.List("templates", table) is [var file, ..])
            _lines[table] = rows = TemplateText.Read(AssetFiles.ReadText(file)!, table, problems);
        return rows;
    }

    /// <summary>Null if the theme has no such set.</summary>
    public List<TemplateWord>? Set(string name, List<string> problems)
    {
        _sets ??= ReadSets(problems);
        return _sets.GetValueOrDefault(name);
    }

    /// <summary>Sets may be made of others that stand above them.</summary>
    private Dictionary<string, List<TemplateWord>> ReadSets(List<string> problems)
    {
        var sets = new Dictionary<string, List<TemplateWord>>();
        foreach (var line in Lines(Theme, problems) ?? [])
        {
            if (!line.Name.StartsWith('.') || line.Children.Count > 0)
                problems.Add($"{line.Place}: the theme holds only lines such as \".name Component key=value\"");
            var words = new List<TemplateWord>();
            foreach (var word in line.Words)
            {
                if (!word.IsPlain || !word.Value.StartsWith('.'))
                    words.Add(word);
                else if (sets.TryGetValue(word.Value[1..], out var above))
                    words.AddRange(above);
                else
                    problems.Add($"{word.Place}: there is no set {word.Value} above this line");
            }
            if (!sets.TryAdd(line.Name.TrimStart('.'), words))
                problems.Add($"{line.Place}: the set {line.Name} is there twice");
        }
        return sets;
    }
}
