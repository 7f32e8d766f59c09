namespace Engine;

/// <summary>A square of cells of a <see cref="TileMap"/>, built into one mesh for each texture.</summary>
sealed class TileBlock(int left, int bottom, int width, int height) : IDisposable
{
    public const int Size = 16;

    readonly Tile?[] _tiles = new Tile?[width * height];
    readonly bool[] _known = new bool[width * height];
    readonly List<(Texture Texture, Mesh Mesh)> _meshes = [];
    bool _isBuilt;

    /// <summary>Cells from the first corner to the second, both included, are asked for again.</summary>
    public void Forget(int fromX, int fromY, int toX, int toY)
    {
        for (int y = Math.Max(fromY, bottom); y <= Math.Min(toY, bottom + height - 1); y++)
            for (int x = Math.Max(fromX, left); x <= Math.Min(toX, left + width - 1); x++)
            {
                _known[(y - bottom) * width + x - left] = false;
                _isBuilt = false;
            }
    }

    public List<(Texture Texture, Mesh Mesh)> Update(Func<int, int, Tile?> source, Vector2 cellSize)
    {
        if (_isBuilt)
            return _meshes;
        _isBuilt = true;
        for (int i = 0; i < _tiles.Length; i++)
        {
            if (_known[i])
                continue;
            // A cell whose tile can't be told stays empty until the next refresh.
            _tiles[i] = null;
            Guard.Run(static call => call._tiles[call.i] = call.source(call.x, call.y), (_tiles, i, source, x: left + i % width, y: bottom + i / width));
            _known[i] = true;
        }
        Dispose();
        foreach (var texture in _tiles.Where(tile => tile != null).Select(tile => tile!.Value.Sprite.Texture).Distinct())
            _meshes.Add((texture, Build(texture, cellSize)));
        return _meshes;
    }

    public void Dispose()
    {
        foreach (var (_, mesh) in _meshes)
            mesh.Dispose();
        _meshes.Clear();
    }

    Mesh Build(Texture texture, Vector2 cellSize)
    {
        List<Vector3> positions = [];
        List<Vector2> uvs = [];
        List<Color> colors = [];
        List<int> triangles = [];
        for (int i = 0; i < _tiles.Length; i++)
        {
            if (_tiles[i] is not { } tile || tile.Sprite.Texture != texture)
                continue;
            var middle = new Vector2(left + i % width + .5f, bottom + i / width + .5f) * cellSize;
            RectF place = tile.Sprite.PlaceInWorld(false), uv = tile.Sprite.UV;
            int first = positions.Count;
            foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(0, 1), new(1, 1), new(1, 0)])
            {
                var point = place.Min + corner * place.Size;
                positions.Add(new(middle + (tile.Shape is { } shape ? Vector2.Transform(point, shape) : point), 0));
                uvs.Add(uv.Min + corner * uv.Size);
                colors.Add(tile.Color);
            }
            triangles.AddRange(first, first + 1, first + 2, first, first + 2, first + 3);
        }
        var mesh = new Mesh("Tiles");
        mesh.SetPositions(positions.ToArray());
        mesh.SetUV(0, uvs.ToArray());
        mesh.SetColors(colors.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        return mesh;
    }
}
