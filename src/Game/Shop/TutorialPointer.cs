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
}
