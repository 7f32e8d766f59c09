namespace Engine;

/// <summary>Flat tiles on the cells of a grid in the object's xy plane. Tiles come from a function, so the map holds no second copy of the game's data.</summary>
public sealed class TileMap : Renderer
{
    readonly Dictionary<(int X, int Y), TileBlock> _blocks = [];
    (int X, int Y, int Width, int Height) _cells;

    /// <summary>Asked when a cell is first drawn and after <see cref="Refresh"/>. Null leaves the cell empty.</summary>
    public Func<int, int, Tile?>? Source { get; set; }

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

    /// <summary>Whole numbers are corners of cells, halves their middles.</summary>
    public Vector3 CellToWorld(float x, float y) => Object.ToWorld(new(x * CellSize.X, y * CellSize.Y, 0));

    public (int X, int Y) WorldToCell(Vector3 point)
    {
        var local = Object.ToLocal(point);
        return ((int)MathF.Floor(local.X / CellSize.X), (int)MathF.Floor(local.Y / CellSize.Y));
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
                foreach (var (texture, mesh) in block.Update(Source, CellSize))
                    queue.Add(this, mesh, texture);
            }
    }

    internal override void Leave()
    {
        base.Leave();
        DropBlocks();
    }

    /// <summary>Tiles may reach over the edge of their cells by one cell.</summary>
    Bounds BoundsOf(int x, int y, int width, int height) => width <= 0 || height <= 0
        ? Bounds.Empty
        : new(new(new Vector2(x - 1, y - 1) * CellSize, 0), new(new Vector2(x + width + 1, y + height + 1) * CellSize, 0));

    void DropBlocks()
    {
        foreach (var block in _blocks.Values)
            block.Dispose();
        _blocks.Clear();
    }
}
