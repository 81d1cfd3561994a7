using System.Reflection;

namespace Bandwagon.Engine;

/// <summary>Methods that templates bind to events by name.</summary>
internal static class TemplateMethods
{
    /// <summary>The public method of this name that fits the event; null if there is none.</summary>
    public static MethodInfo? Find(Type type, string name, Type signature)
    {
        var parameters = signature.GetMethod("Invoke")!.GetParameters();
        return type.GetMethod(name, BindingFlags.Instance | BindingFlags.Public, Array.ConvertAll(parameters, p => p.ParameterType));
    }

    public static bool IsKnown(string name, Type signature) => ComponentTypes.All.Any(t => Find(t, name, signature) is not null);

    /// <summary>Binds the method of the nearest object above, for templates that are built into others by code.</summary>
    public static void BindAbove(Component component, MemberInfo member, Type signature, string name, string place)
    {
        for (var o = component.Object.Parent; o is not null; o = o.Parent)
        {
            foreach (var owner in o.Components)
            {
                if (Find(owner.GetType(), name, signature) is not { } method)
                    continue;
                TemplateMembers.AddMethod(member, component, method.CreateDelegate(signature, owner));
                return;
            }
        }
        Log.Error($"{place}: nothing above {component.Object.Name} has a public method {name}");
    }
}
