namespace Bandwagon.Engine;

public enum InputKind
{
    PointerDown,
    PointerMove,
    PointerUp,

    /// <summary>The pointer left the window.</summary>
    PointerLeave,
    Wheel,
    KeyDown,
    KeyUp,

    /// <summary>Something was written, which may have taken several keys.</summary>
    Text,
}

/// <summary>Keys that the game may ask for; others don't reach it.</summary>
public enum Key
{
    None,
    Escape,
    Menu,
    Enter,
    Space,
    Tab,
    Left,
    Right,
    Up,
    Down,
    PageUp,
    PageDown,
    Home,
    End,
    Backspace,
    Delete,

    /// <summary>Either of the two.</summary>
    Shift,
    F,
    F11,
    F12,
    M,
    V,
}

/// <summary>One thing that a person did: the window, the tests and the driver all speak this to <see cref="InputSystem.Post"/>.</summary>
/// <param name="Point">Place on the stage, in stage units.</param>
/// <param name="Scroll">Wheel steps: y up is positive.</param>
/// <param name="Text">What was written.</param>
public readonly record struct InputEvent(InputKind Kind, Vector2 Point = default, Key Key = Key.None, Vector2 Scroll = default, string Text = "");
