using System.Collections.Concurrent;
using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>What of a class stands in its JSON: its public fields, or the properties that can be set where it has none.</summary>
public sealed class JsonMembers
{
    private static readonly ConcurrentDictionary<Type, JsonMembers> s_known = new();

    private readonly Dictionary<string, Member> _byName;
    private readonly Dictionary<string, Member> _byLooseName = new(StringComparer.OrdinalIgnoreCase);

    private JsonMembers(Type type)
    {
        All = [.. type.GetFields(BindingFlags.Public | BindingFlags.Instance).Select(f => new Member(f.Name, f.FieldType, f.GetValue, f.SetValue, f))];
        if (All.Count == 0)
            All = [.. type.GetProperties().Where(p => p.CanWrite).Select(p => new Member(p.Name, p.PropertyType, p.GetValue, p.SetValue, p))];
        if (All.Count == 0)
            throw new NotSupportedException($"{type.Name} has nothing that JSON could hold. Ad-hoc values go into a dictionary.");
        _byName = All.ToDictionary(member => member.Name);
        foreach (var member in All)
            _byLooseName.TryAdd(member.Name, member);
    }

    public sealed record Member(string Name, Type Type, Func<object, object?> Get, Action<object, object?> Set, MemberInfo Source)
    {
        /// <summary>Its type allows null. Takes a while to find out.</summary>
        public bool IsOptional => NullabilityState.NotNull
            != (Source is FieldInfo f ? new NullabilityInfoContext().Create(f) : new NullabilityInfoContext().Create((PropertyInfo)Source)).WriteState;
    }

    /// <summary>In the order in which they are written.</summary>
    public IReadOnlyList<Member> All { get; }

    public static JsonMembers Of(Type type) => s_known.GetOrAdd(type, static type => new JsonMembers(type));

    /// <summary>The one of exactly that name, else one that differs only in letter case, else null.</summary>
    public Member? Find(string name) => _byName.GetValueOrDefault(name) ?? _byLooseName.GetValueOrDefault(name);
}
