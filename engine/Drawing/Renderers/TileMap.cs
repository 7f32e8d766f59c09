namespace Engine;

/// <summary>Draws flat models on the cells of a grid, which lies in the object's xz plane. A function returns the model for each cell.</summary>
/// <remarks>The cells are drawn in blocks, each as one mesh. A block is created when the camera first sees it.</remarks>
public sealed class TileMap : Renderer
{
    /// <summary>The blocks that were seen so far, by their first cell.</summary>
    readonly Dictionary<(int X, int Y), TileBlock> _blocks = [];

    /// <summary>Returns the model for the cell at (x, y), or null for an empty cell. The model is placed in the middle of the cell.</summary>
    /// <remarks>Called when a cell is first drawn, and again after <see cref="Refresh"/> or after the map was disabled.</remarks>
    public required Func<int, int, Model?> Source { get; init; }

    /// <summary>The size of a cell along the object's x and z axes. With a negative size, the cells run against the axis.</summary>
    public Vector2 CellSize { get; init; } = Vector2.One;

    /// <summary>The part of the grid that is drawn: its first cell, and the number of cells in each direction.</summary>
    public (int X, int Y, int Width, int Height) Cells { get; init; }

    public override Bounds Bounds => BoundsOf(Cells.X, Cells.Y, Cells.Width, Cells.Height);

    /// <summary>Requests the models of a cell and its neighbours again, the next time they are drawn.</summary>
    /// <param name="radius">The number of neighbours in each direction, also diagonally. 0 refreshes only the cell itself.</param>
    public void Refresh(int x, int y, int radius = 1)
    {
        foreach (var block in _blocks.Values)
            block.Forget(x - radius, y - radius, x + radius, y + radius);
    }

    internal override void Collect(DrawQueue queue)
    {
        const int size = TileBlock.Size;
        int right = Cells.X + Cells.Width, top = Cells.Y + Cells.Height;
        for (int y = Cells.Y; y < top; y += size)
            for (int x = Cells.X; x < right; x += size)
            {
                int width = Math.Min(size, right - x), height = Math.Min(size, top - y);
                bool isVisible = queue.View.Frustum.Touches(BoundsOf(x, y, width, height).Transform(Object.LocalToWorld));
                if (isVisible && GetBlock(x, y, width, height).Update(Source, CellSize) is { } mesh)
                    queue.AddMesh(this, mesh);
            }
    }

    internal override void Leave()
    {
        base.Leave();
        foreach (var block in _blocks.Values)
            block.Dispose();
        _blocks.Clear();
    }

    /// <summary>Returns the block that begins at the given cell. Creates it at the first use.</summary>
    TileBlock GetBlock(int x, int y, int width, int height)
    {
        if (!_blocks.TryGetValue((x, y), out var block))
            _blocks[(x, y)] = block = new(x, y, width, height);
        return block;
    }

    /// <summary>Returns the box around some cells. It is larger by one cell on each side, because models may be larger than their cell.</summary>
    Bounds BoundsOf(int x, int y, int width, int height)
    {
        if (width <= 0 || height <= 0)
            return Bounds.Empty;
        Vector2 first = new Vector2(x - 1, y - 1) * CellSize, last = new Vector2(x + width + 1, y + height + 1) * CellSize;
        Vector2 min = Vector2.Min(first, last), max = Vector2.Max(first, last);
        return new(new(min.X, 0, min.Y), new(max.X, 0, max.Y));
    }
}
