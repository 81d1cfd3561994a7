namespace Bandwagon.Engine;

/// <summary>
/// The last picture of a figure or a mesh, as large as it is on the surface. While nothing of the figure itself has changed, all that passes
/// behind or over it, or scrolls it, costs one copy instead of a hundred shapes.
/// </summary>
internal sealed class FigurePicture : IDisposable
{
    private SKBitmap? _bitmap;
    private SKImage? _image;
    private SKMatrix _matrix;
    private bool _isCurrent;

    public void Changed() => _isCurrent = false;

    /// <summary>Paints what draw paints within the area, both in the canvas's coordinates, shifted to whole pixels.</summary>
    public void Draw(SKCanvas canvas, SKRect area, SKColor tint, Action<SKCanvas> draw)
    {
        var matrix = canvas.TotalMatrix;
        var (left, top) = (MathF.Round(matrix.TransX), MathF.Round(matrix.TransY));
        (matrix.TransX, matrix.TransY) = (0, 0);
        var box = SKRectI.Ceiling(matrix.MapRect(area), true);
        // What stands just beside the window, as the street does that only a wide one shows, isn't painted.
        var place = SKRectI.Create((int)left + box.Left, (int)top + box.Top, box.Width, box.Height);
        if (box.Width <= 0 || box.Height <= 0 || !place.IntersectsWith(canvas.DeviceClipBounds))
            return;
        if (!_isCurrent || matrix != _matrix || _image is null)
        {
            Paint(box, matrix, area, draw);
            (_matrix, _isCurrent) = (matrix, true);
        }
        canvas.ResetMatrix();
        if (tint == SKColors.White)
        {
            canvas.DrawImage(_image, left + box.Left, top + box.Top, SKSamplingOptions.Default);
            return;
        }
        using var filter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.DrawImage(_image, left + box.Left, top + box.Top, SKSamplingOptions.Default, paint);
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
        if (_bitmap is null || _bitmap.Width != box.Width || _bitmap.Height != box.Height)
        {
            _bitmap?.Dispose();
            _bitmap = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        }
        using var canvas = new SKCanvas(_bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-box.Left, -box.Top);
        canvas.Concat(matrix);
        canvas.ClipRect(area);
        draw(canvas);
        using var pixels = _bitmap.PeekPixels();
        _image = SKImage.FromPixels(pixels);
    }
}
