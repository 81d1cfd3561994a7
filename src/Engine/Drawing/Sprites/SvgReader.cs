/*
 * Plays an SVG tree onto a recording canvas. Read finds the size, starts the recording and has
 * Draw go down the tree from the root; each node saves the canvas, applies its transform, clip and
 * opacity, draws its children or its own shape, and restores. Shapes get their geometry from
 * Outline and their paint from Fill, which looks up gradients by id. The constructor collects all
 * ids before anything is drawn, so a link may point to a node further down.
 */
namespace Bandwagon.Engine;

/// <summary>
/// Records an SVG drawing. It knows what the game's drawings are made of: shapes, lines, groups, gradients, cuts and see-through colours, all written as
/// attributes. Anything else is refused by name, so that no drawing comes out wrong unnoticed. (A library that knows the rest takes 20 MB.)
/// </summary>
internal sealed class SvgReader
{
    /// <summary>
    /// Nodes by id, of all depths; if two share an id, the later one counts.
    /// </summary>
    private readonly Dictionary<string, SvgNode> _named = [];
    private readonly SKCanvas _canvas;

    private SvgReader(SvgNode root, SKCanvas canvas)
    {
        _canvas = canvas;
        foreach (var node in root.All())
        {
            if (node["id"] is { } id)
                _named[id] = node;
        }
    }

    /// <summary>The drawing in the size of its viewBox. Throws a <see cref="FormatException"/> that tells what is wrong.</summary>
    public static SKPicture Read(string file)
    {
        var root = SvgNode.Read(file);
        // Without a viewBox, width and height stand in, starting at 0 0. If one of them is missing
        // there are fewer than four numbers, so the pattern fails, as it does for a size of 0.
        if (SvgNode.Numbers(root["viewBox"] ?? $"0 0 {root["width"]} {root["height"]}") is not [var left, var top, > 0 and var width, > 0 and var height])
            throw new FormatException("A drawing needs a size.");
        var view = SKRect.Create(left, top, width, height);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(view);
        canvas.ClipRect(view);
        new SvgReader(root, canvas).Draw(root);
        return recorder.EndRecording();
    }

    private void Draw(SvgNode node)
    {
        // Opacity may add a second level to the stack. Going back to the count from before removes
        // both, whether or not there was a layer.
        var before = _canvas.SaveCount;
        _canvas.Save();
        // The transform comes before the clip, so the clip is measured in the node's own moved
        // coordinates and also holds for its children.
        if (node["transform"] is { } transform)
            _canvas.Concat(Matrix(transform));
        if (node["clip-path"] is { } clip)
        {
            using var area = new SKPathBuilder();
            foreach (var shape in Named(clip).Children)
            {
                using var outline = Outline(shape);
                area.AddPath(outline);
            }
            using var cut = area.Detach();
            _canvas.ClipPath(cut, antialias: true);
        }
        // A layer fades a group, or a shape with both fill and stroke, as a whole, so that
        // overlaps don't show through. For a shape of one colour Fill multiplies the opacity into
        // the paint instead; doing both would apply it twice.
        if (node.Number("opacity", 1) is < 1 and var opacity && !HasOneColor(node))
        {
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha(Alpha(opacity)) };
            _canvas.SaveLayer(paint);
        }
        // Definitions are only used through links. An element of any other name goes on to
        // Outline, which throws if it doesn't know it.
        if (node.Name is "svg" or "g")
            node.Children.ForEach(Draw);
        else if (node.Name is not ("defs" or "clipPath" or "linearGradient" or "radialGradient"))
            DrawShape(node);
        _canvas.RestoreToCount(before);
    }

    /// <summary>Then that is see-through itself. What lies over each other needs a sheet of its own for that, which takes as long as a hundred shapes.</summary>
    private static bool HasOneColor(SvgNode node) =>
        node.Name is not ("svg" or "g") && (node.Inherited("fill") == "none" || (node.Inherited("stroke") ?? "none") == "none");

    private void DrawShape(SvgNode node)
    {
        using var outline = Outline(node);
        using var paint = new SKPaint { IsAntialias = true };
        // The fill is drawn first, so the stroke lies over it. The same paint serves both, and it
        // must not become a stroke before the fill is done.
        if (Fill(paint, node, "fill", "#000", outline))
            _canvas.DrawPath(outline, paint);
        if (!Fill(paint, node, "stroke", "none", outline))
            return;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = node.InheritedNumber("stroke-width", 1);
        paint.StrokeCap = Enum.Parse<SKStrokeCap>(node.Inherited("stroke-linecap") ?? "butt", true);
        paint.StrokeJoin = Enum.Parse<SKStrokeJoin>(node.Inherited("stroke-linejoin") ?? "miter", true);
        using var dashes = node.Inherited("stroke-dasharray") is { } lengths ? SKPathEffect.CreateDash(SvgNode.Numbers(lengths), 0) : null;
        paint.PathEffect = dashes;
        _canvas.DrawPath(outline, paint);
    }

    private static SKPath Outline(SvgNode node)
    {
        if (node.Name == "path")
            return SKPath.ParseSvgPathData(node["d"]) ?? throw new FormatException($"This is no path: {node["d"]}");
        using var path = new SKPathBuilder();
        // For circles and ellipses these are radii, for rectangles whole sides. A circle of r 5 at
        // 12 12 thus becomes an oval of 10 x 10 from 7 7.
        var (width, height) = node.Name switch
        {
            "circle" => (node.Number("r"), node.Number("r")),
            "ellipse" => (node.Number("rx"), node.Number("ry")),
            "rect" => (node.Number("width"), node.Number("height")),
            _ => throw new FormatException($"Drawings can't have <{node.Name}> here."),
        };
        if (node.Name == "rect")
        {
            // One radius serves both directions: rx, or ry if there is no rx, up to half the
            // shorter side. A box of 20 x 8 with rx 6 gets 4.
            var corner = Math.Min(node.Number("rx", node.Number("ry")), Math.Min(width, height) / 2);
            path.AddRoundRect(SKRect.Create(node.Number("x"), node.Number("y"), width, height), corner, corner);
        }
        else
        {
            path.AddOval(SKRect.Create(node.Number("cx") - width, node.Number("cy") - height, 2 * width, 2 * height));
        }
        return path.Detach();
    }

    /// <summary>False if there is nothing to fill it with.</summary>
    private bool Fill(SKPaint paint, SvgNode node, string what, string initial, SKPath outline)
    {
        var color = node.Inherited(what) ?? initial;
        if (color == "none")
            return false;
        // A fill-opacity of 0.5 on a shape of one colour with an opacity of 0.5 gives 0.25, an
        // alpha of 64.
        var alpha = Alpha(node.InheritedNumber(what + "-opacity", 1) * (HasOneColor(node) ? node.Number("opacity", 1) : 1));
        // What doesn't start with "#" has to be a link, so a colour name such as "red" throws in
        // Named. The paint holds its own reference to the shader, which is why it can be disposed
        // of on return.
        using var shader = color[0] == '#' ? null : Gradient(Named(color), outline.TightBounds);
        paint.Shader = shader;
        // Under a shader only the alpha of the paint's colour matters.
        paint.Color = shader is null ? Color(color).WithAlpha(alpha) : SKColors.White.WithAlpha(alpha);
        return true;
    }

    /// <param name="gradient">The node that describes it.</param>
    /// <param name="box">Of what it fills: its places are shares of that, unless it says otherwise.</param>
    private static SKShader Gradient(SvgNode gradient, SKRect box)
    {
        var colors = gradient.Children.ConvertAll(stop => Color(stop["stop-color"] ?? "#000").WithAlpha(Alpha(stop.Number("stop-opacity", 1)))).ToArray();
        var stops = gradient.Children.ConvertAll(stop => stop.Number("offset")).ToArray();
        // Stretches the unit square over the box: in one of 40 x 20 at 10 5, the place 0.5 0.5
        // lands on 30 15. With userSpaceOnUse the places are the drawing's coordinates already.
        var place = gradient["gradientUnits"] == "userSpaceOnUse" ? SKMatrix.Identity : SKMatrix.CreateScaleTranslation(box.Width, box.Height, box.Left, box.Top);
        if (gradient["gradientTransform"] is { } transform)
            place = place.PreConcat(Matrix(transform));
        if (gradient.Name == "linearGradient")
        {
            using var shades = Brush.Shades(colors, stops);
            var (from, to) = (new Vector2(gradient.Number("x1"), gradient.Number("y1")), new Vector2(gradient.Number("x2", 1), gradient.Number("y2")));
            var (way, step) = (to - from, 1f / shades.Height);
            // The matrix lays the rows of the shades along the way: the top at "from", the bottom
            // at "to", half the height in the middle. The columns run at a right angle to it, one
            // unit per pixel. The lower limit prevents a division by zero where both ends are the
            // same.
            var across = new Vector2(way.Y, -way.X) / Math.Max(way.Length(), 1e-6f);
            return ToShader(shades, SKFilterMode.Nearest, new SKMatrix(across.X, way.X * step, from.X, across.Y, way.Y * step, from.Y, 0, 0, 1));
        }
        if (gradient.Name == "radialGradient")
        {
            using var shades = Brush.RoundShades(colors, stops);
            var radius = gradient.Number("r", 0.5f);
            // The picture's width covers the whole diameter, and its upper left corner lies one
            // radius left of and above the centre.
            var scale = 2 * radius / shades.Width;
            return ToShader(shades, SKFilterMode.Linear,
                SKMatrix.CreateScaleTranslation(scale, scale, gradient.Number("cx", 0.5f) - radius, gradient.Number("cy", 0.5f) - radius));
        }
        throw new FormatException($"Nothing can be filled with <{gradient.Name}>.");

        // Clamping carries the end colours on beyond the gradient. A point of the shades goes
        // through "within" first, then through "place".
        SKShader ToShader(SKImage shades, SKFilterMode filter, SKMatrix within) =>
            shades.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(filter), place.PreConcat(within));
    }

    /// <summary>"translate(430 0) scale(-1 1)": the last one comes first.</summary>
    private static SKMatrix Matrix(string text)
    {
        var matrix = SKMatrix.Identity;
        foreach (var step in text.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var words = step.Split('(');
            // Each step is put before the ones already there, so for the example above x = 30 is
            // first mirrored to -30 and then moved to 400. A single number scales both ways but
            // moves only sideways. Trimming removes a comma between two steps.
            matrix = matrix.PreConcat((words[0].Trim(' ', ','), SvgNode.Numbers(words[^1])) switch
            {
                ("translate", [var x, .. var y]) => SKMatrix.CreateTranslation(x, y is [var down] ? down : 0),
                ("scale", [var x, .. var y]) => SKMatrix.CreateScale(x, y is [var down] ? down : x),
                ("rotate", [var angle]) => SKMatrix.CreateRotationDegrees(angle),
                ("rotate", [var angle, var x, var y]) => SKMatrix.CreateRotationDegrees(angle, x, y),
                _ => throw new FormatException($"Drawings can't be moved by \"{step})\"."),
            });
        }
        return matrix;
    }

    /// <summary>What "url(#name)" means.</summary>
    private SvgNode Named(string link) =>
        link.StartsWith("url(#", StringComparison.Ordinal) && _named.TryGetValue(link[5..^1], out var node) ? node : throw new FormatException($"There is no \"{link}\".");

    private static SKColor Color(string text) => SKColor.TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour such as #FFC233.");

    /// <summary>
    /// Shares outside 0 to 1 are cut off before the cast, which could not hold them: 1.2 gives 255,
    /// and 0.5 gives 128.
    /// </summary>
    private static byte Alpha(float share) => (byte)MathF.Round(255 * Math.Clamp(share, 0, 1));
}
