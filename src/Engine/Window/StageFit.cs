namespace Bandwagon.Engine;

/// <summary>How much of the stage a window shows.</summary>
public static class StageFit
{
    /// <summary>A window that has nearly the room for three pages side by side draws all a little smaller, down to this: screens of 16:10 are such.</summary>
    private const float Smallest = 0.94f;

    /// <summary>What is always seen whole; the window may show more of it at the sides.</summary>
    public static Vector2 Page { get; } = new(540, 960);

    /// <summary>How many pages have room beside each other on a stage of this width.</summary>
    public static int PagesIn(float width) => (int)((width + 1) / Page.X);

    /// <summary>Size of the stage in a window of this size, in whatever unit.</summary>
    public static Vector2 Of(Vector2 window)
    {
        var stage = window / MathF.Min(window.X / Page.X, window.Y / Page.Y);
        var threePages = 3 * Page.X;
        return stage.X < threePages && stage.X >= threePages * Smallest ? stage * (threePages / stage.X) : stage;
    }
}
