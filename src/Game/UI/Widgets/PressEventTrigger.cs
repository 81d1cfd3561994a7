namespace Quillfen;

/// <summary>Tells when it is pressed and when it is let go, also by a finger that slides off.</summary>
public sealed class PressEventTrigger : Component, IPointerPress, IPointerHover
{
    bool m_held;

    public Callbacks onButtonPress { get; } = new();
    public Callbacks onButtonRelease { get; } = new();

    public void OnPointerDown(Pointer pointer)
    {
        m_held = true;
        onButtonPress.Raise();
    }

    public void OnPointerUp(Pointer pointer) => LetGo();

    public void OnPointerEnter(Pointer pointer)
    {
    }

    public void OnPointerExit(Pointer pointer) => LetGo();

    protected override void OnDisable() => LetGo();

    void LetGo()
    {
        if (!m_held)
            return;
        m_held = false;
        onButtonRelease.Raise();
    }
}
