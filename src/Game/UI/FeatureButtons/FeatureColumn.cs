namespace Quillfen;

/// <summary>
/// Buttons below each other at the side where the column is anchored. More than fit make all of them smaller, down to what a thumb can hit; then the
/// column goes on beside itself, further in.
/// </summary>
public sealed class FeatureColumn : Layout
{
    const float LEAST_SCALE = 0.71f;

    /// <summary>The room of a button with its name.</summary>
    public Vector2 cellSize = new(90, 86);

    public override Vector2 Measure(Vector2 room) => cellSize;

    public override void Arrange(Vector2 size)
    {
        var buttons = Placed();
        var scale = Math.Clamp(size.Y / (Math.Max(buttons.Count, 1) * cellSize.Y), LEAST_SCALE, 1);
        var rows = Math.Max((int)(size.Y / scale / cellSize.Y + 0.01f), 1);
        for (var i = 0; i < buttons.Count; i++)
        {
            var (column, button) = (i / rows, buttons[i].Size);
            var left = Object.Pivot.X < 0.5f ? column * cellSize.X : size.X - (column + 1) * cellSize.X;
            buttons[i].Put(SKRect.Create(left + (cellSize.X - button.X) / 2, i % rows * cellSize.Y, button.X, button.Y));
        }
        Object.Scale = new(scale);
    }
}
