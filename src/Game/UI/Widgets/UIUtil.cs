namespace Quillfen;

/// <summary>The kinds of notification dots. Each has a template: RedDot, YellowDot and GreenDot.</summary>
public enum DotColor
{
    Red,
    Yellow,
    Green,
}

/// <summary>Small things that any screen puts on its buttons.</summary>
public static class UIUtil
{
    const float DOT_STEP = 60;

    public static string GetDotTemplateName(DotColor color) => color + "Dot";

    /// <summary>The dot of this colour on an object itself, not on what lies in it.</summary>
    public static SceneObject? FindDot(SceneObject parent, DotColor color)
    {
        var name = GetDotTemplateName(color);
        foreach (var child in parent.Children)
        {
            if (child.Name == name)
                return child;
        }
        return null;
    }

    public static bool HasVisibleNotificationDot(SceneObject parent, DotColor color = DotColor.Red) => FindDot(parent, color) is { IsActive: true };

    /// <summary>Puts a dot on an object or takes it away. Several stand side by side. Returns the dot, if there is one now.</summary>
    public static SceneObject? SetNotificationDotVisibility(SceneObject parent, bool visible, DotColor color = DotColor.Red)
    {
        var dot = FindDot(parent, color);
        if (visible == (dot is not null))
            return dot;
        if (visible)
            dot = Template.Build(GetDotTemplateName(color), parent);
        else
            dot!.Destroy();
        RefreshDotPositions(parent);
        return visible ? dot : null;
    }

    /// <summary>The row begins at the dots' own place and grows to the left: red, yellow, green, without gaps.</summary>
    public static void RefreshDotPositions(SceneObject parent)
    {
        var x = 0f;
        foreach (var color in Enum.GetValues<DotColor>())
        {
            if (FindDot(parent, color) is not { ActiveSelf: true } dot)
                continue;
            dot.Position = dot.Position with { X = x };
            x -= DOT_STEP;
        }
    }

    /// <summary>Puts a label on an object that counts down and goes at the end.</summary>
    public static bool TrySetTimerLabel(SceneObject? parent, int secondsActive, Action? onDestroyCallback, Vector2 offset)
    {
        if (parent == null)
        {
            Log.Warning("Unable to set UI time label. Null parent parameter");
            return false;
        }
        Template.Get("UiTimer").Build<UiTimer>(parent).Initialize(secondsActive, onDestroyCallback, offset);
        return true;
    }
}
