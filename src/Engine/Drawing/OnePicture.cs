using System.Diagnostics;

namespace Bandwagon.Engine;

/// <summary>
/// Shows its object, with all below it, as one picture: for what grows, shrinks or tilts. Else each letter would be painted anew in every size that
/// it passes through. Only for the time of the motion, as what moves by itself rests in it.
/// </summary>
public sealed class OnePicture : Graphic
{
    /// <summary>How far it may paint around the box of its object, in stage units.</summary>
    private const float Margin = 120;

    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear);

    private StageRenderer? _renderer;
    private SKSurface? _surface;
    private SKRectI _area;
    private float _scale;

    public override bool Covers(Vector2 point, Vector2 size) => false;

    public override SKRect Reach(Vector2 size) => _surface is null ? SKRect.Empty
        : new SKRect(_area.Left / _scale, _area.Top / _scale, _area.Right / _scale, _area.Bottom / _scale);

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (_surface is null)
            return;
        using var picture = _surface.Snapshot();
        using var paint = new SKPaint { Color = Color };
        canvas.DrawImage(picture, Reach(size), s_smooth, paint);
    }

    protected internal override void OnEnable() => Object.OnePicture = this;

    protected internal override void OnDisable()
    {
        Object.OnePicture = null;
        Forget();
    }

    /// <summary>Paints what changed since the last call.</summary>
    /// <param name="scale">Pixels in a stage unit.</param>
    /// <param name="canvas">Where it will be shown.</param>
    internal void Refresh(float scale, SKCanvas canvas)
    {
        if (_surface is null || scale != _scale)
            Begin(scale, canvas);
        var view = SKMatrix.CreateScaleTranslation(scale, scale, -_area.Left, -_area.Top);
        if (_surface is not null && _renderer!.DrawApart(this, view, _surface.Canvas, SKRectI.Create(_area.Width, _area.Height)))
            Redraw();
    }

    /// <summary>Finds how large its picture is.</summary>
    private void Begin(float scale, SKCanvas canvas)
    {
        Forget();
        _scale = scale;
        _renderer = new StageRenderer { BackColor = SKColors.Transparent };
        var room = SKRect.Inflate(SKRect.Create(Object.Width, Object.Height), Margin, Margin);
        var view = SKMatrix.CreateScale(scale, scale);
        _area = _renderer.FindApart(this, view, canvas, SKRectI.Ceiling(view.MapRect(room)));
        if (_area.IsEmpty)
            return;
        // So much new memory can take as long as what is painted there.
        var start = Stopwatch.GetTimestamp();
        var info = new SKImageInfo(_area.Width, _area.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        _surface = canvas.Context is GRContext card ? SKSurface.Create(card, false, info) : SKSurface.Create(info);
        _surface?.Canvas.Clear(SKColors.Transparent);
        PictureCache.TimeLeft -= Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private void Forget()
    {
        _surface?.Dispose();
        (_surface, _renderer) = (null, null);
    }
}
