using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>What templates can set on a component class, looked up once.</summary>
internal static class TemplateMembers
{
    /// <summary>All fields of a class but for those of its base classes.</summary>
    public const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<(Type, string), MemberInfo?> s_settable = [];
    private static readonly Dictionary<Type, (string Name, FieldInfo Field)[]> s_bindable = [];

    /// <summary>The public field, property or event of this name, the first letter's case ignored; null if there is none.</summary>
    public static MemberInfo? Settable(Type type, string key)
    {
        if (s_settable.TryGetValue((type, key), out var known))
            return known;
        var named = type.GetMember(char.ToUpperInvariant(key[0]) + key[1..]).Concat(type.GetMember(char.ToLowerInvariant(key[0]) + key[1..]));
        var found = named.FirstOrDefault(m =>
            m is FieldInfo { IsInitOnly: false } or EventInfo or PropertyInfo { SetMethod.IsPublic: true } || (TypeOf(m) is { } t && IsCallbacks(t)));
        for (var t = type; found is null && t is not null; t = t.BaseType)
            found = key.Equals(t.Name, StringComparison.OrdinalIgnoreCase) ? t.GetProperty("Value") : null;
        return s_settable[(type, key)] = found;
    }

    /// <summary>Fields, also private and inherited ones, that can hold an object or a component, under the name of the object they ask for.</summary>
    public static (string Name, FieldInfo Field)[] Bindable(Type type)
    {
        if (s_bindable.TryGetValue(type, out var known))
            return known;
        var fields = new List<(string, FieldInfo)>();
        for (var t = type; t != typeof(Component) && t is not null; t = t.BaseType)
        {
            foreach (var field in t.GetFields(Own))
            {
                if (IsReference(ElementOf(field.FieldType) ?? field.FieldType))
                    fields.Add((NameOf(field), field));
            }
        }
        return s_bindable[type] = [.. fields];
    }

    public static bool IsReference(Type type) => type == typeof(SceneObject) || type.IsSubclassOf(typeof(Component)) || type == typeof(Component)
        || (type.IsInterface && !type.IsGenericType);

    /// <summary>What an array or list holds; null for other types.</summary>
    public static Type? ElementOf(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    public static Type? TypeOf(MemberInfo member) => member switch
    {
        FieldInfo f => f.FieldType,
        PropertyInfo p => p.PropertyType,
        EventInfo e => e.EventHandlerType,
        _ => null,
    };

    /// <summary>What a method must look like to be added to this member; null if it takes no methods.</summary>
    public static Type? DelegateOf(Type type)
    {
        if (type.IsSubclassOf(typeof(Delegate)))
            return type;
        for (var t = type; t is not null; t = t.BaseType)
        {
            if (t.IsGenericType && t.GetGenericTypeDefinition() == typeof(CallbackList<>))
                return t.GetGenericArguments()[0];
        }
        return null;
    }

    /// <summary>The name of the object that a member asks for.</summary>
    public static string NameOf(MemberInfo member)
    {
        var name = member.Name[0] == '<' ? member.Name[1..member.Name.IndexOf('>')] : member.Name.TrimStart('_');
        return name == "" ? "" : char.ToLowerInvariant(name[0]) + name[1..];
    }

    public static void AddMethod(MemberInfo member, Component to, Delegate method)
    {
        if (member is EventInfo e)
            e.AddEventHandler(to, method);
        else if (Get(member, to) is Callbacks callbacks)
            callbacks.Add((Action)method);
        else if (IsCallbacks(TypeOf(member)!))
            TypeOf(member)!.GetMethod("Add")!.Invoke(Get(member, to), [method]);
        else
            Set(member, to, Delegate.Combine((Delegate?)Get(member, to), method));
    }

    public static void Set(MemberInfo member, Component to, object? value)
    {
        if (member is FieldInfo field)
            field.SetValue(to, value);
        else
            ((PropertyInfo)member).SetValue(to, value);
    }

    public static object? Get(MemberInfo member, Component of) =>
        member is FieldInfo field ? field.GetValue(of) : ((PropertyInfo)member).GetValue(of);

    private static bool IsCallbacks(Type type) => !type.IsSubclassOf(typeof(Delegate)) && DelegateOf(type) is not null;
}
