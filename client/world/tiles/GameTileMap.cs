namespace Corvane.World;

/// <summary>The tiles of a scene's ground, by the cells of the farm.</summary>
public sealed class GameTileMap : Component
{
    readonly Dictionary<Vector2Int, GameTile> _tiles = [];
    readonly TileMap _picture;

    public GameTileMap(RectInt cells)
    {
        _picture = new()
        {
            Cells = (cells.x, cells.y, cells.width, cells.height),
            // The world's z runs against the farm's y.
            CellSize = new(1, -1),
            Source = (x, y) => GetTile(new(x, y))?.GetTileData(new(x, y), this)?.Model,
        };
        With = [_picture];
    }

    public GameTile? GetTile(Vector2Int position) => _tiles.GetValueOrDefault(position);

    /// <param name="position">A cell.</param>
    /// <param name="tile">Null leaves it bare.</param>
    public void SetTile(Vector2Int position, GameTile? tile)
    {
        var before = GetTile(position);
        if (tile == null)
            _tiles.Remove(position);
        else
            _tiles[position] = tile;
        before?.RefreshTile(position, this);
        if (tile != before)
            tile?.RefreshTile(position, this);
    }

    /// <summary>Asks the tile of that cell anew for its look, and those around it as far as the radius reaches.</summary>
    public void RefreshTile(Vector2Int position, int radius = 0) => _picture.Refresh(position.x, position.y, radius);
}
