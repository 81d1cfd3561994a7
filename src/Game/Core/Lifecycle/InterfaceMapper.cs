namespace Quillfen;

/// <summary>Binds interfaces to classes and hands out one shared instance of each class.</summary>
public sealed class InterfaceMapper
{
    readonly Dictionary<Type, Type> m_interfaceMap = [];
    readonly Dictionary<Type, object> m_singletons = [];

    public static InterfaceMapper instance { get; } = new();

    /// <summary><c>Bind&lt;IThing&gt;().ToSingleton&lt;Thing&gt;()</c></summary>
    public InterfaceMapRequest Bind<TInterface>() => new(typeof(TInterface), m_interfaceMap);

    public TInterface GetInstance<TInterface>() where TInterface : class
    {
        if (!m_interfaceMap.TryGetValue(typeof(TInterface), out var implementation))
            throw new InvalidOperationException("No interface mapping for type " + typeof(TInterface).FullName);
        if (!m_singletons.TryGetValue(implementation, out var singleton))
            m_singletons[implementation] = singleton = Activator.CreateInstance(implementation)!;
        return (TInterface)singleton;
    }
}

/// <summary>A binding on its way: complete once <see cref="ToSingleton"/> has named the class.</summary>
public sealed class InterfaceMapRequest(Type bindTarget, Dictionary<Type, Type> interfaceMap)
{
    public Type bindTarget { get; } = bindTarget;

    public Type? toSingleton { get; private set; }

    /// <summary>The mapper's own bindings.</summary>
    public Dictionary<Type, Type> interfaceMap { get; } = interfaceMap;

    public InterfaceMapRequest ToSingleton<TImplementation>() where TImplementation : class, new()
    {
        toSingleton = typeof(TImplementation);
        interfaceMap[bindTarget] = toSingleton;
        return this;
    }
}
