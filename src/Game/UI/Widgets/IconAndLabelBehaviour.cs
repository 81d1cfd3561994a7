namespace Quillfen;

/// <summary>The base of most cells of the game: an icon and a text, each of them optional, and an icon that can pulse.</summary>
public class IconAndLabelBehaviour : Component
{
    public Image? icon;
    public Text? label;

    /// <summary>Whether <see cref="TweenIcon"/> does anything.</summary>
    public bool tweenIcon;
    public Curve iconTweenType = Ease.OutQuad;
    public float iconTweenScale = 1;

    /// <summary>Seconds, there and back.</summary>
    public float iconTweenTime = 1;

    float m_iconOriginalScale = 1;

    /// <summary>"" shows none.</summary>
    public string iconSprite
    {
        get => icon == null ? "" : icon.Sprite;
        set
        {
            if (icon != null)
                icon.Sprite = value;
        }
    }

    public string labelText
    {
        get => label == null ? "" : label.Value;
        set
        {
            if (label != null)
                label.Value = value;
        }
    }

    /// <summary>White leaves the text the colour of its style.</summary>
    public SKColor labelColor
    {
        get => label == null ? SKColors.White : label.Color;
        set
        {
            if (label != null)
                label.Color = value;
        }
    }

    /// <summary>The icon grows and shrinks back once.</summary>
    public void TweenIcon()
    {
        if (!tweenIcon || icon == null)
            return;
        icon.Object.Scale = new(m_iconOriginalScale);
        icon.Object.ScaleTo(iconTweenScale, iconTweenTime / 2, iconTweenType).PingPong(2).OnDone(() => icon.Object.Scale = new(m_iconOriginalScale));
    }

    protected override void OnCreate()
    {
        if (icon != null)
            m_iconOriginalScale = icon.Object.Scale.X;
    }
}
