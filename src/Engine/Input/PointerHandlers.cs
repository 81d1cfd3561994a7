namespace Bandwagon.Engine;

// What a component implements to hear from the pointer. An event goes to the topmost object under the pointer that has such a component,
// or to its nearest ancestor that has one. An object with one of these takes the pointer in its whole box, with or without a picture.

/// <summary>Pressed, and let go: also when it was dragged away or when a scroll view took the drag over.</summary>
public interface IPointerPress
{
    void OnPointerDown(Pointer pointer);

    void OnPointerUp(Pointer pointer);
}

/// <summary>Pressed and released in the same place, without a drag between.</summary>
public interface IPointerClick
{
    void OnPointerClick(Pointer pointer);
}

/// <summary>The pointer came over it or one of its descendants, or left. While something is pressed only that hears it.</summary>
public interface IPointerHover
{
    void OnPointerEnter(Pointer pointer);

    void OnPointerExit(Pointer pointer);
}

/// <summary>Held for half a second without moving; the release is then no click.</summary>
public interface IPointerHold
{
    void OnHoldBegin(Pointer pointer);

    void OnHoldEnd(Pointer pointer);
}

/// <summary>The keys have marked it or one of its descendants, or left it: what the mouse learns by resting there, it can tell now.</summary>
public interface IKeyMark
{
    void OnMark(bool isMarked);
}

/// <summary>Dragged. The innermost component that accepts the drag has it until the release.</summary>
public interface IPointerDrag
{
    /// <summary>Something on it was pressed. True if that only caught it in its flight: such a press clicks nothing.</summary>
    bool OnCatch(Pointer pointer) => false;

    /// <summary>The pointer has moved far enough to tell its direction. False leaves the drag to others; it is asked again while nobody wants it.</summary>
    bool OnDragBegin(Pointer pointer);

    void OnDrag(Pointer pointer);

    void OnDragEnd(Pointer pointer);
}

/// <summary>The wheel turned over it, up and right positive. False hands it on to the next ancestor.</summary>
public interface IWheel
{
    bool OnWheel(Vector2 steps);
}

/// <summary>A key was pressed, or repeats while held: for the selected object and its ancestors, then for what lies under the pointer. False hands it on.</summary>
public interface IKeyInput
{
    bool OnKey(Key key);
}
