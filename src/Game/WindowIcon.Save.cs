using Bandwagon.Engine;
using SkiaSharp;

namespace Quillfen;

public static partial class WindowIcon
{
    /// <summary>Gives the path of a file with it, for those who show it elsewhere.</summary>
    public static string Save()
    {
        var file = DataFolder.File("icon.png");
        if (File.Exists(file))
            return file;
        using var surface = SKSurface.Create(new SKImageInfo(128, 128));
        Draw(surface.Canvas, 128);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        try
        {
            File.WriteAllBytes(file, data.ToArray());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file} can't be written: {e.Message}");
        }
        return file;
    }
}
