namespace Bandwagon.Engine;

/// <summary>Triangles whose corners can be rewritten every frame. Write into the arrays (or set others), then call <see cref="Graphic.Redraw"/>.</summary>
public class MeshGraphic : Graphic
{
    private const int MostDetail = 8;

    private readonly FigurePicture _picture = new();
    private string _texture = "";
    private SKShader? _shader;
    private SKPoint[] _places = [];
    private SKSizeI _pixels;
    private int _themeVersion;
    private int _pictured = -1;

    /// <summary>Corners in own coordinates.</summary>
    public SKPoint[] Vertices { get; set; } = [];

    /// <summary>A colour for each corner; empty for none.</summary>
    public SKColor[] Colors { get; set; } = [];

    /// <summary>The place of each corner on the texture, (0, 0) to (1, 1); empty without texture.</summary>
    public SKPoint[] TextureCoordinates { get; set; } = [];

    /// <summary>Three corners for each triangle; empty takes the corners as they follow each other.</summary>
    public ushort[] Triangles { get; set; } = [];

    /// <summary>Name of the sprite on it; "" for colours only.</summary>
    [Names(NameKind.Sprite)]
    public string Texture
    {
        get => _texture;
        set
        {
            if (Set(ref _texture, value))
                Forget();
        }
    }

    public override SKRect Reach(Vector2 size)
    {
        if (Vertices.Length == 0)
            return SKRect.Empty;
        var (least, most) = (Vertices[0], Vertices[0]);
        foreach (var corner in Vertices)
        {
            least = new SKPoint(Math.Min(least.X, corner.X), Math.Min(least.Y, corner.Y));
            most = new SKPoint(Math.Max(most.X, corner.X), Math.Max(most.Y, corner.Y));
        }
        return new SKRect(least.X, least.Y, most.X, most.Y);
    }

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (Vertices.Length < 3 || (Colors.Length > 0 && Colors.Length != Vertices.Length))
            return;
        // What flies past it shouldn't cost all its triangles again.
        if (_pictured != Version)
            _picture.Changed();
        _pictured = Version;
        _picture.Draw(canvas, () => Reach(size), SKColors.White, c => Paint(c, size));
    }

    protected internal override void OnDisable()
    {
        Forget();
        _picture.Dispose();
    }

    private void Paint(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { Color = Color, IsAntialias = true };
        var colors = Colors.Length == 0 ? null : Colors;
        var triangles = Triangles.Length == 0 ? null : Triangles;
        if (_texture == "" || TextureCoordinates.Length != Vertices.Length)
        {
            using var plain = SKVertices.CreateCopy(SKVertexMode.Triangles, Vertices, null, colors, triangles);
            canvas.DrawVertices(plain, SKBlendMode.Modulate, paint);
            return;
        }
        paint.Shader = ShaderFor(canvas.TotalMatrix.MapRect(Reach(size)));
        if (_places.Length != Vertices.Length)
            _places = new SKPoint[Vertices.Length];
        for (var i = 0; i < _places.Length; i++)
            _places[i] = new SKPoint(TextureCoordinates[i].X * _pixels.Width, TextureCoordinates[i].Y * _pixels.Height);
        using var textured = SKVertices.CreateCopy(SKVertexMode.Triangles, Vertices, _places, colors, triangles);
        canvas.DrawVertices(textured, colors is null ? SKBlendMode.Dst : SKBlendMode.Modulate, paint);
    }

    /// <summary>The texture in pixels, at least as fine as the mesh is shown; kept until it has to be finer.</summary>
    private SKShader ShaderFor(SKRect shown)
    {
        var sprite = Sprites.Get(_texture);
        var detail = 1;
        while (detail < MostDetail && (sprite.Size.X * detail < shown.Width || sprite.Size.Y * detail < shown.Height))
            detail *= 2;
        var pixels = new SKSizeI((int)MathF.Ceiling(sprite.Size.X * detail) + 2, (int)MathF.Ceiling(sprite.Size.Y * detail) + 2);
        if (_shader is not null && _themeVersion == Theme.Version && _pixels.Width >= pixels.Width)
            return _shader;
        Forget();
        (_themeVersion, _pixels) = (Theme.Version, pixels);
        using var surface = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height));
        surface.Canvas.Translate(1, 1); // Skia doesn't smooth the edges of a mesh; a clear rim around the texture does.
        surface.Canvas.Scale(detail);
        sprite.Paint(surface.Canvas, sprite.Size, 0);
        using var image = surface.Snapshot();
        // Smaller pictures of it cost as much as all else, and only a texture that is much too fine needs them.
        var smaller = pixels.Width > shown.Width * 2 ? SKMipmapMode.Linear : SKMipmapMode.None;
        return _shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear, smaller));
    }

    private void Forget()
    {
        _shader?.Dispose();
        _shader = null;
    }
}
