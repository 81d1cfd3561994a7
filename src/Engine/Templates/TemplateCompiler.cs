using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>
/// Makes a template's lines into a plan: first the tree of nodes, with sets and templates under it filled in, then what builds them.
/// Whatever names nothing is a problem, logged with its place; the rest of the template still works.
/// </summary>
internal sealed class TemplateCompiler(TemplateTexts texts, List<string> problems)
{
    private readonly TemplatePlan _plan = new();
    private readonly List<string> _open = [];
    private readonly List<TemplateNode> _nodes = [];

    /// <summary>All texts that the template sets, some of which are names of other things.</summary>
    public List<(MemberInfo Member, string Value, string Place)> Texts { get; } = [];

    /// <summary>Null if there is nothing to build.</summary>
    public TemplatePlan? Compile(string name)
    {
        if (Root(name, new TemplateScope(null), name) is not { } root)
            return null;
        Number(root, -1);
        foreach (var node in _nodes)
            SetKeys(node);
        foreach (var node in _nodes)
        {
            if (node.Inner is { } scope)
                BindFields(node, scope);
        }
        return _plan;
    }

    private TemplateNode? Root(string name, TemplateScope scope, string place)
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
        var root = Make(lines[0], scope, true);
        _open.Remove(name);
        return root;
    }

    private TemplateNode Make(TemplateLine line, TemplateScope scope, bool isRoot, string suffix = "")
    {
        var under = line.Words.Find(w => w.IsPlain && w.Value.StartsWith('@'));
        var inner = isRoot ? scope : new TemplateScope(scope);
        var node = under is null ? new TemplateNode() : Root(under.Value[1..], inner, under.Place) ?? StandIn(under, inner);
        if (isRoot || under is not null)
            node.Inner = inner;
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
        var into = node.Inner?.Slot ?? node;
        foreach (var word in line.Words)
            AddWord(node, word, scope);
        foreach (var child in line.Children)
        {
            if (child.Name[0] == '+')
            {
                if ((node.Inner ?? scope).Find(child.Name[1..]) is { } existing)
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
            if (!int.TryParse(child.Name.AsSpan(times + 1), out var count))
                problems.Add($"{child.Place}: \"{child.Name}\" should end in a number, as in star*5");
            for (var i = 0; i < count; i++)
                into.Children.Add(Make(child with { Name = child.Name[..times] }, scope, false, $"{i}"));
        }
    }

    private void AddWord(TemplateNode node, TemplateWord word, TemplateScope scope)
    {
        if (word.IsPlain && word.Value.StartsWith('.'))
        {
            if (texts.Set(word.Value[1..], problems) is not { } set)
                problems.Add($"{word.Place}: the theme has no set {word.Value}");
            else
                set.ForEach(w => node.Words.Add((w with { Place = $"{word.Place} ({w.Place})" }, scope)));
        }
        else if (word is { Key: "slot", Value: "on" })
            scope.Slot = node;
        else if (!word.IsPlain || !word.Value.StartsWith('@'))
            node.Words.Add((word, scope));
    }

    private static TemplateNode StandIn(TemplateWord missing, TemplateScope scope)
    {
        var node = new TemplateNode();
        node.Words.Add((new TemplateWord("", nameof(StandIn), false, missing.Place), scope));
        node.Words.Add((new TemplateWord("missing", missing.Value[1..], true, missing.Place), scope));
        scope.Root = node;
        return node;
    }

    /// <summary>Gives the nodes their places in the plan, and their components.</summary>
    private void Number(TemplateNode node, int parent)
    {
        node.Index = _nodes.Count;
        _nodes.Add(node);
        var types = new List<Type>();
        foreach (var (word, _) in node.Words)
        {
            if (word.IsPlain && ComponentTypes.Find(word.Value) is { } type)
                AddType(types, type);
            else if (word.IsPlain)
                problems.Add($"{word.Place}: there is no component class {word.Value}");
            else if (word.Key == "active")
                node.IsActive = word.Value == "on";
        }
        foreach (var type in types)
        {
            node.Components.Add((type, _plan.Components.Count));
            _plan.Components.Add((type, node.Index));
        }
        var shown = node.Name != "" ? node.Name : types.Count > 0 ? types[^1].Name : "-";
        _plan.Objects.Add((shown, parent, node.IsActive));
        foreach (var child in node.Children)
            Number(child, node.Index);
    }

    /// <summary>A class named again is the same component, and a class derived from one that is there takes its place.</summary>
    private static void AddType(List<Type> types, Type type)
    {
        var same = types.FindIndex(t => t.IsAssignableFrom(type) || type.IsAssignableFrom(t));
        if (same < 0)
            types.Add(type);
        else if (types[same].IsAssignableFrom(type))
            types[same] = type;
    }

    private void SetKeys(TemplateNode node)
    {
        var place = new TemplatePlace();
        var members = new Dictionary<(int, MemberInfo), (TemplateWord Word, TemplateScope Scope)>();
        var near = -1;
        foreach (var (word, scope) in node.Words)
        {
            if (word.IsPlain)
            {
                if (ComponentTypes.Find(word.Value) is { } type)
                    near = node.Components.FindIndex(c => type.IsAssignableFrom(c.Type));
            }
            else if (TemplatePlace.IsKey(word.Key))
            {
                if (!place.Set(word.Key, word.Value))
                    problems.Add($"{word.Place}: {word.Key} can't be \"{word.Value}\"");
            }
            else if (word.Key == "active")
            {
                if (word.Value is not ("on" or "off"))
                    problems.Add($"{word.Place}: active is on or off");
            }
            else if (FindMember(node, word.Key, near) is { } found)
                members[found] = (word, scope);
            else
                problems.Add($"{word.Place}: no component here has a \"{word.Key}\" ({string.Join(", ", node.Components.Select(c => c.Type.Name))})");
        }
        foreach (var set in place.Setters())
            _plan.Places.Add((node.Index, set));
        foreach (var ((component, member), (word, scope)) in members)
            SetMember(node, component, member, word, scope);
    }

    /// <summary>On the nearest component named before the key, else on one named after it.</summary>
    private static (int, MemberInfo)? FindMember(TemplateNode node, string key, int near)
    {
        var dot = key.IndexOf('.');
        var owner = dot < 0 ? null : key[..dot];
        key = key[(dot + 1)..];
        if (key == "")
            return null;
        var order = Enumerable.Range(0, node.Components.Count).OrderBy(i => i <= near ? near - i : i);
        foreach (var i in order)
        {
            var (type, index) = node.Components[i];
            if ((owner is null || ComponentTypes.Find(owner)?.IsAssignableFrom(type) == true) && TemplateMembers.Settable(type, key) is { } member)
                return (index, member);
        }
        return null;
    }

    private void SetMember(TemplateNode node, int component, MemberInfo member, TemplateWord word, TemplateScope scope)
    {
        var type = TemplateMembers.TypeOf(member)!;
        if (TemplateMembers.DelegateOf(type) is { } signature && type != typeof(Curve))
            BindMethod(node, component, member, signature, word, scope);
        else if (TemplateMembers.IsReference(type))
        {
            if (scope.Find(word.Value) is { } target && Reference(target, type) is { } link)
                _plan.Links.Add((component, (c, components, objects) => TemplateMembers.Set(member, c, link(components, objects)), word.Place));
            else
                problems.Add($"{word.Place}: {word.Key} wants the name of an object with a {type.Name}, and \"{word.Value}\" is none");
        }
        else if (!TemplateValue.TryRead(type, word.Value, out var value))
            problems.Add($"{word.Place}: {word.Key} can't be \"{word.Value}\", it is a {type.Name}");
        else if (value is Array list)
            _plan.Values.Add((component, c => TemplateMembers.Set(member, c, list.Clone()), word.Place));
        else
            _plan.Values.Add((component, c => TemplateMembers.Set(member, c, value), word.Place));
        if (type == typeof(string))
            Texts.Add((member, word.Value, word.Place));
    }

    private static Func<Component[], SceneObject[], EngineObject>? Reference(TemplateNode target, Type type)
    {
        if (type == typeof(SceneObject))
            return (_, objects) => objects[target.Index];
        return target.Find(type) is { } found ? (components, _) => components[found.Index] : null;
    }

    /// <summary>The method of a component on the same line, on this template's root or on the next outer one; what none of them has is looked for above when it is built.</summary>
    private void BindMethod(TemplateNode node, int component, MemberInfo member, Type signature, TemplateWord word, TemplateScope scope)
    {
        var name = word.Value;
        var owners = node.Components.Where(c => c.Index != component).ToList();
        for (var s = scope; s is not null; s = s.Outer)
            owners.AddRange(s.Root.Components);
        foreach (var (type, index) in owners)
        {
            if (TemplateMethods.Find(type, name, signature) is not { } method)
                continue;
            _plan.Links.Add((component, (c, components, _) => TemplateMembers.AddMethod(member, c, method.CreateDelegate(signature, components[index])), word.Place));
            return;
        }
        if (!TemplateMethods.IsKnown(name, signature))
            problems.Add($"{word.Place}: no component has a public method {name} for {word.Key}");
        _plan.Links.Add((component, (c, _, _) => TemplateMethods.BindAbove(c, member, signature, name, word.Place), word.Place));
    }

    private void BindFields(TemplateNode node, TemplateScope scope)
    {
        foreach (var (type, index) in node.Components)
        {
            foreach (var (name, field) in TemplateMembers.Bindable(type))
            {
                if (TemplateMembers.ElementOf(field.FieldType) is { } element)
                    BindList(scope, index, name, field, element);
                else if (scope.Find(name) is not { } target)
                    continue;
                else if (scope.IsTwice(name))
                    problems.Add($"{target.Place}: {type.Name} wants {name}, and several objects have that name");
                else if (Reference(target, field.FieldType) is { } link)
                    _plan.Links.Add((index, (c, components, objects) => field.SetValue(c, link(components, objects)), target.Place));
                else
                    problems.Add($"{target.Place}: {type.Name} expects a {field.FieldType.Name} on {name}");
            }
        }
    }

    /// <summary>name0, name1 and so on, or else the children of the object of that name.</summary>
    private void BindList(TemplateScope scope, int component, string name, FieldInfo field, Type element)
    {
        var targets = new List<TemplateNode>();
        while (scope.Find($"{name}{targets.Count}") is { } next)
            targets.Add(next);
        if (targets.Count == 0 && scope.Find(name) is { } holder)
            targets.AddRange(holder.Children);
        var links = targets.Select(t => Reference(t, element)).OfType<Func<Component[], SceneObject[], EngineObject>>().ToArray();
        if (links.Length == 0)
            return;
        _plan.Links.Add((component, (c, components, objects) =>
        {
            var items = Array.CreateInstance(element, links.Length);
            for (var i = 0; i < links.Length; i++)
                items.SetValue(links[i](components, objects), i);
            field.SetValue(c, field.FieldType.IsArray ? items : Activator.CreateInstance(field.FieldType, items));
        }, targets[0].Place));
    }
}
