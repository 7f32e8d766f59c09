namespace Engine;

/// <summary>Places its children in a grid of cells that all have the same size.</summary>
public sealed class Grid : LayoutGroup
{
    public Vector2 CellSize { get; set => Set(ref field, value); }
    public Vector2 Gap { get; set => Set(ref field, value); }

    /// <summary>The corner in which the first child is placed: (0, 0) is the bottom left, (1, 1) the top right. By default the top left.</summary>
    public Vector2 StartCorner { get; set => Set(ref field, value); } = new(0, 1);

    /// <summary>The number of columns. If null, it follows from <see cref="Rows"/> or from the available space.</summary>
    public int? Columns { get; set => Set(ref field, value); }

    /// <summary>The number of rows. If null, it follows from <see cref="Columns"/> or from the available space.</summary>
    public int? Rows { get; set => Set(ref field, value); }

    /// <summary>Whether the children are placed column by column. By default, they are placed row by row.</summary>
    public bool FillsColumnsFirst { get; set => Set(ref field, value); }

    /// <summary>Whether a last row with fewer children is aligned by <see cref="LayoutGroup.Align"/>. Otherwise its children stay in their columns.</summary>
    /// <remarks>Has no effect if the children are placed column by column.</remarks>
    public bool AlignsLastRow { get; set => Set(ref field, value); }

    private protected override NeededLength ContentWidth()
    {
        int count = Placed.Count;
        int? fixedColumns = Columns ?? (Rows is { } rows ? LinesFor(count, rows) : null);
        if (fixedColumns is { } columns)
            return NeededLength.Exactly(WidthOf(columns));
        // All children fit into one column, but preferably stand side by side.
        return new(WidthOf(Math.Min(count, 1)), WidthOf(count));
    }

    // The height isn't known yet, so this assumes that the children fill the width, even if they are placed column by column.
    private protected override NeededLength ContentHeight(float width) => NeededLength.Exactly(HeightOf(CountCells(width, null).Rows));

    private protected override void Arrange(RectF inside)
    {
        var (columns, rows) = CountCells(inside.Width, inside.Height);
        // The alignment ignores columns and rows without children.
        int count = Placed.Count;
        int usedColumns = FillsColumnsFirst ? LinesFor(count, rows) : Math.Min(count, columns);
        int usedRows = FillsColumnsFirst ? Math.Min(count, rows) : LinesFor(count, columns);
        var corner = inside.Min + (inside.Size - new Vector2(WidthOf(usedColumns), HeightOf(usedRows))) * Align;
        float lastRowShift = AlignsLastRow && !FillsColumnsFirst ? ShiftFor(emptyCells: usedColumns * usedRows - count) : 0;
        int i = 0;
        foreach (var child in Placed)
        {
            // Counted from the start corner.
            var (column, row) = FillsColumnsFirst ? (i / rows, i % rows) : (i % columns, i / columns);
            float shift = row == usedRows - 1 ? lastRowShift : 0;
            // Counted from the bottom left, where the coordinates begin.
            int x = StartCorner.X > .5f ? usedColumns - 1 - column : column;
            int y = StartCorner.Y > .5f ? usedRows - 1 - row : row;
            var position = corner + new Vector2(x, y) * (CellSize + Gap);
            child.PlaceIn(new(position.X + shift, position.Y, CellSize.X, CellSize.Y));
            i++;
        }
    }

    /// <summary>Returns how far the children of the last row move to the right, so that they are aligned.</summary>
    /// <param name="emptyCells">The number of cells that the row leaves empty, on the right or, if the row begins there, on the left.</param>
    float ShiftFor(int emptyCells) => emptyCells * (CellSize.X + Gap.X) * (StartCorner.X > .5f ? Align.X - 1 : Align.X);

    /// <summary>Returns the number of columns and rows, both at least 1 so that nothing is divided by zero.</summary>
    /// <remarks>Fixed columns come first, then fixed rows. Without either, the available space decides.</remarks>
    /// <param name="width">The available width.</param>
    /// <param name="height">The available height, or null if it isn't known yet.</param>
    (int Columns, int Rows) CountCells(float width, float? height)
    {
        int count = Math.Max(1, Placed.Count);
        if (Columns is { } columns)
            return (Math.Max(1, columns), Math.Max(1, Rows ?? LinesFor(count, columns)));
        if (Rows is { } rows)
            return (LinesFor(count, rows), Math.Max(1, rows));
        if (FillsColumnsFirst && height is { } limit)
        {
            int fittingRows = CountFitting(limit, CellSize.Y, Gap.Y);
            return (LinesFor(count, fittingRows), fittingRows);
        }
        int fittingColumns = CountFitting(width, CellSize.X, Gap.X);
        return (fittingColumns, LinesFor(count, fittingColumns));
    }

    /// <summary>Returns how many rows the children need if each row has space for a number of them. Also works for columns.</summary>
    static int LinesFor(int count, int perLine) => (count + Math.Max(1, perLine) - 1) / Math.Max(1, perLine);

    float WidthOf(int columns) => columns * CellSize.X + Math.Max(0, columns - 1) * Gap.X;

    float HeightOf(int rows) => rows * CellSize.Y + Math.Max(0, rows - 1) * Gap.Y;

    /// <summary>Returns how many cells fit into a length, at least 1.</summary>
    static int CountFitting(float length, float cell, float gap)
    {
        // A length that was computed for a number of cells must have space for all of them, in spite of rounding errors.
        const float tolerance = .01f;
        return cell + gap <= 0 ? 1 : Math.Max(1, (int)((length + gap + tolerance) / (cell + gap)));
    }
}
