namespace Bandwagon.Engine;

/// <summary>
/// A picture in pixels. One whose middle stretches is kept in parts, and those of the middle are laid side by side as often as it takes:
/// copying whole pixels is far faster than stretching them, and faster still where they hide all behind them.
/// </summary>
internal sealed class Picture : IDisposable
{
    private readonly SKImage _start;
    private readonly SKImage? _end;
    private readonly List<(SKImage Image, int Top)> _middle = [];

    /// <summary>
    /// Takes what was painted; with a cap above 0 it is parted that far from both ends. What is to be turned or enlarged can't be parted
    /// where it hides all behind it: there its edge would no longer be smooth.
    /// </summary>
    public Picture(SKSurface painted, int cap, bool isExact)
    {
        var whole = painted.Snapshot();
        Bytes = 4L * whole.Width * whole.Height;
        if (cap == 0)
        {
            _start = whole;
            return;
        }
        using var pixels = whole.PeekPixels();
        _start = Part(pixels, SKRectI.Create(0, 0, cap, whole.Height), SKAlphaType.Premul);
        _end = Part(pixels, SKRectI.Create(whole.Width - cap, 0, cap, whole.Height), SKAlphaType.Premul);
        for (var top = 0; top < whole.Height;)
        {
            var solid = isExact && pixels.GetPixelColor(cap, top).Alpha == 255;
            var bottom = top + 1;
            while (bottom < whole.Height && (isExact && pixels.GetPixelColor(cap, bottom).Alpha == 255) == solid)
                bottom++;
            _middle.Add((Part(pixels, new SKRectI(cap, top, whole.Width - cap, bottom), solid ? SKAlphaType.Opaque : SKAlphaType.Premul), top));
            top = bottom;
        }
        whole.Dispose();
    }

    public long Bytes { get; }

    /// <summary>Draws it at the canvas' origin, this many pixels wide.</summary>
    public void Draw(SKCanvas canvas, int width, SKSamplingOptions sampling, SKPaint paint)
    {
        canvas.DrawImage(_start, 0, 0, sampling, paint);
        if (_end is null)
            return;
        var end = width - _end.Width;
        var asked = canvas.LocalClipBounds; // Often it is a small part of a wide card, and each call into Skia counts.
        foreach (var (image, top) in _middle)
        {
            if (top >= asked.Bottom || top + image.Height <= asked.Top)
                continue;
            var at = _start.Width;
            for (; at + image.Width <= end; at += image.Width)
            {
                if (at < asked.Right && at + image.Width > asked.Left)
                    canvas.DrawImage(image, at, top, sampling, paint);
            }
            if (at < end)
                canvas.DrawImage(image, SKRect.Create(end - at, image.Height), SKRect.Create(at, top, end - at, image.Height), sampling, paint);
        }
        canvas.DrawImage(_end, end, 0, sampling, paint);
    }

    /// <summary>Draws one that isn't parted, pixel by pixel.</summary>
    public void DrawAt(SKCanvas canvas, int left, SKPaint paint) => canvas.DrawImage(_start, left, 0, new SKSamplingOptions(SKFilterMode.Nearest), paint);

    public void Dispose()
    {
        _start.Dispose();
        _end?.Dispose();
        foreach (var (image, _) in _middle)
            image.Dispose();
    }

    private static SKImage Part(SKPixmap pixels, SKRectI area, SKAlphaType alpha)
    {
        var info = pixels.Info.WithSize(area.Width, area.Height).WithAlphaType(alpha);
        using var part = new SKBitmap(info);
        pixels.ReadPixels(info, part.GetPixels(), part.RowBytes, area.Left, area.Top);
        part.SetImmutable(); // The image takes over its pixels then, and copies none.
        return SKImage.FromBitmap(part);
    }
}
