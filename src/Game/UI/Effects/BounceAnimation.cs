namespace Quillfen;

/// <summary>Grows and shrinks its object: look here.</summary>
public sealed class BounceAnimation : Component
{
    public float startScale = 1;
    public float endScale = 1.2f;

    /// <summary>Seconds from one size to the other.</summary>
    public float time = 0.5f;

    /// <summary>Ways there and back are two; below 0 it never ends.</summary>
    public int intervals = -1;

    Tween? m_bounceTween;

    /// <summary>Goes on as it is if it bounces already.</summary>
    public void StartBounceAnimation()
    {
        if (m_bounceTween is { IsRunning: true })
            return;
        m_bounceTween = Tween.Value(this, startScale, endScale, time, Show, Ease.OutBack).PingPong(intervals < 0 ? 0 : Math.Max(intervals, 1));
    }

    public void StopBounceAnimation() => m_bounceTween?.Cancel();

    protected override void OnStart() => StartBounceAnimation();

    void Show(float scale)
    {
        if (IsActive)
            Object.Scale = new(scale);
    }
}
