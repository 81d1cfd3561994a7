namespace Bandwagon.Engine;

/// <summary>Makes the lines of templates into one tree of objects, with the named sets and the templates that they use filled in.</summary>
internal sealed class TemplateTree(TemplateTexts texts, List<string> problems)
{
    private readonly List<string> _open = [];

    /// <summary>The root of a template with all below it; null, which is reported, if there is nothing to build.</summary>
    public TemplateNode? Root(string name, TemplateScope scope, string place, List<TemplateWord>? values = null)
    {
        if (_open.Contains(name))
        {
            problems.Add($"{place}: template {name} would contain itself");
            return null;
        }
        var lines = texts.Lines(name, problems);
        if (lines is null || lines.Count == 0)
        {
            problems.Add(lines is null ? $"{place}: there is no template {name}" : $"{name}.ui: the template is empty");
            return null;
        }
        if (lines.Count > 1)
            problems.Add($"{lines[1].Place}: a template has one root, so \"{lines[1].Name}\" must be indented below it");
        _open.Add(name);
        var root = Make(TemplateParameters.Fill(lines[0], values ?? []), scope, true);
        _open.Remove(name);
        return root;
    }

    private TemplateNode Make(TemplateLine line, TemplateScope scope, bool isRoot, string suffix = "")
    {
        var under = line.Words.Find(w => w.IsPlain && w.Value.StartsWith('@'));
        var inner = isRoot ? scope : new TemplateScope(scope);
        (var values, line) = under is null ? ([], line) : TemplateParameters.Split(line, texts.Lines(under.Value[1..], problems));
        var node = under is null ? new TemplateNode() : Root(under.Value[1..], inner, under.Place, values) ?? StandIn(under, inner);
        node.Scope = under is null ? scope : inner;
        if (isRoot)
            scope.Root = node;
        node.Place = line.Place;
        node.Name = line.Name == "-" ? "" : line.Name + suffix;
        if (!isRoot && node.Name != "")
            scope.Add(node);
        Extend(node, line, scope);
        return node;
    }

    /// <summary>Adds a line's words and the lines below it to a node that may have some already.</summary>
    private void Extend(TemplateNode node, TemplateLine line, TemplateScope scope)
    {
        var into = node == node.Scope.Root && node.Scope.Slot is { } slot ? slot : node;
        foreach (var word in line.Words)
            AddWord(node, word, scope);
        foreach (var child in line.Children)
        {
            if (child.Name[0] == '+')
            {
                if (node.Scope.Find(child.Name[1..]) is { } existing)
                    Extend(existing, child, scope);
                else
                    problems.Add($"{child.Place}: there is no {child.Name[1..]} to add to");
                continue;
            }
            var times = child.Name.IndexOf('*');
            if (times < 0)
            {
                into.Children.Add(Make(child, scope, false));
                continue;
            }
            if (TemplateParameters.IsRepeated(child, out var table) && texts.Rows(table, problems) is { } rows)
            {
                for (var i = 0; i < rows.Count; i++)
                    into.Children.Add(Make(ForRow(child with { Name = child.Name[..times] }, rows[i]), scope, false, $"{i}"));
                continue;
            }
            if (!int.TryParse(child.Name.AsSpan(times + 1), out var count))
                problems.Add($"{child.Place}: \"{child.Name}\" should end in a number or the name of a table, as in star*5");
            for (var i = 0; i < count; i++)
                into.Children.Add(Make(child with { Name = child.Name[..times] }, scope, false, $"{i}"));
        }
    }

    /// <summary>A line with the values of a row; a template that it uses gets those that it asks for.</summary>
    private TemplateLine ForRow(TemplateLine line, TemplateLine row)
    {
        var under = line.Words.Find(w => w.IsPlain && w.Value.StartsWith('@'));
        var given = under is null ? [] : TemplateParameters.Split(row, texts.Lines(under.Value[1..], problems)).Values;
        return TemplateParameters.Fill(line with { Words = [.. given, .. line.Words] }, row.Words);
    }

    private void AddWord(TemplateNode node, TemplateWord word, TemplateScope scope)
    {
        if (word.IsPlain && word.Value.StartsWith('.'))
        {
            if (texts.Set(word.Value[1..], problems) is not { } set)
                problems.Add($"{word.Place}: the theme has no set {word.Value}");
            else
                set.ForEach(w => node.Words.Add(w with { Place = $"{word.Place} ({w.Place})", Scope = scope }));
        }
        else if (word is { Key: "slot", Value: "on" })
            scope.Slot = node;
        else if (!word.IsPlain || !word.Value.StartsWith('@'))
            node.Words.Add(word with { Scope = scope });
    }

    private static TemplateNode StandIn(TemplateWord missing, TemplateScope scope)
    {
        var node = new TemplateNode();
        node.Words.Add(new TemplateWord("", nameof(StandIn), missing.Place));
        node.Words.Add(new TemplateWord("missing", missing.Value[1..], missing.Place));
        scope.Root = node;
        return node;
    }
}
