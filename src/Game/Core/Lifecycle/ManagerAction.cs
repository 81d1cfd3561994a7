using System.Collections.Concurrent;
using System.Reflection;

namespace Quillfen;

/// <summary>The steps of a manager's life. Those that begin with Pre clear state and load configs, the others rebuild it from the user's data.</summary>
public enum ManagerMethodName
{
    None = 0,
    PreInitialize = 1,
    Initialize = 2,
    PreReset = 3,
    Reset = 4,
    PreSwitchMode = 5,
    SwitchMode = 6,
}

/// <summary>One entry of a lifecycle list: a step of a manager, named by its class.</summary>
public sealed record ManagerAction(string managerName, ManagerMethodName methodName, bool trackStat = false)
{
    static readonly ConcurrentDictionary<string, Type?> s_types = [];

    /// <summary>Null for a manager that the game doesn't have.</summary>
    public Type? managerType => FindType(managerName);

    /// <summary>"Initialize_SessionManager": names the loading text of this step.</summary>
    public string text => methodName + "_" + managerName;

    public static Type? FindType(string className) => s_types.GetOrAdd(className, name => typeof(ManagerAction).Assembly.GetType("Quillfen." + name));

    /// <summary>The public static "instance" of a manager class, its own or inherited.</summary>
    public static PropertyInfo? FindInstance(Type type) =>
        type.GetProperty("instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy);
}
