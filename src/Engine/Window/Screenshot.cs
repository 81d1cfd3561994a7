namespace Bandwagon.Engine;

/// <summary>Pictures of the stage, drawn on the processor in any size, with or without a window.</summary>
public static class Screenshot
{
    /// <summary>The stage as it is now, this many pixels wide and as high as its shape asks.</summary>
    public static SKImage Take(World world, int width)
    {
        var height = (int)MathF.Round(width * world.StageSize.Y / world.StageSize.X);
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        new StageRenderer().Draw(world, surface.Canvas, width, height, everything: true);
        return surface.Snapshot();
    }

    /// <summary>Writes it as PNG; the folder is made if it is missing.</summary>
    public static void Save(SKImage image, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var raster = image.ToRasterImage(ensurePixelData: true);
        using var data = raster.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
