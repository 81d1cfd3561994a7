namespace Bandwagon.Engine;

/// <summary>A text in one of the theme's styles.</summary>
public class Text : Graphic, IMeasured
{
    private string _value = "";
    private string _style = "";

    public string Value
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            _value = value;
            Object.ContentChanged();
            Redraw();
        }
    }

    /// <summary>Name of a text style of the theme.</summary>
    public string Style
    {
        get => _style;
        set
        {
            _style = value;
            Object.ContentChanged();
            Redraw();
        }
    }

    public Vector2 Measure(Vector2 room) => Vector2.Zero;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
    }
}
