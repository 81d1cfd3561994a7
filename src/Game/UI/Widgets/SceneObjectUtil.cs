using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Quillfen;

public static class SceneObjectUtil
{
    static readonly ConditionalWeakTable<Component, HashSet<string>> s_missing = [];

    /// <summary>
    /// For what a screen expects in its template: <c>if (this.Has(titleText)) titleText.Value = title;</c>
    /// What the template lacks is named in the log, once, and only its step is left out.
    /// </summary>
    public static bool Has<T>(this Component owner, [NotNullWhen(true)] T? element, [CallerArgumentExpression(nameof(element))] string name = "")
        where T : EngineObject
    {
        if (element != null)
            return true;
        if (s_missing.GetOrCreateValue(owner).Add(name))
            Log.Warning($"{owner.GetType().Name} on {owner.Object.Name} has no {name}.");
        return false;
    }

    public static T GetOrCreateComponent<T>(this SceneObject go) where T : Component, new() => go.GetComponent<T>() ?? go.AddComponent<T>();
}
