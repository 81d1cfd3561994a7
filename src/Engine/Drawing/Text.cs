namespace Bandwagon.Engine;

/// <summary>
/// A text in one of the theme's styles. In it, &lt;b&gt;, &lt;size=25&gt; and &lt;color=#RRGGBBAA&gt; change the look up to their closing tag.
/// </summary>
public class Text : Graphic, IMeasured
{
    private const int MostExtents = 8;

    private static Func<string, string> s_translate = key => key;

    private string _value = "";
    private string _style = "";
    private float _fontSize;
    private TextAlign _align = TextAlign.Centre;
    private VerticalAlign _verticalAlign = VerticalAlign.Middle;
    private bool _wrap;
    private int _maxLines;
    private float _shrink;
    private bool _literal;
    private Vector2 _padding;
    private List<TextSpan>? _spans;
    private TextLayout? _layout;
    private TextSetting _setting;
    private TextLayout? _fitted;
    private Vector2 _fittedTo;
    private int _themeVersion;

    /// <summary>What it took in the rooms that it was asked about last: layouts ask again and again, and to set a text takes long.</summary>
    private readonly List<Extent> _extents = [];

    /// <summary>Gives the text of a key; the game puts its languages behind it.</summary>
    public static Func<string, string> Translate
    {
        get => s_translate;
        set
        {
            s_translate = value;
            Theme.Refresh();
        }
    }

    /// <summary>Letters that mean a large unit right behind a figure, such as the M of 1.2M: they are set smaller, a little apart.</summary>
    public static HashSet<string> Units { get; } = [];

    /// <summary>What it says. "$Accept" stands for the text of the key "Accept"; "$5" is just money.</summary>
    public string Value
    {
        get => _value;
        set => Reset(ref _value, value ?? "");
    }

    /// <summary>The words that one reads, without tags and keys.</summary>
    public string Words => string.Concat(Read().Select(span => span.Text));

    /// <summary>Name of a text style of the theme. The text's own colour, unless it is white, takes the place of the style's.</summary>
    [Names(NameKind.TextStyle)]
    public string Style
    {
        get => _style;
        set => Reset(ref _style, value);
    }

    /// <summary>Instead of the size of the style; 0 leaves that.</summary>
    public float FontSize
    {
        get => _fontSize;
        set => Reset(ref _fontSize, value);
    }

    public TextAlign Align
    {
        get => _align;
        set => Reset(ref _align, value);
    }

    public VerticalAlign VerticalAlign
    {
        get => _verticalAlign;
        set => Reset(ref _verticalAlign, value);
    }

    /// <summary>Breaks lines at the width of its box.</summary>
    public bool Wrap
    {
        get => _wrap;
        set => Reset(ref _wrap, value);
    }

    /// <summary>What goes beyond them is replaced by dots; 0 allows any number.</summary>
    public int MaxLines
    {
        get => _maxLines;
        set => Reset(ref _maxLines, value);
    }

    /// <summary>The least size to which it shrinks to fit its box; 0 keeps its size.</summary>
    public float Shrink
    {
        get => _shrink;
        set => Reset(ref _shrink, value);
    }

    /// <summary>Shows the value letter by letter, without tags and keys: for what other people wrote.</summary>
    public bool Literal
    {
        get => _literal;
        set => Reset(ref _literal, value);
    }

    /// <summary>Free room at its sides, and above and below: for a text that stands on a picture of its own object, such as a pill.</summary>
    public Vector2 Padding
    {
        get => _padding;
        set => Reset(ref _padding, value);
    }

    /// <summary>Where its letters stand in its own coordinates, from the top of the capitals to the last line.</summary>
    public SKRect LettersBox
    {
        get
        {
            var (layout, origin) = FitNow();
            var left = origin.X - (layout.Width * Share(_align));
            return new SKRect(left, origin.Y + layout.Top, left + layout.Width, origin.Y + layout.Bottom);
        }
    }

    /// <summary>Its box is so small that something was left out, or a word torn apart.</summary>
    public bool IsMaimed => FitNow().Layout is { IsCut: true } or { TearsWord: true };

    /// <summary>The size in which it stands in its box, after it has shrunk.</summary>
    public float ShownSize
    {
        get
        {
            _ = FitNow();
            return _setting.Size;
        }
    }

    private protected TextStyle Look => Theme.TextStyle(_style);

    /// <summary>Each letter is to be drawn by itself.</summary>
    private protected virtual bool IsApart => false;

    private float NormalSize => _fontSize > 0 ? _fontSize : Look.Size;

    /// <summary>Its own size; one that may shrink is content with the width that there is.</summary>
    public Vector2 Measure(Vector2 room)
    {
        room -= 2 * _padding;
        var (width, height) = FindExtent(_wrap ? room.X : float.PositiveInfinity);
        if (_shrink > 0)
            width = Math.Clamp(room.X, 0, width);
        return new Vector2(MathF.Ceiling(width), MathF.Ceiling(height)) + (2 * _padding);
    }

    public override SKRect Reach(Vector2 size)
    {
        var layout = Fit(Vector2.Max(size - (2 * _padding), Vector2.Zero));
        var edge = TextPainter.Edge(Look) + 2;
        var origin = Origin(layout, size);
        var left = origin.X - (layout.Width * Share(_align));
        return SKRect.Union(SKRect.Create(size.X, size.Y), new SKRect(left - edge, origin.Y - edge, left + layout.Width + edge, origin.Y + layout.Height + edge));
    }

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        var layout = Fit(Vector2.Max(size - (2 * _padding), Vector2.Zero));
        var origin = Origin(layout, size);
        canvas.Translate(origin.X, origin.Y);
        TextPainter.Draw(canvas, layout, Look, Color);
    }

    protected internal override void OnDestroy() => Forget();

    /// <summary>The key that a value stands for; null for a plain text.</summary>
    internal static string? KeyOf(string value) => value is ['$', var first, ..] && char.IsLetter(first) ? value[1..] : null;

    private static float Share(TextAlign align) => (int)align / 2f;

    /// <summary>In the middle stand its capitals and figures: that looks even, whatever hangs below the line.</summary>
    private protected Vector2 Origin(TextLayout layout, Vector2 size) => new(_padding.X + ((size.X - (2 * _padding.X)) * Share(_align)), _verticalAlign switch
    {
        VerticalAlign.Top => _padding.Y,
        VerticalAlign.Middle => (size.Y - layout.Top - layout.Bottom) / 2,
        _ => size.Y - layout.Height - _padding.Y,
    });

    /// <summary>The layout for a box: at its own size, or as much smaller as it takes to fit.</summary>
    private protected TextLayout Fit(Vector2 box)
    {
        if (_fitted is not null && _fittedTo == box && _themeVersion == Theme.Version)
            return _fitted;
        var room = _wrap || _maxLines > 0 ? box.X : float.PositiveInfinity;
        var size = NormalSize;
        var layout = Lay(size, room);
        if (_shrink > 0)
        {
            // Half steps, so that a rolling number doesn't ask for ever new sizes of glyphs.
            while (size > _shrink && !Fits(layout, box))
            {
                var share = _wrap ? 0.93f : Math.Min(0.99f, box.X / Math.Max(layout.Width, 1));
                size = Math.Max(_shrink, MathF.Floor(size * share * 2) / 2);
                layout = Lay(size, room);
            }
            if (!Fits(layout, box))
                layout = Lay(size, box.X, _wrap ? Math.Max(1, (int)(box.Y * layout.Lines / layout.Height)) : 1);
        }
        (_fitted, _fittedTo) = (layout, box);
        return layout;
    }

    private (TextLayout Layout, Vector2 Origin) FitNow()
    {
        var size = new Vector2(Object.Width, Object.Height);
        var layout = Fit(Vector2.Max(size - (2 * _padding), Vector2.Zero));
        return (layout, Origin(layout, size));
    }

    private bool Fits(TextLayout layout, Vector2 box) =>
        !layout.IsCut && layout.Width <= box.X + 0.5f && (layout.Height <= box.Y + 0.5f || !_wrap);

    private (float Width, float Height) FindExtent(float room)
    {
        FollowTheme();
        foreach (var known in _extents)
        {
            if (room <= known.Room && room >= known.LeastRoom)
                return (known.Width, known.Height);
        }
        var layout = Lay(NormalSize, room);
        if (_extents.Count == MostExtents)
            _extents.Clear();
        _extents.Add(new Extent(room, LeastRoom(room, layout), layout.Width, layout.Height));
        return (layout.Width, layout.Height);
    }

    /// <summary>Down to there its lines break as they do in this room: all of them still fit. What was cut would be cut elsewhere.</summary>
    private static float LeastRoom(float room, TextLayout layout) => layout.IsCut ? room : MathF.Min(layout.Width, room);

    private void FollowTheme()
    {
        if (_themeVersion != Theme.Version)
            Forget();
        _themeVersion = Theme.Version;
    }

    private TextLayout Lay(float size, float room, int lines = 0)
    {
        FollowTheme();
        var setting = new TextSetting(Look, size, _align, room, lines > 0 ? lines : _maxLines, IsApart);
        var known = _setting;
        if (_layout is not null && setting with { Room = known.Room } == known && room <= known.Room && room >= LeastRoom(known.Room, _layout))
            return _layout;
        _spans ??= Read();
        _layout?.Dispose();
        _fitted = null;
        _setting = setting;
        return _layout = TextLayout.Set(_spans, setting);
    }

    private List<TextSpan> Read()
    {
        if (_literal)
            return [new TextSpan(_value, false, 0, null)];
        var text = KeyOf(_value) is { } key ? Translate(key) : _value;
        return text.Contains('<') ? TextMarkup.Parse(text) : [new TextSpan(text, false, 0, null)];
    }

    private void Forget()
    {
        _layout?.Dispose();
        _layout = _fitted = null;
        _spans = null;
        _extents.Clear();
    }

    private void Reset<T>(ref T field, T value)
    {
        if (!Set(ref field, value))
            return;
        Forget();
        Object.ContentChanged();
    }

    private readonly record struct Extent(float Room, float LeastRoom, float Width, float Height);
}
