namespace Bandwagon.Engine;

/// <summary>
/// The last picture of a figure or a mesh, as large as it is on the surface. While nothing of the figure itself has changed, all that passes
/// behind or over it, or scrolls it, costs one copy instead of a hundred shapes.
/// </summary>
internal sealed class FigurePicture : IDisposable
{
    private SKBitmap? _bitmap;
    private SKImage? _image;
    private SKRectI _box;
    private SKMatrix _matrix;
    private bool _isCurrent;

    public void Changed() => _isCurrent = false;

    /// <summary>Paints what draw paints within an area, both in the canvas's coordinates, shifted to whole pixels. Neither is asked for while nothing has changed.</summary>
    public void Draw(SKCanvas canvas, Func<SKRect> findArea, SKColor tint, Action<SKCanvas> draw)
    {
        var matrix = canvas.TotalMatrix;
        var (left, top) = (MathF.Round(matrix.TransX), MathF.Round(matrix.TransY));
        (matrix.TransX, matrix.TransY) = (0, 0);
        if (!_isCurrent || matrix != _matrix || _image is null)
        {
            var area = findArea();
            var box = SKRectI.Ceiling(Affine.Map(matrix, area), true);
            // What stands just beside the window, as the street does that only a wide one shows, isn't painted.
            if (box.Width <= 0 || box.Height <= 0 || !SKRectI.Create((int)left + box.Left, (int)top + box.Top, box.Width, box.Height).IntersectsWith(canvas.DeviceClipBounds))
                return;
            Paint(box, matrix, area, draw);
            (_box, _matrix, _isCurrent) = (box, matrix, true);
        }
        left += _box.Left;
        top += _box.Top;
        canvas.ResetMatrix();
        if (tint == SKColors.White)
        {
            canvas.DrawImage(_image, left, top, SKSamplingOptions.Default);
            return;
        }
        using var filter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.DrawImage(_image, left, top, SKSamplingOptions.Default, paint);
    }

    public void Dispose()
    {
        _image?.Dispose();
        _bitmap?.Dispose();
        _image = null;
        _bitmap = null;
    }

    private void Paint(SKRectI box, in SKMatrix matrix, SKRect area, Action<SKCanvas> draw)
    {
        _image?.Dispose();
        if (_bitmap is null || _bitmap.Width < box.Width || _bitmap.Height < box.Height)
        {
            // Who waves needs more room than who stands there, and will again.
            var (width, height) = (Math.Max(box.Width, _bitmap?.Width ?? 0), Math.Max(box.Height, _bitmap?.Height ?? 0));
            _bitmap?.Dispose();
            _bitmap = new SKBitmap(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        }
        using var canvas = new SKCanvas(_bitmap);
        canvas.ClipRect(SKRect.Create(box.Width, box.Height));
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-box.Left, -box.Top);
        canvas.Concat(matrix);
        canvas.ClipRect(area);
        draw(canvas);
        using var pixels = new SKPixmap(_bitmap.Info.WithSize(box.Width, box.Height), _bitmap.GetPixels(), _bitmap.RowBytes);
        _image = SKImage.FromPixels(pixels);
    }
}
