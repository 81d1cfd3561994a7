using System.Runtime.CompilerServices;

namespace Bandwagon.Engine;

/// <summary>
/// Puts thousands of small turned pictures together on one picture, which the stage's canvas then copies in one go:
/// one call to the drawing library for each of them would take ten times as long.
/// </summary>
internal sealed unsafe class ParticleCanvas
{
    /// <summary>Between two drawings it may be collected: megabytes, for a rain of coins now and then.</summary>
    private readonly WeakReference<uint[]> _spare = new([]);
    private uint[] _pixels = [];
    private SKRectI _area;

    /// <summary>Starts an empty picture for this part of the surface.</summary>
    public void Begin(SKRectI area)
    {
        _area = area;
        var size = area.Width * area.Height;
        if (!_spare.TryGetTarget(out _pixels!) || _pixels.Length < size)
            _spare.SetTarget(_pixels = GC.AllocateUninitializedArray<uint>(size * 3 / 2)); // A spreading cloud mustn't ask for a new one each frame.
        Array.Clear(_pixels, 0, size);
    }

    /// <summary>Stamps a square picture with its middle at (x, y), so many pixels large, narrowed to a share of its width and turned.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Stamp(uint[] picture, int side, float x, float y, float pixels, float width, float degrees, float alpha)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var half = pixels / 2;
        var (reachX, reachY) = ((MathF.Abs(cos * width) + MathF.Abs(sin)) * half, (MathF.Abs(sin * width) + MathF.Abs(cos)) * half);
        var left = Math.Max((int)(x - reachX), _area.Left);
        var right = Math.Min((int)(x + reachX) + 1, _area.Right);
        var top = Math.Max((int)(y - reachY), _area.Top);
        var bottom = Math.Min((int)(y + reachY) + 1, _area.Bottom);

        // How far one pixel to the right and one down lead in the picture, in 1/65536 of its pixels.
        var scale = side / pixels * 65536;
        var (uRight, vRight) = ((int)(cos * scale / width), (int)(-sin * scale));
        var (uDown, vDown) = ((int)(sin * scale / width), (int)(cos * scale));
        var opacity = (uint)(alpha * 256);
        fixed (uint* source = picture, target = _pixels)
        {
            for (var row = top; row < bottom; row++)
            {
                var (dx, dy) = (left + 0.5f - x, row + 0.5f - y);
                var u = (int)(((dx * uRight) + (dy * uDown)) + ((side - 1) * 32768f));
                var v = (int)(((dx * vRight) + (dy * vDown)) + ((side - 1) * 32768f));
                var to = target + ((row - _area.Top) * _area.Width) + (left - _area.Left);
                for (var column = left; column < right; column++, to++, u += uRight, v += vRight)
                {
                    var (across, down) = ((uint)(u >> 16), (uint)(v >> 16));
                    if (across >= (uint)(side - 1) || down >= (uint)(side - 1))
                        continue;
                    var from = source + (down * (uint)side) + across;
                    if ((from[0] | from[1] | from[side] | from[side + 1]) == 0)
                        continue;
                    var (shareX, shareY) = ((uint)(u >> 8) & 255, (uint)(v >> 8) & 255);
                    var color = Mix(Mix(from[0], from[1], shareX), Mix(from[side], from[side + 1], shareX), shareY);
                    if (opacity < 256)
                        color = Times(color, opacity);
                    *to = color >> 24 == 255 ? color : color + Times(*to, 256 - (color >> 24));
                }
            }
        }
    }

    public void DrawOn(SKCanvas canvas)
    {
        fixed (uint* first = _pixels)
        {
            using var image = SKImage.FromPixels(new SKImageInfo(_area.Width, _area.Height), (IntPtr)first, _area.Width * sizeof(uint));
            canvas.DrawImage(image, _area.Left, _area.Top, SKSamplingOptions.Default);
            canvas.Flush();
        }
        _pixels = [];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Mix(uint a, uint b, uint share) => a == b ? a : Times(a, 256 - share) + Times(b, share);

    /// <summary>All four channels times a share of 256.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Times(uint color, uint share) =>
        ((((color & 0xFF00FF) * share) >> 8) & 0xFF00FF) | ((((color >> 8) & 0xFF00FF) * share) & 0xFF00FF00);
}
