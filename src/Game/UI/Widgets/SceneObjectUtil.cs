namespace Quillfen;

public static class SceneObjectUtil
{
    public static T GetOrCreateComponent<T>(this SceneObject go) where T : Component, new() => go.GetComponent<T>() ?? go.AddComponent<T>();
}
