namespace Engine;

/// <summary>A part of a <see cref="TileMap"/> with at most 16 x 16 cells. All its cells are drawn as one mesh.</summary>
sealed class TileBlock(int left, int bottom, int width, int height) : IDisposable
{
    public const int Size = 16;

    readonly Model?[] _tiles = new Model?[width * height];
    readonly bool[] _known = new bool[width * height];
    Mesh? _mesh;
    bool _isBuilt;

    /// <summary>Marks a rectangle of cells as outdated, so that the next <see cref="Update"/> requests their models again. Both corners are included.</summary>
    public void Forget(int fromX, int fromY, int toX, int toY)
    {
        for (int y = Math.Max(fromY, bottom); y <= Math.Min(toY, bottom + height - 1); y++)
            for (int x = Math.Max(fromX, left); x <= Math.Min(toX, left + width - 1); x++)
            {
                _known[(y - bottom) * width + x - left] = false;
                _isBuilt = false;
            }
    }

    /// <summary>Returns the mesh of the block. Builds it first if cells have changed.</summary>
    /// <returns>The mesh, or null if all cells are empty.</returns>
    public Mesh? Update(Func<int, int, Model?> source, Vector2 cellSize)
    {
        if (_isBuilt)
            return _mesh;
        _isBuilt = true;
        var pieces = new List<(Mesh, Vector3)>();
        for (int i = 0; i < _tiles.Length; i++)
        {
            int x = left + i % width, y = bottom + i / width;
            if (!_known[i])
            {
                // If the source fails for a cell, the cell stays empty until it is refreshed.
                _tiles[i] = null;
                Guard.Run(static call => call._tiles[call.i] = call.source(call.x, call.y), (_tiles, i, source, x, y));
                _known[i] = true;
            }
            if (_tiles[i] is not { } tile)
                continue;
            var middle = new Vector3((x + .5f) * cellSize.X, 0, (y + .5f) * cellSize.Y);
            foreach (var (mesh, at) in tile.Pieces)
                pieces.Add((mesh, middle + at));
        }
        Dispose();
        return _mesh = pieces.Count > 0 ? Mesh.Join("Tiles", pieces) : null;
    }

    public void Dispose() => _mesh?.Dispose();
}
