using System.Collections;
using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>
/// What a component class gets from its template: a public field or property for an object, a component, a template or a list of them. One that can't
/// be null is promised. Where a promised one is missing, an unseen stand-in of its kind takes all calls, so that nobody has to ask for it.
/// </summary>
internal sealed class TemplateElement
{
    /// <summary>Name of the inactive object that holds the stand-ins of another one.</summary>
    private const string Missing = "missing";

    private static readonly Dictionary<Type, TemplateElement[]> s_elements = [];
    private static readonly HashSet<TemplateElement> s_told = [];
    private static readonly NullabilityInfoContext s_nullability = new();

    private readonly MemberInfo _member;
    private readonly Type _type;
    private bool? _isPromised;

    private TemplateElement(MemberInfo member)
    {
        _member = member;
        _type = TemplateMembers.TypeOf(member)!;
        Name = TemplateMembers.NameOf(member);
    }

    /// <summary>What it is called in the template.</summary>
    public string Name { get; }

    /// <summary>Looked up only for what is missing, since reading nullability is slow.</summary>
    public bool IsPromised => _isPromised ??= NullabilityState.NotNull
        == (_member is PropertyInfo property ? s_nullability.Create(property) : s_nullability.Create((FieldInfo)_member)).WriteState;

    /// <summary>All that a class can get, looked up once.</summary>
    public static TemplateElement[] Of(Type type)
    {
        if (s_elements.TryGetValue(type, out var known))
            return known;
        var elements = new List<TemplateElement>();
        for (var t = type; t != typeof(Component) && t is not null; t = t.BaseType)
        {
            foreach (var field in t.GetFields(TemplateMembers.Own))
            {
                if (IsElement(field.FieldType) && FindPublic(field) is { } member)
                    elements.Add(new TemplateElement(member));
            }
        }
        return s_elements[type] = [.. elements];
    }

    /// <summary>What is missing will be logged again, as the templates may have changed.</summary>
    public static void Forget() => s_told.Clear();

    /// <summary>An unseen component of this class, or of one derived from it. It lives and dies with the object that lacks it.</summary>
    public static Component StandIn(Type type, SceneObject owner) =>
        Hide(type.Name, owner).AddComponent(type.IsAbstract ? ComponentTypes.All.First(type.IsAssignableFrom) : type);

    /// <summary>Puts a stand-in into a component that has nothing here though it was promised.</summary>
    public void FillIn(Component component)
    {
        var value = TemplateMembers.Get(_member, component);
        if (value is not null and not ICollection { Count: 0 } || !IsPromised)
            return;
        var isStandIn = component.Object.Parent is { Name: Missing };
        if (!isStandIn && s_told.Add(this))
            Tell(component);
        if (value is null)
            TemplateMembers.Set(_member, component, StandIn(component));
    }

    private static bool IsElement(Type type)
    {
        type = TemplateMembers.ElementOf(type) ?? type;
        return type == typeof(SceneObject) || type == typeof(Template) || type.IsAssignableTo(typeof(Component));
    }

    /// <summary>The field itself or the property that it stands behind, if others may set it.</summary>
    private static MemberInfo? FindPublic(FieldInfo field)
    {
        if (field.IsPublic)
            return field.IsInitOnly ? null : field;
        var isBehindProperty = field.Name[0] == '<';
        return isBehindProperty && field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')]) is { SetMethod.IsPublic: true } property
            ? property : null;
    }

    private static SceneObject Hide(string name, SceneObject owner)
    {
        var hidden = owner.Children.FirstOrDefault(c => c.Name == Missing) ?? new SceneObject(Missing, owner, active: false) { IgnoresLayout = true };
        return new SceneObject(name, hidden);
    }

    private object StandIn(Component component)
    {
        if (_type == typeof(Template))
            return Template.Nothing;
        if (_type == typeof(SceneObject))
            return Hide(Name, component.Object);
        if (_type.IsArray)
            return Array.CreateInstance(_type.GetElementType()!, 0);
        if (!_type.IsAssignableTo(typeof(Component)))
            return Activator.CreateInstance(_type)!;
        // Two classes may need each other. Their stand-ins then share each other, or making them would never end.
        for (var o = component.Object; o.Parent is { Name: Missing } hidden; o = hidden.Parent!)
        {
            if (o.Components.FirstOrDefault(_type.IsInstanceOfType) is { } same)
                return same;
        }
        return StandIn(_type, component.Object);
    }

    private void Tell(Component component)
    {
        var own = _member.GetCustomAttribute<MissingAttribute>();
        var words = own?.Words ?? $"{component.GetType().Name} on {component.Object.Name} has no {_member.Name}.";
        if (own is { Kind: LogKind.Error })
            Log.Error(words);
        else
            Log.Warning(words);
    }
}
