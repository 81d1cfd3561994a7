namespace Quillfen;

/// <summary>A text that rises from where something was gained, and fades. It goes back to the pool by itself.</summary>
public sealed class UIFlyUp : Component, IObjectPoolable
{
    public Text textLabel = null!;
    public Image icon = null!;
    public SceneObject containerTransform = null!;
    public Group alphaCanvasGroup = null!;

    /// <summary>Seconds of the flight.</summary>
    public float animationTime = 1;

    /// <summary>How far it goes.</summary>
    public Vector2 delta;

    Vector2 m_startPositionLabel;

    /// <summary>Lets a text rise over any object, after a delay of game time; the sprite stands beside it.</summary>
    public static UIFlyUp? CreateAndAttachBonus(string textToDisplay, SceneObject parent, SKColor color, float delay, Vector2 initialOffset, string sprite = "")
    {
        var flyUp = ObjectPoolManager.instance.Get("TextFlyUp", parent)?.GetComponent<UIFlyUp>();
        if (flyUp == null)
        {
            Log.Error("Missing TextFlyUp");
            return null;
        }
        flyUp.Animate(textToDisplay, color, delay, initialOffset, sprite);
        return flyUp;
    }

    /// <summary>From the beginning, also when it flies already.</summary>
    public void Animate(string textToDisplay, SKColor color, float delayTime, Vector2 initialOffset, string sprite)
    {
        Tween.CancelAll(this);
        textLabel.Value = textToDisplay;
        textLabel.Color = color;
        icon.Sprite = sprite;
        icon.Object.SetActive(sprite != "");
        var start = m_startPositionLabel + initialOffset;
        Show(start, 0);
        Tween.Value(this, 0, 1, animationTime, t => Show(start, t)).GameClock().Delay(delayTime)
            .OnDone(() => ObjectPoolManager.instance.Release(Object));
    }

    /// <summary>An earlier flight ends here, if the screen that it was on has been hidden.</summary>
    public void PoolAwake() => Tween.CancelAll(this);

    public void PoolStart()
    {
    }

    protected override void OnCreate() => m_startPositionLabel = containerTransform.Position;

    void Show(Vector2 start, float share)
    {
        containerTransform.Position = start + delta * share;
        if (!QualitySettingsHelper.IsLowEndDevice())
            alphaCanvasGroup.Alpha = 1 - share;
    }
}
