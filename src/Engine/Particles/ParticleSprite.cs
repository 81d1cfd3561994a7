namespace Bandwagon.Engine;

/// <summary>A small picture that particles share, kept in a few sizes for each colour.</summary>
internal sealed class ParticleSprite
{
    private const int Smallest = 8;
    private const int Largest = 512;

    private static Dictionary<string, ParticleSprite>? s_all;

    private readonly Dictionary<(SKColor, int), uint[]> _pictures = [];

    static ParticleSprite() => AssetFiles.Changed += () => s_all = null;

    /// <summary>Its shapes about the middle; the colour "tint" is the particle's.</summary>
    public string[] Shapes { get; set; } = [];

    /// <summary>How far the shapes go from the middle.</summary>
    public float Extent { get; set; } = 10;

    /// <summary>Shows its narrow side while it spins, like a coin.</summary>
    public bool Flips { get; set; }

    /// <summary>Always stands upright.</summary>
    public bool Upright { get; set; }

    public static ParticleSprite Get(string name)
    {
        s_all ??= AssetFiles.ReadJson<Dictionary<string, ParticleSprite>>("particles/sprites/sprites.json") ?? [];
        if (s_all.TryGetValue(name, out var sprite))
            return sprite;
        Log.Warning($"There is no particle sprite \"{name}\".");
        return s_all[name] = new ParticleSprite();
    }

    /// <summary>Its pixels, premultiplied, in a square a little larger than asked for; the result is the side's length.</summary>
    public int Picture(SKColor tint, float pixels, out uint[] picture)
    {
        // Steps of a quarter: nearly as sharp as drawn for each size, and few enough to keep.
        var side = Smallest;
        while (side < pixels && side < Largest)
            side += Math.Max(2, side / 4);
        if (!_pictures.TryGetValue((tint, side), out picture!))
            _pictures[(tint, side)] = picture = Draw(tint, side);
        return side;
    }

    private unsafe uint[] Draw(SKColor tint, int side)
    {
        var palette = new Palette();
        palette.Set("tint", $"#{tint.Red:X2}{tint.Green:X2}{tint.Blue:X2}");
        var pixels = new uint[side * side];
        fixed (uint* first = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(side, side), (IntPtr)first, side * sizeof(uint));
            surface.Canvas.Translate(side / 2f, side / 2f);
            surface.Canvas.Scale((side - 2) / (2 * Extent));
            new VectorDrawing(Shapes, palette).Draw(surface.Canvas);
            surface.Flush();
        }
        return pixels;
    }
}
