/*
 * Shows one toast at a time as a small state machine: Ready, TweeningIn, Displaying, TweeningOut
 * and back to Ready. ShowToaster fills the banner and starts the turn, the end of each turn sets
 * the next state, and Update counts the time in between. InstantHide is the common way back to
 * rest, from any state.
 */
namespace Quillfen;

public enum ToasterState
{
    Ready = 0,
    TweeningIn = 1,
    Displaying = 2,
    TweeningOut = 3,
}

/// <summary>The banner of a toast. It hangs on a hinge far out at the right and turns into view.</summary>
public sealed class ToasterWindow : Component
{
    const float WINDOW_TWEEN_DURATION = 0.5f;
    const float WINDOW_ROTATION_RESET = 90;
    const float WINDOW_ROTATION_SHOW = 0;
    /// <summary>
    /// Goes on in the same direction as the way in, from 90 through 0.
    /// </summary>
    const float WINDOW_ROTATION_HIDE = -179;
    const float DISPLAY_TOASTER_WAIT = 3;

    public Text titleLabel = null!;
    public Text descriptionLabel = null!;
    public Image badge = null!;

    /// <summary>By type of toast.</summary>
    public string[] badges = [];
    public string[] titleStyles = [];

    ToasterState m_state;
    float m_displayTimer;

    public void ShowToaster(ToasterType type, string title, string description)
    {
        badge.Sprite = badges.ElementAtOrDefault((int)type) ?? "";
        // A type without a style keeps the one already set, while a missing badge becomes an empty
        // name.
        titleLabel.Style = titleStyles.ElementAtOrDefault((int)type) ?? titleLabel.Style;
        titleLabel.Value = title.ToUpperInvariant();
        descriptionLabel.Value = description;
        // A banner that is coming in or on display only changes its words; one on its way out
        // starts again from the hinge.
        if (m_state is ToasterState.Ready or ToasterState.TweeningOut)
            TweenIn();
        // Gives the new words their full three seconds, even if the banner was already up.
        m_displayTimer = 0;
    }

    /// <summary>Out of sight at once.</summary>
    public void InstantHide()
    {
        Object.CancelMotions();
        Object.Rotation = WINDOW_ROTATION_RESET;
        Object.SetActive(false);
        m_state = ToasterState.Ready;
    }

    public void OnClick() => InstantHide();

    protected override void OnCreate() => InstantHide();

    protected override void Update()
    {
        if (m_state != ToasterState.Displaying)
            return;
        m_displayTimer += GameTime.RealDelta;
        if (m_displayTimer > DISPLAY_TOASTER_WAIT)
            TweenOut();
    }

    void TweenIn()
    {
        // Has to come first, because it switches the object off and resets the angle and state
        // that the next lines build on.
        InstantHide();
        Object.SetActive(true);
        m_state = ToasterState.TweeningIn;
        Object.RotateTo(WINDOW_ROTATION_SHOW, WINDOW_TWEEN_DURATION, Ease.OutBounce).OnDone(() => m_state = ToasterState.Displaying);
    }

    void TweenOut()
    {
        m_state = ToasterState.TweeningOut;
        Object.RotateTo(WINDOW_ROTATION_HIDE, WINDOW_TWEEN_DURATION, Ease.OutExpo).OnDone(InstantHide);
    }
}
