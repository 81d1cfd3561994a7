/*
 * Averages the frame time over windows of at least a quarter of a second and shows it in a label
 * under the UI's object. Update adds up time and frames, and Show makes the label when it is first
 * needed and refreshes it once per window.
 */
using System.Globalization;

namespace Quillfen;

/// <summary>Writes into the corner of the stage how long the last frames took.</summary>
public sealed class FPSCounter : Component
{
    const float UPDATE_INTERVAL = 0.25f;
    const float SLOW = 30;

    static readonly SKColor s_slowColor = new(128, 0, 0);
    static readonly SKColor s_quickColor = new(0, 0, 128);

    float m_deltaTime;
    float m_frameCount;
    float m_lastUpdate;
    float m_lastDeltaTime;
    float m_lastFrameCount;
    Text? m_label;

    /// <summary>
    /// Without this start value the first window would also count the time before the counter
    /// existed.
    /// </summary>
    protected override void OnCreate() => m_lastUpdate = (float)GameTime.RealNow;

    protected override void Update()
    {
        var now = (float)GameTime.RealNow;
        m_deltaTime += now - m_lastUpdate;
        m_frameCount++;
        m_lastUpdate = now;
        // The current frame is already counted here, so the division below never meets zero
        // frames.
        if (m_deltaTime < UPDATE_INTERVAL)
            return;
        (m_lastDeltaTime, m_lastFrameCount) = (m_deltaTime, m_frameCount);
        m_deltaTime = m_frameCount = 0;
        if (UIManager.instance != null)
            Show(m_lastDeltaTime / m_lastFrameCount);
    }

    /// <summary>
    /// The label hangs under the UI, not under this component, and would otherwise outlive it.
    /// </summary>
    protected override void OnDestroy()
    {
        if (m_label != null)
            m_label.Object.Destroy();
    }

    void Show(float secondsPerFrame)
    {
        // It lies over all screens, and goes with them.
        if (m_label == null)
            m_label = CreateLabel(UIManager.instance.Object);
        var framesPerSecond = 1 / secondsPerFrame;
        // 15 frames in 0.25 s give "16.7 ms (60 fps)".
        m_label.Value = string.Format(CultureInfo.InvariantCulture, "{0:0.0} ms ({1:0.} fps)", secondsPerFrame * 1000, framesPerSecond);
        m_label.Color = framesPerSecond < SLOW ? s_slowColor : s_quickColor;
        // Two percent of the stage's height in whole numbers: 1080 gives 21.
        m_label.FontSize = (int)World.Current.StageSize.Y * 2 / 100;
    }

    static Text CreateLabel(SceneObject parent)
    {
        var label = new SceneObject("fps", parent).AddComponent<Text>();
        (label.Style, label.Literal, label.TakesPointer) = ("frames", true, false);
        (label.Align, label.VerticalAlign) = (TextAlign.Left, VerticalAlign.Top);
        return label;
    }
}
