namespace Bandwagon.Engine;

/// <summary>A texture on a sheet of cells, flat and as large as its object at first. Its corners stand row by row, for whoever bends it.</summary>
public sealed class Sheet : MeshGraphic
{
    /// <summary>Cells across and down, known before it is created.</summary>
    public int Columns { get; set; } = 1;

    public int Rows { get; set; } = 1;

    protected internal override void OnCreate()
    {
        var corners = Enumerable.Range(0, (Columns + 1) * (Rows + 1)).Select(i => (Column: i % (Columns + 1), Row: i / (Columns + 1))).ToArray();
        TextureCoordinates = [.. corners.Select(c => new SKPoint((float)c.Column / Columns, (float)c.Row / Rows))];
        Vertices = [.. TextureCoordinates.Select(p => new SKPoint(p.X * Object.Size.X, p.Y * Object.Size.Y))];
        Triangles = [.. corners.Where(c => c.Column < Columns && c.Row < Rows).SelectMany(CellAt)];
    }

    private IEnumerable<ushort> CellAt((int Column, int Row) corner)
    {
        var upper = (corner.Row * (Columns + 1)) + corner.Column;
        var lower = upper + Columns + 1;
        return new[] { upper, upper + 1, lower, upper + 1, lower + 1, lower }.Select(i => (ushort)i);
    }
}
