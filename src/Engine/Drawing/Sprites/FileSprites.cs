using System.Text;

namespace Bandwagon.Engine;

/// <summary>A vector drawing; its natural size is that of the drawing.</summary>
internal sealed class SvgSprite(string name, SKPicture picture) : Sprite(name, new Vector2(picture.CullRect.Width, picture.CullRect.Height))
{
    /// <summary>A drawing of a shape or two, such as a sky, is painted nearly as fast as a picture of it is copied; cuts and the like count too.</summary>
    private const int FewSteps = 5;

    private readonly bool _isSimple = picture.ApproximateOperationCount <= FewSteps;

    public static SvgSprite Load(string name, byte[] data) => new(name, SvgReader.Read(Encoding.UTF8.GetString(data)));

    protected override bool DrawQuickly(SKCanvas canvas, Vector2 size, float scale, SKColor tint)
    {
        if (!_isSimple || tint != SKColors.White)
            return false;
        canvas.ClipRect(SKRect.Create(size.X, size.Y));
        Paint(canvas, size, 0);
        return true;
    }

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        canvas.Scale(size.X / Size.X, size.Y / Size.Y);
        canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        canvas.DrawPicture(picture);
    }
}

/// <summary>A bitmap. With a border (left, top, right, bottom) its corners keep their size while the rest stretches.</summary>
internal sealed class BitmapSprite(string name, SKImage image, float[]? border) : Sprite(name, new Vector2(image.Width, image.Height))
{
    public override bool Stretches => border is not null;

    public static BitmapSprite Load(string name, byte[] data, float[]? border) =>
        new(name, SKImage.FromEncodedData(data)?.ToRasterImage(true) ?? throw new InvalidDataException("it is not a picture"), border);

    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        if (border is null)
        {
            canvas.DrawImage(image, SKRect.Create(size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return;
        }
        var inner = new SKRectI((int)border[0], (int)border[1], image.Width - (int)border[2], image.Height - (int)border[3]);
        canvas.DrawImageNinePatch(image, inner, SKRect.Create(size.X, size.Y), SKFilterMode.Linear);
    }
}

/// <summary>Stands for what is missing or broken, so that it is seen and the game goes on.</summary>
internal sealed class MissingSprite(string name) : Sprite(name, new Vector2(48))
{
    protected internal override void Paint(SKCanvas canvas, Vector2 size, float pressed)
    {
        using var fill = new SKPaint { IsAntialias = true, Color = SKColors.Magenta.WithAlpha(90) };
        using var line = new SKPaint { IsAntialias = true, Color = SKColors.Magenta, IsStroke = true, StrokeWidth = 2 };
        var box = SKRect.Create(1, 1, size.X - 2, size.Y - 2);
        canvas.DrawRect(box, fill);
        canvas.DrawRect(box, line);
        canvas.DrawLine(box.Left, box.Top, box.Right, box.Bottom, line);
        canvas.DrawLine(box.Left, box.Bottom, box.Right, box.Top, line);
    }
}
