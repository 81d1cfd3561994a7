namespace Quillfen;

/// <summary>The foam hand that shows players where to tap. It sits on the control itself, its fingertip on the point that is meant, and takes no taps.</summary>
static class TutorialPointer
{
    /// <summary>From above, for what lies low.</summary>
    public const string TOP_LEFT = "TutorialPointerTopLeft";

    /// <summary>From below.</summary>
    public const string BOTTOM_RIGHT = "TutorialPointerBottomRight";

    /// <summary>
    /// Puts a hand on a button, its fingertip so far from the middle. Unless the template is given, it comes from where there is more room. Null, with the reason
    /// logged, if there is no such hand.
    /// </summary>
    public static SceneObject? PointAt(SceneObject button, Vector2 offset = default, float rotation = 0, string? template = null)
    {
        button.LayoutNow();
        template ??= button.StageRect.MidY < World.Current.StageSize.Y * 0.7f ? BOTTOM_RIGHT : TOP_LEFT;
        var pointer = TemplateManager.instance.GetTemplateObject(template)?.Build(button);
        if (pointer is null)
            return null;
        (pointer.Position, pointer.Rotation) = (offset, rotation);
        return pointer;
    }

    /// <summary>Keeps a hand where it is wanted from frame to frame, and none where there is nothing to tap.</summary>
    public static void Keep(ref SceneObject? pointer, TutorialAim? aim)
    {
        if (pointer != null && pointer.Parent != aim?.target)
            Remove(ref pointer);
        if (pointer != null || aim == null || aim.target == null)
            return;
        pointer = PointAt(aim.target, aim.offset, aim.rotation, aim.fromAbove ? TOP_LEFT : BOTTOM_RIGHT);
        if (pointer != null)
            pointer.Scale = new(aim.isMirrored ? -aim.scale : aim.scale, aim.scale);
    }

    public static void Remove(ref SceneObject? pointer)
    {
        if (pointer != null)
            pointer.Destroy();
        pointer = null;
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

    static SceneObject? Find(SceneObject button) => button.Children.FirstOrDefault(child => child.Name is TOP_LEFT or BOTTOM_RIGHT);
}
