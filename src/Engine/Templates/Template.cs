namespace Bandwagon.Engine;

/// <summary>
/// A screen, dialog, cell or effect written in a file under assets/templates (its format is explained in theme.ui there):
/// <c>Template.Get("RewardRow").Build(list)</c>.
/// </summary>
public sealed class Template
{
    private static readonly Dictionary<string, Template> s_templates = [];
    private static TemplateTexts? s_texts;

    private readonly HashSet<Type> _lacks = [];
    private TemplatePlan? _plan;
    private SceneObject? _prototype;

    static Template() => AssetFiles.Changed += Reload;

    private Template(string name) => Name = name;

    public string Name { get; }

    /// <summary>Compiled with the first copy. The main screen refers to the templates of all its pages, which the first picture can do without.</summary>
    private TemplatePlan Plan => _plan ??= Compile();

    private static TemplateTexts Texts => s_texts ??= new TemplateTexts();

    public static bool Exists(string name) => Texts.Has(name);

    /// <summary>Stands where a component lacks a template: it builds an object that nobody sees.</summary>
    internal static Template Nothing => Of("missing active=off");

    /// <summary>Never null: for a template that is missing or broken, which is logged, it gives one that builds a stand-in.</summary>
    public static Template Get(string name)
    {
        if (!s_templates.TryGetValue(name, out var template))
            s_templates[name] = template = new Template(name);
        return template;
    }

    /// <summary>Makes the plans of all templates that others name, one a frame, so that nobody waits for them when they are first seen.</summary>
    public static Steps PrepareNamed()
    {
        while (s_templates.Values.FirstOrDefault(template => template._plan is null) is { } next)
        {
            _ = next.Plan;
            yield return Wait.Frame;
        }
    }

    /// <summary>One that stands in code instead of a file: <c>Template.Of("- Image sprite=coin size=40")</c>.</summary>
    public static Template Of(string text)
    {
        Texts.Write(text, text);
        return Get(text);
    }

    /// <summary>Puts a text in the place of a template's file, or beside the files; null takes it back. What was built from the old one stays.</summary>
    public static void Write(string name, string? text)
    {
        Texts.Write(name, text);
        s_templates.Remove(name);
    }

    /// <summary>Reads all templates anew when they are next asked for.</summary>
    public static void Reload()
    {
        s_templates.Clear();
        s_texts = null;
        TemplateElement.Forget();
    }

    /// <summary>
    /// To be called when the livery has changed: whatever is built from now on has its colours. With the livery "reef", the template "Scenery_reef" is built in
    /// place of "Scenery", and may build upon it.
    /// </summary>
    internal static void Recolour()
    {
        foreach (var template in s_templates.Values)
            (template._plan, template._prototype) = (null, null);
    }

    public static SceneObject Build(string name, SceneObject? parent = null, bool active = true) => Get(name).Build(parent, active);

    /// <summary>
    /// Makes a copy: the whole tree with all keys and fields set, then the creation hooks, parents first, then it becomes active.
    /// What has to be filled before it first shows is built inactive.
    /// </summary>
    public SceneObject Build(SceneObject? parent = null, bool active = true) => Plan.Build(parent, active);

    /// <summary>Room for a copy that <see cref="Fill"/> makes later: its root, empty, but as large as the template says.</summary>
    public SceneObject Reserve(SceneObject parent) => Plan.Reserve(parent);

    /// <summary>Makes the copy. It stays inactive, to be filled before it first shows.</summary>
    public void Fill(SceneObject reserved)
    {
        reserved.SetActive(false);
        Plan.Fill(reserved);
    }

    /// <summary>
    /// Makes a copy and gives its component of this class, to be filled: <c>gridItem.Build&lt;RewardGridItem&gt;(list).Populate(reward)</c>.
    /// If the template has none, which is logged once, an unseen one takes the calls.
    /// </summary>
    public T Build<T>(SceneObject? parent = null, bool active = true) where T : Component
    {
        var built = Build(parent, active);
        if (built.GetComponent<T>() is { } component)
            return component;
        if (this != Nothing && _lacks.Add(typeof(T)))
            Log.Warning($"Template {Name} has no {typeof(T).Name}.");
        return (T)TemplateElement.StandIn(typeof(T), built);
    }

    /// <summary>
    /// The component of this class on the template's root with its values as written there, to be read without making a copy; null if it has none.
    /// It belongs to no scene, and what it refers to is not there.
    /// </summary>
    public T? RootComponent<T>() where T : class => (_prototype ??= Plan.Prototype()).GetComponent<T>();

    private TemplatePlan Compile()
    {
        var problems = new List<string>();
        var dressed = $"{Name}_{Theme.Livery}";
        var plan = new TemplateCompiler(Texts, problems).Compile(Texts.Has(dressed) ? dressed : Name) ?? StandInPlan(Name);
        problems.ForEach(Log.Error);
        return plan;
    }

    private static TemplatePlan StandInPlan(string name)
    {
        var plan = new TemplatePlan();
        plan.Objects.Add(new PlannedObject(name, -1, true));
        plan.Components.Add(new PlannedComponent(typeof(StandIn), 0, 0));
        plan.Values.Add(new PlannedValue(0, c => ((StandIn)c).Missing = name, name));
        return plan;
    }
}
