using Svg.Skia;
using Shim = ShimSkiaSharp;

namespace Bandwagon.Engine;

/// <summary>
/// Records a vector drawing with gradients of our own. Skia's would be computed anew for each pixel, and twice as slowly because the package asks for
/// dither: a sky as large as the window took longer than a frame.
/// </summary>
internal static class SvgRecorder
{
    /// <summary>The drawing, or null if there is nothing in it.</summary>
    public static SKPicture? Load(Stream stream)
    {
        using var svg = new SKSvg();
        svg.Load(stream);
        if (svg.Model is not { Commands: { } commands } drawing)
            return null;
        var model = svg.SkiaModel;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(model.ToSKRect(drawing.CullRect));
        foreach (var command in commands)
        {
            using var shader = command is Shim.DrawPathCanvasCommand { Paint.Shader: { } gradient } ? Shade(model, gradient) : null;
            if (shader is null)
                model.Draw(command, canvas, wireframe: false);
            else
                DrawShaded(canvas, model, (Shim.DrawPathCanvasCommand)command, shader);
        }
        return recorder.EndRecording();
    }

    private static void DrawShaded(SKCanvas canvas, SkiaModel model, Shim.DrawPathCanvasCommand command, SKShader shader)
    {
        using var paint = model.ToSKPaint(command.Paint)!.Clone();
        (paint.Shader, paint.IsDither) = (shader, false);
        canvas.DrawPath(model.ToSKPath(command.Path!), paint);
    }

    /// <summary>Null for what only Skia can do.</summary>
    private static SKShader? Shade(SkiaModel model, Shim.SKShader gradient)
    {
        switch (gradient)
        {
            case Shim.LinearGradientShader { Mode: Shim.SKShaderTileMode.Clamp, Colors: { } colors } line:
                using (var shades = Brush.Shades(ToColors(colors), line.ColorPos))
                {
                    var (way, step) = (new Vector2(line.End.X - line.Start.X, line.End.Y - line.Start.Y), 1f / shades.Height);
                    var across = new Vector2(way.Y, -way.X) / Math.Max(way.Length(), 1e-6f);
                    var place = new SKMatrix(across.X, way.X * step, line.Start.X, across.Y, way.Y * step, line.Start.Y, 0, 0, 1);
                    return ToShader(shades, SKFilterMode.Nearest, place, line.LocalMatrix);
                }
            case Shim.RadialGradientShader { Mode: Shim.SKShaderTileMode.Clamp, Colors: { } colors } round:
                using (var shades = Brush.RoundShades(ToColors(colors), round.ColorPos))
                {
                    var scale = 2 * round.Radius / shades.Width;
                    var place = SKMatrix.CreateScaleTranslation(scale, scale, round.Center.X - round.Radius, round.Center.Y - round.Radius);
                    return ToShader(shades, SKFilterMode.Linear, place, round.LocalMatrix);
                }
            default:
                return null;
        }

        SKShader ToShader(SKImage shades, SKFilterMode filter, SKMatrix place, Shim.SKMatrix? outer) => shades.ToShader(
            SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(filter), outer is { } matrix ? model.ToSKMatrix(matrix).PreConcat(place) : place);
    }

    private static SKColor[] ToColors(Shim.SKColorF[] colors) => [.. colors.Select(c => (SKColor)new SKColorF(c.Red, c.Green, c.Blue, c.Alpha))];
}
