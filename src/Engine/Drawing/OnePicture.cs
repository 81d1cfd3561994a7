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

    /// <summary>Pixels that are emptied at once, and how long that may go on in a frame.</summary>
    private const int Strip = 64;
    private static readonly TimeSpan s_share = TimeSpan.FromMilliseconds(4);

    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear);

    /// <summary>The memory of the last picture, kept for the next one.</summary>
    private static SKSurface? s_spare;

    private StageRenderer? _renderer;
    private SKSurface? _surface;
    private SKRectI _area;
    private float _scale;
    private int _emptied;

    public override bool Covers(Vector2 point, Vector2 size) => false;

    public override SKRect Reach(Vector2 size) => _surface is null ? SKRect.Empty
        : new SKRect(_area.Left / _scale, _area.Top / _scale, _area.Right / _scale, _area.Bottom / _scale);

    public override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (_surface is null || _emptied < _area.Height)
            return;
        using var picture = _surface.Snapshot();
        using var paint = new SKPaint { Color = Color };
        canvas.DrawImage(picture, SKRect.Create(_area.Width, _area.Height), Reach(size), s_smooth, paint);
    }

    protected internal override void OnEnable() => Object.OnePicture = this;

    protected internal override void OnDisable()
    {
        Object.OnePicture = null;
        Forget();
    }

    internal static void ForgetSpare()
    {
        s_spare?.Dispose();
        s_spare = null;
    }

    /// <summary>Paints what changed since the last call.</summary>
    /// <param name="scale">Pixels in a stage unit.</param>
    /// <param name="canvas">Where it will be shown.</param>
    internal void Refresh(float scale, SKCanvas canvas)
    {
        if (_surface is null || scale != _scale)
            Begin(scale, canvas);
        if (_surface is null)
            return;
        var view = SKMatrix.CreateScaleTranslation(scale, scale, -_area.Left, -_area.Top);
        if (!IsEmptied(_surface.Canvas) || _renderer!.DrawApart(this, view, _surface.Canvas, SKRectI.Create(_area.Width, _area.Height)))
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
        var info = new SKImageInfo(_area.Width, _area.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        _surface = canvas.Context is GRContext card ? SKSurface.Create(card, false, info) : TakeSpare() ?? SKSurface.Create(info);
        _emptied = 0;
    }

    /// <summary>
    /// Whether it can be painted on in this frame. To touch so much new memory takes longer than a frame may, so that is done in several, and none of
    /// them paints.
    /// </summary>
    private bool IsEmptied(SKCanvas canvas)
    {
        if (_emptied >= _area.Height)
            return true;
        var hasTime = PictureCache.TimeLeft == double.PositiveInfinity;
        for (var start = Stopwatch.GetTimestamp(); _emptied < _area.Height && (hasTime || Stopwatch.GetElapsedTime(start) < s_share); _emptied += Strip)
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create(0, _emptied, _area.Width, Strip));
            canvas.Clear(SKColors.Transparent);
            canvas.Restore();
        }
        return hasTime;
    }

    private void Forget()
    {
        if (_surface is { Canvas.Context: null })
        {
            ForgetSpare();
            s_spare = _surface;
        }
        else
            _surface?.Dispose();
        (_surface, _renderer) = (null, null);
    }

    /// <summary>If it is large enough.</summary>
    private SKSurface? TakeSpare()
    {
        if (s_spare?.Canvas.DeviceClipBounds is not { } room || room.Width < _area.Width || room.Height < _area.Height)
            return null;
        var spare = s_spare;
        s_spare = null;
        return spare;
    }
}
