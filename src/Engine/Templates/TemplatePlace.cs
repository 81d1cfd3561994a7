using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>The keys of a template line that say where its object stands, gathered to a place.</summary>
internal sealed class TemplatePlace
{
    private static readonly string[] s_points =
    [
        "top-left", "top", "top-right",
        "left", "centre", "right",
        "bottom-left", "bottom", "bottom-right",
    ];

    private readonly Dictionary<string, Action<SceneObject>> _others = [];
    private Vector2? _at;
    private Vector2? _pivot;
    private Vector2 _position;
    private float[]? _margins;
    private float[]? _anchors;
    private Extent[]? _size;

    public static bool IsKey(string key) => key is "at" or "fill" or "size" or "pos" or "pivot" or "anchor" or "scale" or "rotate" or "fit"
        or "grow" or "min" or "layout" or "tag" or "layer";

    /// <summary>False if the value is none for this key.</summary>
    public bool Set(string key, string text)
    {
        switch (key)
        {
            case "at":
                var point = Array.IndexOf(s_points, text);
                (_at, _margins, _anchors) = (new Vector2(point % 3, point / 3) / 2, null, null);
                return point >= 0;
            case "fill":
                (_at, _anchors) = (null, null);
                _margins = [0, 0, 0, 0];
                return text == "on" || TemplateValue.TryNumbers(text, 4, out _margins);
            case "anchor":
                (_at, _margins) = (null, null);
                return TemplateValue.TryNumbers(text, 4, out _anchors!);
            case "size":
                return TrySize(text);
            case "pos":
                return TemplateValue.TryVector(text, out _position);
            case "pivot":
                _pivot = TemplateValue.TryVector(text, out var pivot) ? pivot : null;
                return _pivot is not null;
            case "scale":
                return TemplateValue.TryVector(text, out var scale) && Also(key, o => o.Scale = scale);
            case "min":
                return TemplateValue.TryVector(text, out var min) && Also(key, o => o.MinSize = min);
            case "rotate":
                return TemplateValue.TryNumbers(text, 1, out var angle) && Also(key, o => o.Rotation = angle[0]);
            case "grow":
                return TemplateValue.TryNumbers(text == "on" ? "1" : text, 1, out var grow) && Also(key, o => o.Grow = grow[0]);
            case "layer":
                return int.TryParse(text, CultureInfo.InvariantCulture, out var layer) && Also(key, o => o.Layer = layer);
            case "layout":
                return text is "on" or "off" && Also(key, o => o.IgnoresLayout = text == "off");
            case "fit":
                return text is "width" or "height" or "both" && Also(key, o =>
                {
                    o.FitWidth |= text != "height";
                    o.FitHeight |= text != "width";
                });
            default:
                return false;
        }
    }

    /// <summary>Makes it stand as if no key said anything.</summary>
    public static void Clear(SceneObject o)
    {
        (o.AnchorMin, o.AnchorMax, o.Pivot) = (Vector2.Zero, Vector2.One, new Vector2(0.5f));
        (o.Size, o.Position, o.Scale, o.Rotation) = (default, default, Vector2.One, 0);
        (o.MinSize, o.Grow, o.FitWidth, o.FitHeight, o.IgnoresLayout) = (default, 0, false, false, false);
    }

    /// <summary>What puts an object there.</summary>
    public IEnumerable<Action<SceneObject>> Setters()
    {
        var pivot = _pivot ?? _at ?? new Vector2(0.5f);
        if (pivot != new Vector2(0.5f))
            yield return o => o.Pivot = pivot;
        if (_margins is { } m)
        {
            var shift = _position;
            yield return o =>
            {
                o.Fill(m[0], m[1], m[2], m[3]);
                o.Position += shift;
            };
        }
        else
        {
            if (_anchors is { } a)
                yield return o => (o.AnchorMin, o.AnchorMax) = (new Vector2(a[0], a[1]), new Vector2(a[2], a[3]));
            if (_at is not null || _size is not null)
                yield return Sized(_at ?? new Vector2(0.5f));
            if (_position != default)
                yield return o => o.Position = _position;
        }
        foreach (var other in _others.Values)
            yield return other;
    }

    private Action<SceneObject> Sized(Vector2 at)
    {
        var (x, y) = _size is { } s ? (s[0], s[1]) : (Extent.OfContent, Extent.OfContent);
        var share = new Vector2(x.Share, y.Share);
        var from = at * (Vector2.One - share);
        var size = new Vector2(x.Units, y.Units);
        var anchored = _anchors is not null;
        return o =>
        {
            if (!anchored)
                (o.AnchorMin, o.AnchorMax) = (from, from + share);
            o.Size = size;
            if (x.Fits)
                o.FitWidth = true;
            if (y.Fits)
                o.FitHeight = true;
        };
    }

    private bool TrySize(string text)
    {
        var parts = text.Split(',');
        if (parts.Length > 2 || !Extent.TryRead(parts[0], out var x) || !Extent.TryRead(parts[^1], out var y))
            return false;
        _size = [x, y];
        return true;
    }

    private bool Also(string key, Action<SceneObject> set)
    {
        _others[key] = set;
        return true;
    }

    /// <summary>A length: "120", "*" all of the parent's, "50%", "*-40" less 40, "fit" as its content asks.</summary>
    private readonly record struct Extent(float Share, float Units, bool Fits)
    {
        public static readonly Extent OfContent = new(0, 0, true);

        public static bool TryRead(string text, out Extent extent)
        {
            extent = OfContent;
            if (text == "fit")
                return true;
            var share = 0f;
            var mark = text.IndexOfAny(['*', '%']);
            if (mark >= 0)
            {
                if (text[mark] == '*' ? mark > 0 : !float.TryParse(text.AsSpan(0, mark), CultureInfo.InvariantCulture, out share))
                    return false;
                share = text[mark] == '*' ? 1 : share / 100;
                text = text[(mark + 1)..];
            }
            var units = 0f;
            if ((text != "" || mark < 0) && !float.TryParse(text, CultureInfo.InvariantCulture, out units))
                return false;
            extent = new Extent(share, units, false);
            return true;
        }
    }
}
