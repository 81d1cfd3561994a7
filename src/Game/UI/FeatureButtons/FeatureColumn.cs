namespace Quillfen;

/// <summary>
/// Buttons below each other at the side where the column is anchored. More than fit make all of them smaller, down to what a thumb can hit, then move them
/// closer together; then the column goes on beside itself, further in.
/// </summary>
public sealed class FeatureColumn : Layout
{
    const float LEAST_SCALE = 0.71f;

    /// <summary>Closer than that a name would touch the next button.</summary>
    const float LEAST_HEIGHT = 85;

    /// <summary>The room of a button with its name.</summary>
    public Vector2 cellSize = new(90, 92);

    int m_places;

    /// <summary>Leaves room for so many buttons, whether they are there or not.</summary>
    public int places { get => m_places; set => Set(ref m_places, value); }

    public override Vector2 Measure(Vector2 room) => cellSize;

    public override void Arrange(Vector2 size)
    {
        var buttons = Placed();
        var count = Math.Max(Math.Max(buttons.Count, places), 1);
        var scale = Math.Clamp(size.Y / (count * cellSize.Y), LEAST_SCALE, 1);
        var room = size.Y / scale;
        var height = Math.Clamp(room / count, LEAST_HEIGHT, cellSize.Y);
        var rows = Math.Max((int)(room / height + 0.01f), 1);
        for (var i = 0; i < buttons.Count; i++)
        {
            var (column, button) = (i / rows, buttons[i].Size);
            var left = Object.Pivot.X < 0.5f ? column * cellSize.X : size.X - (column + 1) * cellSize.X;
            buttons[i].Put(SKRect.Create(left + (cellSize.X - button.X) / 2, i % rows * height, button.X, button.Y));
        }
        Object.Scale = new(scale);
    }
}
