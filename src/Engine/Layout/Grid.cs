namespace Bandwagon.Engine;

/// <summary>Children in cells of one size, row after row.</summary>
public sealed class Grid : Layout
{
    private Vector2 _cellSize = new(100, 100);
    private Vector2 _spacing;
    private int _columns;
    private int _rows;
    private bool _centresLastRow;

    public Vector2 CellSize { get => _cellSize; set => Set(ref _cellSize, value); }

    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Cells in a row; 0 for as many as there is room for. With <see cref="Align.Stretch"/> they become wider to fill the row.</summary>
    public int Columns { get => _columns; set => Set(ref _columns, value); }

    /// <summary>A fixed number of rows instead, as wide as it takes; 1 makes the row of a pager.</summary>
    public int Rows { get => _rows; set => Set(ref _rows, value); }

    /// <summary>Few cells in the last row stand in its middle, not at its beginning.</summary>
    public bool CentresLastRow { get => _centresLastRow; set => Set(ref _centresLastRow, value); }

    public override Vector2 Measure(Vector2 room)
    {
        var count = Placed().Count;
        if (count == 0)
            return Margins;
        var columns = ColumnsFor(count, room.X - Margins.X);
        var cells = new Vector2(Math.Min(columns, count), (count + columns - 1) / columns);
        return (cells * (_cellSize + _spacing)) - _spacing + Margins;
    }

    public override void Arrange(Vector2 size)
    {
        var children = Placed();
        var room = size.X - Margins.X;
        var columns = ColumnsFor(children.Count, room);
        var cell = _cellSize;
        if (Align == Align.Stretch)
            cell.X = (room - (_spacing.X * (columns - 1))) / columns;
        var step = cell + _spacing;
        var width = (Math.Min(columns, children.Count) * step.X) - _spacing.X;
        var left = Corner.X + Before(Align, MathF.Max(room - width, 0));
        var last = columns > 0 ? children.Count % columns : 0;
        var shift = _centresLastRow && last > 0 && children.Count > columns ? (columns - last) * step.X / 2 : 0;
        for (var i = 0; i < children.Count; i++)
        {
            var x = left + (i % columns * step.X) + (i < children.Count - last ? 0 : shift);
            children[i].Put(SKRect.Create(x, Corner.Y + (i / columns * step.Y), cell.X, cell.Y));
        }
    }

    private int ColumnsFor(int count, float room)
    {
        if (_rows > 0)
            return Math.Max((count + _rows - 1) / _rows, 1);
        return _columns > 0 ? _columns : Math.Max((int)((room + _spacing.X + 0.01f) / (_cellSize.X + _spacing.X)), 1);
    }
}
