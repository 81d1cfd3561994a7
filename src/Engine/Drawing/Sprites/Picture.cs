namespace Bandwagon.Engine;

/// <summary>
/// A picture in pixels. One whose middle stretches is kept in three parts; the middle one is laid side by side as often as it takes,
/// because copying whole pixels is far faster than stretching them.
/// </summary>
internal sealed class Picture : IDisposable
{
    private readonly SKImage _image;
    private readonly SKImage? _middle;
    private readonly SKImage? _end;

    /// <summary>Takes what was painted; with a cap above 0 it is parted that far from both ends.</summary>
    public Picture(SKSurface painted, int cap)
    {
        var whole = painted.Snapshot();
        Bytes = 4L * whole.Width * whole.Height;
        if (cap == 0)
        {
            _image = whole;
            return;
        }
        _image = whole.Subset(SKRectI.Create(0, 0, cap, whole.Height));
        _middle = whole.Subset(new SKRectI(cap, 0, whole.Width - cap, whole.Height));
        _end = whole.Subset(new SKRectI(whole.Width - cap, 0, whole.Width, whole.Height));
        whole.Dispose();
    }

    public long Bytes { get; }

    /// <summary>Draws it at the canvas' origin, this many pixels wide.</summary>
    public void Draw(SKCanvas canvas, int width, SKSamplingOptions sampling, SKPaint paint)
    {
        canvas.DrawImage(_image, 0, 0, sampling, paint);
        if (_middle is null || _end is null)
            return;
        var at = _image.Width;
        var end = width - _end.Width;
        for (; at + _middle.Width <= end; at += _middle.Width)
            canvas.DrawImage(_middle, at, 0, sampling, paint);
        if (at < end)
            canvas.DrawImage(_middle, SKRect.Create(end - at, _middle.Height), SKRect.Create(at, 0, end - at, _middle.Height), sampling, paint);
        canvas.DrawImage(_end, end, 0, sampling, paint);
    }

    public void Dispose()
    {
        _image.Dispose();
        _middle?.Dispose();
        _end?.Dispose();
    }
}
