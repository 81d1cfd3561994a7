namespace Bandwagon.Engine;

/// <summary>A picture by name, stretched to the object's box.</summary>
public class Image : Graphic, IMeasured
{
    private string _sprite = "";
    private float _pressed;

    /// <summary>Name of the sprite; "" draws nothing.</summary>
    public string Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value)
                return;
            _sprite = value;
            Object.ContentChanged();
            Redraw();
        }
    }

    /// <summary>How far a button's face has sunk onto its lip, 0 to 1.</summary>
    public float Pressed
    {
        get => _pressed;
        set
        {
            _pressed = value;
            Redraw();
        }
    }

    public Vector2 Measure(Vector2 room) => Vector2.Zero;

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { Color = Color, IsAntialias = true };
        canvas.DrawRoundRect(SKRect.Create(size.X, size.Y), 8, 8, paint);
    }
}
