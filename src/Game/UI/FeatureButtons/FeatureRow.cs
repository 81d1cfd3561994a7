namespace Quillfen;

/// <summary>Buttons side by side in the middle of their room. The more there are, the smaller they become.</summary>
public sealed class FeatureRow : Layout
{
    /// <summary>The room of a button with its name.</summary>
    public Vector2 cellSize = new(90, 92);

    public override Vector2 Measure(Vector2 room) => cellSize;

    public override void Arrange(Vector2 size)
    {
        var buttons = Placed();
        var left = (size.X - buttons.Count * cellSize.X) / 2;
        for (var i = 0; i < buttons.Count; i++)
        {
            var button = buttons[i].Size;
            buttons[i].Put(SKRect.Create(left + i * cellSize.X + (cellSize.X - button.X) / 2, (size.Y - cellSize.Y) / 2, button.X, button.Y));
        }
        Object.Scale = new(Math.Min(Math.Min(size.X / (Math.Max(buttons.Count, 1) * cellSize.X), size.Y / cellSize.Y), 1));
    }
}
