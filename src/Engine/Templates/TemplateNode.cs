namespace Bandwagon.Engine;

/// <summary>An object of a template with all that its line, its named sets and the template under it say.</summary>
internal sealed class TemplateNode
{
    public string Name = "";
    public string Place = "";
    public bool IsActive = true;

    /// <summary>A component looks for it by its name.</summary>
    public bool IsAsked;

    /// <summary>The names of the objects below it: for the root of a template its own, even where another one uses it.</summary>
    public TemplateScope Scope = null!;

    /// <summary>Position in the finished plan, parents before their children, and that of its last descendant.</summary>
    public int Index;
    public int LastIndex;
    public int Depth;

    public List<TemplateWord> Words { get; } = [];

    public List<TemplateNode> Children { get; } = [];

    public List<PlannedComponent> Components { get; } = [];

    public PlannedComponent? Find(Type type) => Components.Find(c => type.IsAssignableFrom(c.Type));
}

/// <summary>One template's use: the names that its fields, references and methods are looked up among.</summary>
internal sealed class TemplateScope(TemplateScope? outer)
{
    private readonly Dictionary<string, List<TemplateNode>> _names = [];

    public TemplateScope? Outer { get; } = outer;

    public TemplateNode Root { get; set; } = null!;

    /// <summary>Where lines go that are written below a use of this template; null for its root.</summary>
    public TemplateNode? Slot { get; set; }

    public void Add(TemplateNode node)
    {
        if (!_names.TryGetValue(node.Name, out var same))
            _names[node.Name] = same = [];
        same.Add(node);
    }

    public TemplateNode? Find(string name) => _names.TryGetValue(name, out var found) ? found[0] : null;

    /// <summary>The nearest object of this name below another one; several if they are equally near.</summary>
    public List<TemplateNode> FindBelow(TemplateNode above, string name)
    {
        var found = _names.GetValueOrDefault(name)?.FindAll(n => n.Index > above.Index && n.Index <= above.LastIndex) ?? [];
        return found.Count < 2 ? found : found.FindAll(n => n.Depth == found.Min(f => f.Depth));
    }
}
