namespace Quillfen;

/// <summary>A few words about something on the screen.</summary>
public sealed class ToolTipWindow : Component
{
    /// <summary>What shows of it: as large as the text, which breaks where the window ends.</summary>
    public SceneObject box = null!;
    public Text toolTipText = null!;
    public float tweenInTime = 0.2f;
    public float tweenOutTime = 0.3f;

    public void SetToolTipText(string text) => toolTipText.Value = text;

    /// <summary>Unseen, and without a text.</summary>
    public void Reset()
    {
        Object.CancelMotions();
        Object.GetOrCreateComponent<Group>().Alpha = 0;
        SetToolTipText("");
    }

    public void Show() => Object.FadeTo(1, tweenInTime);

    public void Hide(Action hidden) => Object.FadeTo(0, tweenOutTime).OnDone(hidden);

    protected override void OnCreate() => Reset();
}
