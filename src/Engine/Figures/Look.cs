using System.Globalization;

namespace Bandwagon.Engine;

/// <summary>What a figure wears: for each part the variant, and all drawings in the figure's colours. Drawings are made when first shown.</summary>
internal sealed class Look
{
    /// <summary>Hair is cut here, in the figure's space, below a hat that is not "open". Who puts one on needn't know: "crown" is "crown_open" where there is no other.</summary>
    private const float HatLine = -51;

    private const string Open = "_open";

    /// <summary>What it is called if any hat is on that covers the hair.</summary>
    private const string Covered = "hat";

    private readonly FigureRig _rig;
    private readonly RigFile _file;
    private readonly Palette _palette;
    private readonly Dictionary<string, string> _worn = [];
    private readonly Dictionary<string, VectorDrawing?>[] _drawings;
    private readonly Dictionary<string, Tube[]> _limbs = [];
    private readonly string _hat;
    private readonly bool _hatted;
    private readonly bool _behind;

    public Look(FigureRig rig, RigFile file, Palette palette, string worn, bool behind)
    {
        (_rig, _file, _palette, _behind) = (rig, file, new Palette(palette), behind);
        foreach (var word in worn.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var sign = word.IndexOfAny(['=', ':']);
            if (sign < 0)
                Log.Warning($"A skin of {rig.Name} says \"{word}\": neither part=variant nor colour:colour.");
            else if (word[sign] == '=')
                _worn[word[..sign]] = word[(sign + 1)..];
            else
                _palette.Set(word[..sign], word[(sign + 1)..]);
        }
        _drawings = [.. rig.Parts.Select(_ => new Dictionary<string, VectorDrawing?>())];
        if (_worn.TryGetValue("hat", out var plain) && !file.Drawings.ContainsKey($"hat/{plain}") && file.Drawings.ContainsKey($"hat/{plain}{Open}"))
            _worn["hat"] = plain + Open;
        _hat = _worn.GetValueOrDefault("hat", "none");
        _hatted = _hat != "none" && !_hat.EndsWith(Open, StringComparison.Ordinal);
    }

    /// <summary>What a part wears while a move shows these variants.</summary>
    public string Variant(int part, string?[] shown)
    {
        var p = _rig.Parts[part];
        if (shown[part] is { } variant && variant != "worn")
            return variant;
        if (_worn.TryGetValue(p.Name, out var own))
            return own;
        return p.Follows >= 0 ? Variant(p.Follows, shown) : "none";
    }

    public VectorDrawing? Drawing(int part, string variant)
    {
        var drawings = _drawings[part];
        if (drawings.TryGetValue(variant, out var known))
            return known;
        var p = _rig.Parts[part];
        var lines = Find(_file.Drawings, p, variant);
        float? top = _hatted && p.Family is "hair" or "locks" ? HatLine : null;
        return drawings[variant] = lines is null ? null : new VectorDrawing(lines, _palette, top);
    }

    public Tube[] Limb(int part, string variant)
    {
        if (_limbs.TryGetValue(variant, out var known))
            return known;
        return _limbs[variant] = [.. (Find(_file.Limbs, _rig.Parts[part], variant) ?? []).Select(line => new Tube(line, _palette))];
    }

    private string[]? Find(Dictionary<string, string[]> table, Part part, string variant)
    {
        if (variant == "none")
            return null;
        if (_behind && (table.TryGetValue($"{part.Family}/{variant}@back", out var lines) || table.TryGetValue($"{part.Family}/*@back", out lines)))
            return lines;
        if (!_behind && (table.TryGetValue($"{part.Family}/{variant}@{_hat}", out lines) || (_hatted && table.TryGetValue($"{part.Family}/{variant}@{Covered}", out lines))))
            return lines;
        if (table.TryGetValue($"{part.Family}/{variant}", out lines) || (part.Follows >= 0 && table.TryGetValue($"{part.Family}/*", out lines)))
            return lines;
        if (part.Follows < 0)
            Log.Warning($"{_rig.Name} has no drawing {part.Family}/{variant}.");
        return null;
    }
}

/// <summary>A piece of a limb: a bent tube between two shares of its way, getting thinner or wider.</summary>
internal sealed class Tube
{
    private const int Steps = 24;
    private const int CapSteps = 11;

    private readonly SKPaint _paint;
    private readonly float _from;
    private readonly float _to;
    private readonly float _width;
    private readonly float _widthTo;

    public Tube(string line, Palette palette)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float Number(int at) => float.Parse(words[at], CultureInfo.InvariantCulture);
        _paint = new SKPaint { Color = palette.Colors(words[0])[0], IsAntialias = true };
        (_from, _to, _width, _widthTo) = (Number(1), Number(2), Number(3) / 2, Number(4) / 2);
    }

    public float Width => 2 * MathF.Max(_width, _widthTo);

    /// <summary>Paints it along the curve from a to b that bends towards c.</summary>
    public void Draw(SKCanvas canvas, Vector2 a, Vector2 c, Vector2 b)
    {
        Span<SKPoint> outline = stackalloc SKPoint[(2 * (Steps + 1)) + CapSteps];
        for (var i = 0; i <= Steps; i++)
        {
            var t = _from + ((_to - _from) * i / Steps);
            var centre = Vector2.Lerp(Vector2.Lerp(a, c, t), Vector2.Lerp(c, b, t), t);
            var along = Vector2.Normalize(Vector2.Lerp(c - a, b - c, t) + new Vector2(0, 0.001f));
            var side = new Vector2(-along.Y, along.X) * (_width + ((_widthTo - _width) * i / Steps));
            outline[i] = (SKPoint)(centre + side);
            outline[(2 * Steps) + 1 - i] = (SKPoint)(centre - side);
            if (i > 0)
                continue;
            for (var k = 1; k <= CapSteps; k++)
            {
                // The round end at the shoulder, which starts where the tube's second side ends.
                var (sin, cos) = MathF.SinCos(MathF.PI * k / (CapSteps + 1));
                outline[(2 * Steps) + 1 + k] = (SKPoint)(centre - (side * cos) - (along * sin * _width * (_from == 0 ? 1 : 0)));
            }
        }
        using var path = new SKPathBuilder();
        path.AddPoly(outline, true);
        using var tube = path.Detach();
        canvas.DrawPath(tube, _paint);
    }
}
