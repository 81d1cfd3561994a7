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
    bool m_shines;
    bool m_glows;
    Action? m_leave;

    /// <summary>What the light falls on; null for no light.</summary>
    public SceneObject? target { get; private set; }

    public void Shine(SceneObject? thing, TutorialAim? aim)
    {
        (target, m_glows, m_leave, m_seen) = (thing, aim?.glows == true, aim?.leave, default);
        leaveButton.SetActive(m_leave != null);
    }

    public void OnLeaveClick() => m_leave?.Invoke();

    protected override void OnCreate() => instance = this;

    protected override void LateUpdate()
    {
        var shines = target != null && target.IsActive && !DialogManager.instance.HasActiveDialog();
        if (shines)
            Follow(target!);
        if (shines == m_shines)
            return;
        m_shines = shines;
        darkness.SetActive(true);
        darkness.FadeTo(shines ? 1 : 0, FADE_TIME).OnDone(() => darkness.SetActive(m_shines));
    }

    void Follow(SceneObject lit)
    {
        thing.Of = lit;
        var seen = SKRect.Inflate(lit.StageRect, GLOW, GLOW);
        for (var around = lit.Parent; around != null; around = around.Parent)
        {
            if (around.GetComponent<Clip>() is { IsActive: true } && !seen.IsEmpty)
                seen = SKRect.Intersect(seen, around.StageRect);
        }
        if (seen == m_seen)
            return;
        m_seen = seen;
        glow.SetActive(m_glows && !seen.IsEmpty);
        glow.Size = new(seen.Width, seen.Height);
        glow.MoveTo(seen);
    }
}
