namespace Quillfen;

/// <summary>Ways through the scene that its objects don't offer themselves.</summary>
public static class SceneObjectUtil
{
    public static T GetOrCreateComponent<T>(this SceneObject go) where T : Component, new() => go.GetComponent<T>() ?? go.AddComponent<T>();

    /// <summary>The first one above the object; its own doesn't count.</summary>
    public static T? GetComponentInAncestors<T>(this SceneObject go) where T : class => go.Parent == null ? null : go.Parent.GetComponentInParent<T>();

    /// <summary>One from each object that has it, in their order.</summary>
    public static List<T> GetComponents<T>(IEnumerable<SceneObject> goList) where T : class => [.. goList.Select(go => go.GetComponent<T>()).OfType<T>()];

    /// <summary>Calls the handler for each child, and with recursive for all below it before the next child.</summary>
    public static void IterateChildren(this SceneObject go, Action<SceneObject> childHandler, bool recursive = false)
    {
        foreach (var child in go.Children.ToArray())
        {
            childHandler(child);
            if (recursive)
                child.IterateChildren(childHandler, recursive);
        }
    }
}
