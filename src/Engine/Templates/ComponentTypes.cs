using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>The component classes of the engine and of all that stands on it, by short name.</summary>
public static class ComponentTypes
{
    private static readonly Assembly s_engine = typeof(Component).Assembly;
    private static readonly HashSet<Assembly> s_read = [];
    private static readonly Dictionary<string, Type> s_types = [];

    /// <summary>
    /// A class of the game in whose namespace nearly all others stand. Looking there first saves reading every class that there is, for which the first
    /// picture would have to wait.
    /// </summary>
    public static Type? Neighbour { get; set; }

    internal static IEnumerable<Type> All
    {
        get
        {
            ReadNewAssemblies();
            return s_types.Values;
        }
    }

    /// <summary>Null if there is none. A game's own class comes before one of the engine with the same name.</summary>
    public static Type? Find(string name) =>
        s_types.TryGetValue(name, out var known) ? known : FindUsual(name) ?? (ReadNewAssemblies() ? s_types.GetValueOrDefault(name) : null);

    private static Type? FindUsual(string name)
    {
        foreach (var neighbour in Neighbour is null ? [] : new[] { Neighbour, typeof(Component) })
        {
            if (neighbour.Assembly.GetType($"{neighbour.Namespace}.{name}") is { IsAbstract: false } type && type.IsSubclassOf(typeof(Component)))
                return s_types[name] = type;
        }
        return null;
    }

    private static bool ReadNewAssemblies()
    {
        var before = s_read.Count;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (s_read.Contains(assembly) || !StandsOnEngine(assembly))
                continue;
            s_read.Add(assembly);
            foreach (var type in assembly.GetTypes())
            {
                if (!type.IsAbstract && type.IsSubclassOf(typeof(Component)) && (assembly != s_engine || !s_types.ContainsKey(type.Name)))
                    s_types[type.Name] = type;
            }
        }
        return s_read.Count > before;
    }

    private static bool StandsOnEngine(Assembly assembly) => assembly == s_engine
        || (!assembly.IsDynamic && Array.Exists(assembly.GetReferencedAssemblies(), a => a.Name == s_engine.GetName().Name));
}
