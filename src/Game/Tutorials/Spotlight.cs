namespace Quillfen;

/// <summary>Dims the main screen but for the one thing that a tutorial means. All can be used as ever; while a dialog is open, that has its own shade.</summary>
public sealed class Spotlight : Component
{
    const float FADE_TIME = 0.25f;

    /// <summary>The glow reaches so far beyond the thing.</summary>
    const float GLOW = 5;

    /// <summary>Equal to null while no main screen stands in the scene.</summary>
    public static Spotlight instance { get; private set; } = null!;

    public SceneObject darkness = null!;
    public SceneObject glow = null!;
    public Highlight thing = null!;

    /// <summary>As large as any other, for whoever has other plans.</summary>
    public SceneObject leaveButton = null!;

    SKRect m_seen;
    bool m_isCovered;
    bool m_shines;
    bool m_glows;
    Action? m_leave;

    /// <summary>What the light falls on; null for no light.</summary>
    public SceneObject? target { get; private set; }

    public void Shine(SceneObject? thing, TutorialAim? aim)
    {
        (target, m_glows, m_leave, m_seen) = (thing, aim?.glows == true, aim?.leave, default);
        World.Current.Input.Pointer.Wanted = thing;
    }

    public void OnLeaveClick() => m_leave?.Invoke();

    protected override void OnCreate() => instance = this;

    protected override void LateUpdate()
    {
        var (wasCovered, isCovered) = (m_isCovered, DialogManager.instance.HasActiveDialog());
        m_isCovered = isCovered;
        leaveButton.SetActive(m_leave != null && !isCovered);
        if (target != null && !isCovered)
            KeepInView(target);
        var seen = target == null || !target.IsActive || isCovered ? SKRect.Empty : FindSeen(target);
        if (!seen.IsEmpty && seen != m_seen)
        {
            m_seen = seen;
            thing.Of = target;
            glow.SetActive(m_glows);
            (glow.Position, glow.Size) = (new(seen.Left, seen.Top), new(seen.Width, seen.Height));
        }
        if (m_shines == !seen.IsEmpty)
            return;
        m_shines = !seen.IsEmpty;
        darkness.SetActive(true);
        // The dialog's shade becomes this one, and what was bright in it stays so.
        var takesOver = m_shines && wasCovered;
        if (takesOver)
            DialogManager.instance.afterglow.SetActive(false);
        darkness.FadeTo(m_shines ? 1 : 0, takesOver ? 0 : FADE_TIME).OnDone(() => darkness.SetActive(m_shines));
    }

    /// <summary>Whoever scrolls it away sees it come back.</summary>
    static void KeepInView(SceneObject thing)
    {
        if (World.Current.Input.Pointer.IsDown)
            return;
        for (var around = thing.Parent; around != null; around = around.Parent)
        {
            if (around.GetComponent<ScrollView>() is { Vertical: true } list && (thing.StageRect.Top < around.StageRect.Top || thing.StageRect.Bottom > around.StageRect.Bottom))
                list.Show(thing);
        }
    }

    /// <summary>The part of it, with its glow, that isn't scrolled out of view. Without any the screen stays bright.</summary>
    static SKRect FindSeen(SceneObject thing)
    {
        var seen = SKRect.Inflate(thing.StageRect, GLOW, GLOW);
        for (var around = thing.Parent; around != null && !seen.IsEmpty; around = around.Parent)
        {
            if (around.GetComponent<Clip>() is { IsActive: true })
                seen = SKRect.Intersect(seen, around.StageRect);
        }
        return seen;
    }
}
