namespace Bandwagon.Engine;

/// <summary>Sums on the stage's matrices. A picture needs thousands of them, and a call into Skia costs more than the sum.</summary>
internal static class Affine
{
    /// <summary>What own does, and then outer.</summary>
    public static SKMatrix Concat(in SKMatrix outer, in SKMatrix own) => new(
        (outer.ScaleX * own.ScaleX) + (outer.SkewX * own.SkewY),
        (outer.ScaleX * own.SkewX) + (outer.SkewX * own.ScaleY),
        (outer.ScaleX * own.TransX) + (outer.SkewX * own.TransY) + outer.TransX,
        (outer.SkewY * own.ScaleX) + (outer.ScaleY * own.SkewY),
        (outer.SkewY * own.SkewX) + (outer.ScaleY * own.ScaleY),
        (outer.SkewY * own.TransX) + (outer.ScaleY * own.TransY) + outer.TransY,
        0, 0, 1);

    /// <summary>The box around what a box becomes.</summary>
    public static SKRect Map(in SKMatrix matrix, SKRect box)
    {
        var (left, right) = Ends(matrix.ScaleX * box.Left, matrix.ScaleX * box.Right);
        var (top, bottom) = Ends(matrix.ScaleY * box.Top, matrix.ScaleY * box.Bottom);
        if (matrix.SkewX != 0 || matrix.SkewY != 0)
        {
            var (before, after) = Ends(matrix.SkewX * box.Top, matrix.SkewX * box.Bottom);
            (left, right) = (left + before, right + after);
            (before, after) = Ends(matrix.SkewY * box.Left, matrix.SkewY * box.Right);
            (top, bottom) = (top + before, bottom + after);
        }
        return new SKRect(left + matrix.TransX, top + matrix.TransY, right + matrix.TransX, bottom + matrix.TransY);
    }

    private static (float, float) Ends(float a, float b) => a < b ? (a, b) : (b, a);
}
