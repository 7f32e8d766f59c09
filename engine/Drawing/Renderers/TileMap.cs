namespace Engine;

/// <summary>Draws flat models on the cells of a grid, which lies in the object's xz plane. A function returns the model for each cell.</summary>
public sealed class TileMap : Renderer
{
    readonly Dictionary<(int X, int Y), TileBlock> _blocks = [];
    (int X, int Y, int Width, int Height) _cells;

    /// <summary>Returns the model for the cell at (x, y), or null for an empty cell. The model is placed in the middle of the cell.</summary>
    /// <remarks>Called when a cell is first drawn, and again after <see cref="Refresh"/>.</remarks>
    public Func<int, int, Model?>? Source { get; set; }

    /// <summary>The size of a cell along the object's x and z axes. With a negative size, the cells run against the axis.</summary>
    public Vector2 CellSize { get; set; } = Vector2.One;

    public (int X, int Y, int Width, int Height) Cells
    {
        get => _cells;
        set
        {
            if (_cells == value)
                return;
            _cells = value;
            DropBlocks();
            ForgetBounds();
        }
    }

    public void Refresh(int x, int y, int radius = 1)
    {
        foreach (var block in _blocks.Values)
            block.Forget(x - radius, y - radius, x + radius, y + radius);
    }

    public override Bounds Bounds => BoundsOf(_cells.X, _cells.Y, _cells.Width, _cells.Height);

    internal override void Collect(DrawQueue queue)
    {
        if (Source == null || _cells.Width <= 0 || _cells.Height <= 0)
            return;
        const int size = TileBlock.Size;
        int right = _cells.X + _cells.Width, top = _cells.Y + _cells.Height;
        for (int y = _cells.Y; y < top; y += size)
            for (int x = _cells.X; x < right; x += size)
            {
                int width = Math.Min(size, right - x), height = Math.Min(size, top - y);
                if (!queue.View.Frustum.Touches(BoundsOf(x, y, width, height).Transform(Object.LocalToWorld)))
                    continue;
                if (!_blocks.TryGetValue((x, y), out var block))
                    _blocks[(x, y)] = block = new(x, y, width, height);
                if (block.Update(Source, CellSize) is { } mesh)
                    queue.AddMesh(this, mesh);
            }
    }

    internal override void Leave()
    {
        base.Leave();
        DropBlocks();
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

    void DropBlocks()
    {
        foreach (var block in _blocks.Values)
            block.Dispose();
        _blocks.Clear();
    }
}
