using System.Diagnostics;

namespace Bandwagon.Engine;

/// <summary>
/// What a graphic that stands still has painted on a part of the surface. Whatever moves in front of it asks for the same part many times a second, and
/// a copy costs a tenth of lines with smooth edges.
/// </summary>
internal sealed class StillPicture : IDisposable
{
    /// <summary>Pixels. Smaller parts are painted as fast, and larger ones aren't worth the memory.</summary>
    private const long Least = 1 << 14;
    private const long Most = 3 << 18;

    /// <summary>So often a part must have been painted until it is kept, and twice as often for each further one: where much flies about, no two frames ask for the same.</summary>
    private const int Often = 4;

    /// <summary>Seconds that must be left in a frame for what is new: keeping a part takes as long as several pictures of it.</summary>
    private const double Leisure = 0.0018;

    private SKImage? _image;
    private SKRectI _area;
    private SKRectI _asked;
    private long _painted;
    private long _often = Often;
    private (int Version, SKMatrix Matrix, Vector2 Size) _look;

    /// <summary>Draws what paint paints, which is the same for the same version, place and size. What is asked for often is kept.</summary>
    /// <param name="canvas">In the graphic's own coordinates.</param>
    /// <param name="version">Counts the changes of the graphic.</param>
    /// <param name="size">Of its box, out of which it doesn't paint.</param>
    /// <param name="isSolid">Nothing can be seen through it.</param>
    /// <param name="paint">Paints all of it on a canvas in the same coordinates.</param>
    public void Draw(SKCanvas canvas, int version, Vector2 size, bool isSolid, Action<SKCanvas> paint)
    {
        var matrix = canvas.TotalMatrix;
        var box = matrix.MapRect(SKRect.Create(size.X, size.Y));
        var area = SKRectI.Intersect(canvas.DeviceClipBounds, SKRectI.Ceiling(box, true));
        if (_look != (version, matrix, size))
            Dispose();
        _look = (version, matrix, size);
        if (_image is null || !_area.Contains(area))
        {
            if (!IsWorthKeeping(area) || PictureCache.TimeLeft < Leisure)
            {
                paint(canvas);
                return;
            }
            var start = Stopwatch.GetTimestamp();
            Keep(matrix, isSolid && IsFilled(_asked, box), paint);
            PictureCache.TimeLeft -= Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
        canvas.ResetMatrix();
        canvas.DrawImage(_image, _area.Left, _area.Top, SKSamplingOptions.Default);
    }

    public void Dispose()
    {
        _image?.Dispose();
        _image = null;
        (_asked, _painted, _often) = (SKRectI.Empty, 0, Often);
    }

    private static long Pixels(SKRectI area) => (long)area.Width * area.Height;

    /// <summary>The middle of each pixel lies in the box.</summary>
    private static bool IsFilled(SKRectI area, SKRect box) =>
        SKRect.Inflate(box, 0.49f, 0.49f).Contains(new SKRect(area.Left, area.Top, area.Right, area.Bottom));

    private bool IsWorthKeeping(SKRectI area)
    {
        if (Pixels(area) is < Least or > Most)
            return false;
        var both = _asked.IsEmpty ? area : SKRectI.Union(_asked, area);
        _asked = Pixels(both) > Most ? area : both;
        _painted += Pixels(area);
        return _painted > _often * Pixels(_asked);
    }

    private void Keep(SKMatrix matrix, bool isSolid, Action<SKCanvas> paint)
    {
        _image?.Dispose();
        (_area, _painted, _often) = (_asked, 0, _often * 2);
        var info = new SKImageInfo(_area.Width, _area.Height, SKImageInfo.PlatformColorType, isSolid ? SKAlphaType.Opaque : SKAlphaType.Premul);
        using var bitmap = new SKBitmap(info);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(-_area.Left, -_area.Top);
            canvas.Concat(matrix);
            paint(canvas);
        }
        bitmap.SetImmutable(); // The image takes over its pixels then, and copies none.
        _image = SKImage.FromBitmap(bitmap);
    }
}
