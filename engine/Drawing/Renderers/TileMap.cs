namespace Engine;

/// <summary>Flat models on the cells of a grid in the object's xz plane. They come from a function, so the map holds no second copy of the game's data.</summary>
public sealed class TileMap : Renderer
{
    readonly Dictionary<(int X, int Y), TileBlock> _blocks = [];
    (int X, int Y, int Width, int Height) _cells;

    /// <summary>Asked when a cell is first drawn and after <see cref="Refresh"/>. The model lies around the middle of the cell; null leaves it empty.</summary>
    public Func<int, int, Model?>? Source { get; set; }

    /// <summary>Along the object's x and z. Below 0 the cells run against them.</summary>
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

    private protected override Bounds OwnBounds => BoundsOf(_cells.X, _cells.Y, _cells.Width, _cells.Height);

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
                    queue.Add(this, mesh);
            }
    }

    internal override void Leave()
    {
        base.Leave();
        DropBlocks();
    }

    /// <summary>Tiles may reach over the edge of their cells by one cell.</summary>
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
