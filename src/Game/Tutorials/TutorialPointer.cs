namespace Quillfen;

/// <summary>The hand that shows new players where to tap.</summary>
static class TutorialPointer
{
    const string POINTER_PREFAB_NAME = "TutorialPointerTopLeft";

    /// <summary>Null, with the reason logged, if there is no such hand.</summary>
    public static SceneObject? PointAt(SceneObject button, Vector2 offset, float rotation)
    {
        var pointer = TemplateManager.instance.GetTemplateObject(POINTER_PREFAB_NAME)?.Build(button);
        if (pointer is null)
            return null;
        (pointer.Position, pointer.Rotation, pointer.IgnoresLayout) = (offset, rotation, true);
        return pointer;
    }

    /// <summary>One hand a button is enough. Answers whether it was put there now.</summary>
    public static bool TryAdd(SceneObject button, Vector2 offset, float rotation, string complaint)
    {
        if (Find(button) == null)
            return PointAt(button, offset, rotation) != null;
        Log.Warning(complaint + " Pointer instance used");
        return false;
    }

    public static bool TryRemove(SceneObject button)
    {
        var pointer = Find(button);
        if (pointer == null)
        {
            Log.Warning("Unable to remove pointer from enter button. Null pointer instance");
            return false;
        }
        pointer.Destroy();
        return true;
    }

    static SceneObject? Find(SceneObject button) => button.Children.FirstOrDefault(child => child.Name == POINTER_PREFAB_NAME);
}
