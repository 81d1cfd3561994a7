namespace Bandwagon.Engine;

/// <summary>An object of a template with all that its line, its named sets and the template under it say.</summary>
internal sealed class TemplateNode
{
    public string Name = "";
    public string Place = "";
    public bool IsActive = true;

    /// <summary>The names among which this node's own children are found: set on the root of each template.</summary>
    public TemplateScope? Inner;

    /// <summary>Position in the finished plan, parents before their children.</summary>
    public int Index;

    public List<(TemplateWord Word, TemplateScope Scope)> Words { get; } = [];

    public List<TemplateNode> Children { get; } = [];

    /// <summary>Component classes with their position in the plan.</summary>
    public List<(Type Type, int Index)> Components { get; } = [];

    public (Type Type, int Index)? Find(Type type)
    {
        foreach (var component in Components)
        {
            if (type.IsAssignableFrom(component.Type))
                return component;
        }
        return null;
    }
}

/// <summary>One template's use: the names that its fields, references and methods are looked up among.</summary>
internal sealed class TemplateScope(TemplateScope? outer)
{
    private readonly Dictionary<string, TemplateNode> _names = [];
    private readonly HashSet<string> _twice = [];

    public TemplateScope? Outer { get; } = outer;

    public TemplateNode Root { get; set; } = null!;

    /// <summary>Where lines go that are written below a use of this template; null for its root.</summary>
    public TemplateNode? Slot { get; set; }

    public TemplateNode? Find(string name) => _names.GetValueOrDefault(name);

    /// <summary>Several objects have the name, so nothing should ask for it.</summary>
    public bool IsTwice(string name) => _twice.Contains(name);

    public void Add(TemplateNode node)
    {
        if (!_names.TryAdd(node.Name, node))
            _twice.Add(node.Name);
    }
}
