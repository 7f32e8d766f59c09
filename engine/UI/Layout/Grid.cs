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

    /// <summary>The number of rows. If null, it follows from the number of columns.</summary>
    public int? Rows { get; set => Set(ref field, value); }

    /// <summary>Whether the children are placed column by column. By default, they are placed row by row.</summary>
    public bool FillsColumnsFirst { get; set => Set(ref field, value); }

    /// <summary>Whether a last row with fewer children is aligned by <see cref="LayoutGroup.Align"/>. Otherwise its children stay in their columns.</summary>
    /// <remarks>Has no effect if the children are placed column by column.</remarks>
    public bool AlignsLastRow { get; set => Set(ref field, value); }

    private protected override NeededLength ContentWidth()
    {
        int count = Placed.Count;
        // Without a fixed number, all children fit into one column, but preferably stand side by side.
        int? columns = Columns ?? (Rows is { } rows ? Lines(count, rows) : null);
        return new(Length(columns ?? Math.Min(count, 1), CellSize.X, Gap.X), Length(columns ?? count, CellSize.X, Gap.X));
    }

    // The height isn't known yet, so this assumes that the children fill the width, even if they are placed column by column.
    private protected override NeededLength ContentHeight(float width) => NeededLength.Exactly(Length(Cells(width, null).Rows, CellSize.Y, Gap.Y));

    private protected override void Arrange(RectF inside)
    {
        var (columns, rows) = Cells(inside.Width, inside.Height);
        // The alignment ignores columns and rows without children.
        int used = Placed.Count;
        int wide = FillsColumnsFirst ? Lines(used, rows) : Math.Min(used, columns);
        int high = FillsColumnsFirst ? Math.Min(used, rows) : Lines(used, columns);
        var size = new Vector2(Length(wide, CellSize.X, Gap.X), Length(high, CellSize.Y, Gap.Y));
        var corner = inside.Min + (inside.Size - size) * Align;
        float lastRowShift = AlignsLastRow && !FillsColumnsFirst ? ShiftFor(emptyCells: wide * high - used) : 0;
        int i = 0;
        foreach (var child in Placed)
        {
            var (x, y) = FillsColumnsFirst ? (i / rows, i % rows) : (i % columns, i / columns);
            if (StartCorner.X > .5f)
                x = wide - 1 - x;
            if (StartCorner.Y > .5f)
                y = high - 1 - y;
            var position = corner + new Vector2(x, y) * (CellSize + Gap);
            bool isInLastRow = i / columns == high - 1;
            if (isInLastRow)
                position.X += lastRowShift;
            child.PlaceIn(new(position.X, position.Y, CellSize.X, CellSize.Y));
            i++;
        }
    }

    /// <summary>Returns how far the children of the last row move to the right, so that they are aligned.</summary>
    /// <param name="emptyCells">The number of cells that the row leaves empty, on the right or, if the row begins there, on the left.</param>
    float ShiftFor(int emptyCells) => emptyCells * (CellSize.X + Gap.X) * (StartCorner.X > .5f ? Align.X - 1 : Align.X);

    /// <summary>Returns the number of columns and rows, both at least 1 so that nothing is divided by zero.</summary>
    (int Columns, int Rows) Cells(float width, float? height)
    {
        int count = Math.Max(1, Placed.Count);
        if (Columns is { } columns)
            return (Math.Max(1, columns), Rows ?? Lines(count, columns));
        if (Rows is { } rows)
            return (Lines(count, rows), Math.Max(1, rows));
        if (FillsColumnsFirst && height is { } limit)
        {
            int fitting = Fitting(limit, CellSize.Y, Gap.Y);
            return (Lines(count, fitting), fitting);
        }
        int wide = Fitting(width, CellSize.X, Gap.X);
        return (wide, Lines(count, wide));
    }

    /// <summary>Returns how many rows or columns the children need.</summary>
    static int Lines(int count, int perLine) => (count + Math.Max(1, perLine) - 1) / Math.Max(1, perLine);

    static float Length(int cells, float size, float gap) => cells * size + Math.Max(0, cells - 1) * gap;

    // The tolerance is for rounding: a size that was computed for a number of cells must have space for all of them.
    static int Fitting(float length, float size, float gap) => size + gap <= 0 ? 1 : Math.Max(1, (int)((length + gap + .01f) / (size + gap)));
}
