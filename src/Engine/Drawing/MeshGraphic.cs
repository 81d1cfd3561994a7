namespace Bandwagon.Engine;

/// <summary>Triangles whose corners can be rewritten every frame. Write into the arrays (or set others), then call <see cref="Graphic.Redraw"/>.</summary>
public class MeshGraphic : Graphic
{
    private string _texture = "";

    /// <summary>Corners in own coordinates.</summary>
    public SKPoint[] Vertices { get; set; } = [];

    /// <summary>A colour for each corner; empty for none.</summary>
    public SKColor[] Colors { get; set; } = [];

    /// <summary>The place of each corner on the texture, (0, 0) to (1, 1); empty without texture.</summary>
    public SKPoint[] TextureCoordinates { get; set; } = [];

    /// <summary>Three corners for each triangle; empty takes the corners as they follow each other.</summary>
    public ushort[] Triangles { get; set; } = [];

    /// <summary>Name of the sprite on it; "" for colours only.</summary>
    public string Texture
    {
        get => _texture;
        set => Set(ref _texture, value);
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
        using var paint = new SKPaint { Color = Color, IsAntialias = true };
        var colors = Colors.Length == 0 ? null : Colors;
        var triangles = Triangles.Length == 0 ? null : Triangles;
        if (_texture == "" || TextureCoordinates.Length != Vertices.Length)
        {
            using var plain = SKVertices.CreateCopy(SKVertexMode.Triangles, Vertices, null, colors, triangles);
            canvas.DrawVertices(plain, SKBlendMode.Modulate, paint);
            return;
        }
        var sprite = Sprites.Get(_texture);
        using var picture = sprite.Record();
        using var shader = picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKFilterMode.Linear);
        paint.Shader = shader;
        var places = Array.ConvertAll(TextureCoordinates, p => new SKPoint(p.X * sprite.Size.X, p.Y * sprite.Size.Y));
        using var textured = SKVertices.CreateCopy(SKVertexMode.Triangles, Vertices, places, colors, triangles);
        canvas.DrawVertices(textured, colors is null ? SKBlendMode.Dst : SKBlendMode.Modulate, paint);
    }
}
