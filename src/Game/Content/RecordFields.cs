using System.Collections.Concurrent;
using System.Reflection;

namespace Quillfen;

/// <summary>The public fields of a record type, which are the members of its JSON.</summary>
sealed class RecordFields
{
    static readonly ConcurrentDictionary<Type, RecordFields> s_known = new();

    /// <summary>In the order in which they are written.</summary>
    public readonly FieldInfo[] all;

    readonly Dictionary<string, FieldInfo> m_byName;
    readonly Dictionary<string, FieldInfo> m_byLooseName = new(StringComparer.OrdinalIgnoreCase);

    RecordFields(Type type)
    {
        all = type.GetFields(BindingFlags.Public | BindingFlags.Instance);
        if (all.Length == 0)
            throw new NotSupportedException($"{type.Name} has no public fields and so no JSON. Ad-hoc values go into a dictionary.");
        m_byName = all.ToDictionary(field => field.Name);
        foreach (var field in all)
            m_byLooseName.TryAdd(field.Name, field);
    }

    public static RecordFields Of(Type type) => s_known.GetOrAdd(type, static type => new RecordFields(type));

    /// <summary>The field of exactly that name, else one that differs only in letter case, else null.</summary>
    public FieldInfo? Find(string name) => m_byName.GetValueOrDefault(name) ?? m_byLooseName.GetValueOrDefault(name);
}
