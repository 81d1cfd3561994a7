/*
 * Swings the colour of the Text on its object while enabled: OnCreate remembers the text's colour,
 * OnEnable starts the tween, and OnDisable cancels it and puts that colour back. Without a Text it
 * does nothing.
 */
namespace Quillfen;

/// <summary>Lets the colour of its text go to and fro.</summary>
public sealed class BounceTextColor : Component
{
    public SKColor fromColor = SKColors.White;
    /// <summary>
    /// With both left white, no change is seen.
    /// </summary>
    public SKColor toColor = SKColors.White;

    /// <summary>Seconds from one colour to the other.</summary>
    public float time = 0.5f;

    Text? m_text;
    SKColor m_originalColor;
    Tween? m_bounceTween;

    public void StartBounceAnimation()
    {
        if (m_bounceTween != null || m_text == null)
            return;
        m_text.Color = fromColor;
        m_bounceTween = m_text.ColorTo(toColor, time).PingPong();
    }

    public void StopBounceAnimation()
    {
        if (m_bounceTween == null || m_text == null)
            return;
        m_bounceTween.Cancel();
        // Null means "not bouncing": left set, it would make the next start return at once.
        m_bounceTween = null;
        m_text.Color = m_originalColor;
    }

    protected override void OnCreate()
    {
        m_text = GetComponent<Text>();
        if (m_text != null)
            m_originalColor = m_text.Color;
    }

    protected override void OnEnable() => StartBounceAnimation();

    protected override void OnDisable() => StopBounceAnimation();
}
