namespace Quillfen;

/// <summary>
/// Puts a red dot on its object while something there wants the player's attention. A new kind of dot says when in <see cref="ShouldShowRedDot"/>,
/// and is written beside the button in a template: <c>trophies .blue TrophiesButtonNotificationDot</c>.
/// </summary>
public abstract class UINotificationDot : BackgroundProcess
{
    const string ANIMATOR_PARAMETER_RED_DOT_ALERT = "RedDotAlert";

    bool m_displayRedDot;

    protected override float GetProcessInterval() => 5;

    protected override void MainThreadUpdate()
    {
        if (UIUtil.SetNotificationDotVisibility(Object, m_displayRedDot) is { } dot)
            dot.GetComponent<Animator>()?.SetBool(ANIMATOR_PARAMETER_RED_DOT_ALERT, ShouldAlertRedDot());
    }

    protected override void BackgroundThreadUpdate()
    {
        m_displayRedDot = ShouldShowRedDot();
        base.BackgroundThreadUpdate();
    }

    /// <summary>Only reads, and takes no longer than a look.</summary>
    protected virtual bool ShouldShowRedDot()
    {
        Log.Error("EMPTY: ShouldShowRedDot");
        return false;
    }

    /// <summary>It can't wait: the dot hops.</summary>
    protected virtual bool ShouldAlertRedDot() => false;
}
