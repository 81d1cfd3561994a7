namespace Bandwagon.Engine;

/// <summary>A picture of the game, of any origin, drawn into any box.</summary>
public abstract class Sprite
{
    /// <summary>Larger pictures aren't worth keeping.</summary>
    private const long MostBytes = 6 << 20;

    /// <summary>Pixels. Pictures that are much wider are kept in slices: of a backdrop for the widest windows, most see a quarter.</summary>
    private const int SliceWidth = 512;

    private static readonly SKSamplingOptions s_exact = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear);
    private static readonly SKPaint s_plain = new();

    /// <summary>So often the same dye must be asked for in a row until a picture in it is worth keeping: dyes that change all the time never are.</summary>
    private const int SteadyDye = 3;

    private SKColor _dye;
    private int _dyed;

    protected Sprite(string name, Vector2 size) => (Name, Size) = (name, size);

    public string Name { get; }

    /// <summary>Natural size in stage units.</summary>
    public Vector2 Size { get; }

    /// <summary>Keeps its corners at every size, so it needn't keep its proportions.</summary>
    public virtual bool Stretches => false;

    /// <summary>How far it paints out of its box: shadows.</summary>
    public virtual float Margin => 0;

    /// <summary>So far from the edges of its box nothing behind it can be seen any more.</summary>
    public virtual float Edge => float.PositiveInfinity;

    /// <summary>Name of what is shown instead on a control that is switched off; "" if it only turns grey.</summary>
    public virtual string Off => "";

    /// <summary>How far its face goes down when pressed.</summary>
    protected internal virtual float Sink => 0;

    /// <summary>A tint replaces its colour, as it does for plain shapes and glyphs; otherwise it dyes the picture.</summary>
    protected virtual bool IsPlain => false;

    /// <summary>
    /// Draws it. Pressed is 0 to 1, white leaves its colours as they are. Zoom tells how much of the canvas' scale is only a passing
    /// enlargement, for which no picture of its own is worth making.
    /// </summary>
    public void Draw(SKCanvas canvas, SKRect box, float pressed = 0, SKColor? tint = null, float zoom = 1)
    {
        var matrix = canvas.TotalMatrix;
        var scale = MathF.Sqrt((matrix.ScaleX * matrix.ScaleX) + (matrix.SkewY * matrix.SkewY));
        if (scale <= 0 || box.Width <= 0 || box.Height <= 0)
            return;
        var color = tint ?? SKColors.White;
        var exact = matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0 } && matrix.ScaleX == matrix.ScaleY && MathF.Abs(zoom - 1) < 0.001f;

        // On an upright canvas all edges are put on whole pixels: sharp, and fast to copy.
        canvas.Save();
        if (exact)
        {
            var pixels = SKRectI.Round(matrix.MapRect(box));
            canvas.ResetMatrix();
            canvas.Translate(pixels.Left, pixels.Top);
            DrawPixels(canvas, Math.Max(pixels.Width, 1), Math.Max(pixels.Height, 1), Even(scale), pressed, color, true);
        }
        else
        {
            scale = Even(scale / Math.Max(zoom, 0.001f) * Steady(zoom));
            var width = Math.Max((int)MathF.Round(box.Width * scale), 1);
            var height = Math.Max((int)MathF.Round(box.Height * scale), 1);
            canvas.Translate(box.Left, box.Top);
            canvas.Scale(box.Width / width, box.Height / height);
            DrawPixels(canvas, width, height, scale, pressed, color, false);
        }
        canvas.Restore();
    }

    /// <summary>Paints it as it is, in a box from (0, 0) to size.</summary>
    protected internal abstract void Paint(SKCanvas canvas, Vector2 size, float pressed);

    /// <summary>At this height, the distance from its left and right end behind which it looks the same all along; 0 if it has no such middle.</summary>
    protected virtual float CapAt(float height) => 0;

    /// <summary>Draws it without a kept picture, where that is faster; false if it isn't.</summary>
    protected virtual bool DrawQuickly(SKCanvas canvas, Vector2 size, float scale, SKColor tint) => false;

    /// <summary>Its picture in one size, to be used as a stencil.</summary>
    internal SKPicture Record(Vector2 size)
    {
        using var recorder = new SKPictureRecorder();
        Paint(recorder.BeginRecording(SKRect.Create(size.X, size.Y)), size, 0);
        return recorder.EndRecording();
    }

    /// <summary>Pictures are made for a few steps of enlargement only, so that growing makes no new one each frame.</summary>
    private static float Steady(float zoom) => zoom <= 1.25f ? 1 : zoom <= 2 ? 2 : 4;

    /// <summary>Without what calculating has left behind its last digits, or each frame of something that grows would paint its pictures anew.</summary>
    private static float Even(float scale) => MathF.Round(scale * 65536) / 65536;

    private static Picture Rasterise(PictureCache.Key key)
    {
        var margin = key.Sprite.MarginAt(key.Scale);
        var (left, width) = (Math.Max(key.Slice, 0) * SliceWidth, key.Width + (2 * margin));
        var info = new SKImageInfo(key.Slice < 0 ? width : Math.Min(SliceWidth, width - left), key.Height + (2 * margin), SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info) ?? throw new InvalidOperationException($"No picture of {info.Width} x {info.Height} can be made.");
        using var dye = key.Dye == SKColors.White ? null : key.Sprite.TintPaint(key.Dye);
        if (dye is not null)
            surface.Canvas.SaveLayer(dye);
        surface.Canvas.Translate(margin - left, margin);
        surface.Canvas.Scale(key.Scale);
        var sink = key.Sprite.Sink * key.Scale;
        var size = new Vector2(key.Width, key.Height) / key.Scale;
        try
        {
            key.Sprite.Paint(surface.Canvas, size, sink == 0 ? 0 : key.Sunk / sink);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"Sprite \"{key.Sprite.Name}\"");
            new MissingSprite(key.Sprite.Name).Paint(surface.Canvas, size, 0);
        }
        surface.Canvas.RestoreToCount(1);
        return new Picture(surface, key.Cap == 0 ? 0 : key.Cap + margin, key.IsExact);
    }

    /// <summary>Whether a picture in this colour is worth keeping: dyeing one each time it is drawn takes ten times as long as copying it.</summary>
    private bool IsSteady(SKColor tint)
    {
        var dye = tint.WithAlpha(255);
        if (dye == SKColors.White)
            return false;
        _dyed = dye == _dye ? _dyed + 1 : 1;
        _dye = dye;
        return _dyed >= SteadyDye;
    }

    /// <summary>Draws it on a canvas whose units are pixels of the picture.</summary>
    private void DrawPixels(SKCanvas canvas, int width, int height, float scale, float pressed, SKColor color, bool exact)
    {
        if (DrawQuickly(canvas, new Vector2(width, height), scale, color))
            return;
        var margin = MarginAt(scale);
        var cap = (int)MathF.Ceiling(CapAt(height / scale) * scale);
        var middle = (int)MathF.Ceiling(64 * scale);
        var drawn = (2 * cap) + middle;
        if (cap == 0 || width <= drawn)
            (cap, drawn) = (0, width);
        var key = new PictureCache.Key(this, drawn, height, cap, (int)MathF.Round(pressed * Sink * scale), scale, SKColors.White, -1, exact || cap == 0);
        if (exact && cap == 0 && width > 2 * SliceWidth)
        {
            canvas.Translate(-margin, -margin);
            DrawSlices(canvas, key, color);
            return;
        }
        if (4L * (drawn + (2 * margin)) * (height + (2 * margin)) > MostBytes)
        {
            using var layer = TintPaint(color);
            canvas.SaveLayer(layer);
            canvas.Scale(scale);
            Paint(canvas, new Vector2(width, height) / scale, pressed);
            canvas.Restore();
            return;
        }
        canvas.Translate(-margin, -margin);
        if (IsSteady(color) && key with { Dye = color.WithAlpha(255) } is var dyed && PictureCache.CanGet(dyed))
            (key, color) = (dyed, SKColors.White.WithAlpha(color.Alpha));
        using var paint = color == SKColors.White ? null : TintPaint(color);
        PictureCache.Get(key, Rasterise)?.Draw(canvas, width + (2 * margin), exact ? s_exact : s_smooth, paint ?? s_plain);
    }

    /// <summary>Draws those slices that can be seen.</summary>
    private void DrawSlices(SKCanvas canvas, PictureCache.Key whole, SKColor color)
    {
        using var paint = TintPaint(color);
        var margins = 2 * MarginAt(whole.Scale);
        for (var (slice, left) = (0, 0); left < whole.Width + margins; slice++, left += SliceWidth)
        {
            if (!canvas.QuickReject(SKRect.Create(left, 0, Math.Min(SliceWidth, whole.Width + margins - left), whole.Height + margins)))
                PictureCache.Get(whole with { Slice = slice }, Rasterise)?.DrawAt(canvas, left, paint);
        }
    }

    private int MarginAt(float scale) => (int)MathF.Ceiling(Margin * scale) + 1;

    private SKPaint TintPaint(SKColor color)
    {
        var full = color.WithAlpha(255);
        using var dye = full == SKColors.White ? null : SKColorFilter.CreateBlendMode(full, IsPlain ? SKBlendMode.SrcIn : SKBlendMode.Modulate);
        return new SKPaint { Color = SKColors.White.WithAlpha(color.Alpha), ColorFilter = dye };
    }
}
