namespace Bandwagon.Engine;

/// <summary>A number as a row of marks, those that count in one colour and the rest in another: stars, or the steps of something that grows.</summary>
public sealed class Pips : Graphic, IMeasured
{
    private string _sprite = "white-star";
    private Vector2 _size = new(24, 24);
    private float _gap = 4;
    private int _max = 5;
    private int _value;
    private SKColor _restColor = SKColors.White.WithAlpha(60);

    public int Max { get => _max; set => Reset(ref _max, Math.Max(value, 0)); }

    /// <summary>How many of them count.</summary>
    public int Value { get => _value; set => Set(ref _value, value); }

    /// <summary>A mark: a white glyph or a plain shape, so that it takes the colours.</summary>
    public string Sprite { get => _sprite; set => Reset(ref _sprite, value); }

    /// <summary>Size of a mark; where that is too wide for all of them, they get narrower.</summary>
    public Vector2 MarkSize { get => _size; set => Reset(ref _size, value); }

    public float Gap { get => _gap; set => Reset(ref _gap, value); }

    /// <summary>Colour of those that don't count yet.</summary>
    public SKColor RestColor { get => _restColor; set => Set(ref _restColor, value); }

    public Vector2 Measure(Vector2 room) => new((_max * (_size.X + _gap)) - _gap, _size.Y);

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var width = MathF.Min(_size.X, ((size.X + _gap) / Math.Max(_max, 1)) - _gap);
        var mark = Sprites.Get(_sprite);
        for (var i = 0; i < _max && width > 0; i++)
            mark.Draw(canvas, SKRect.Create(i * (width + _gap), (size.Y - _size.Y) / 2, width, _size.Y), 0, i < _value ? Color : _restColor);
    }

    private void Reset<T>(ref T field, T value)
    {
        if (Set(ref field, value))
            Object.ContentChanged();
    }
}
