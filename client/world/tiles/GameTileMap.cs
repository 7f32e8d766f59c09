namespace Corvane.World;

/// <summary>The ground of a scene: a tile for each farm cell.</summary>
public sealed class GameTileMap : Component
{
    readonly Dictionary<Vector2Int, GameTile> _tiles = [];
    readonly TileMap _picture;

    public GameTileMap(RectInt cells)
    {
        _picture = new()
        {
            Cells = (cells.x, cells.y, cells.width, cells.height),
            // The z axis of the world runs in the opposite direction to the y axis of the farm.
            CellSize = new(1, -1),
            Source = (x, y) => GetTile(new(x, y))?.GetTileData(new(x, y), this)?.Model,
        };
        With = [_picture];
    }

    public GameTile? GetTile(Vector2Int position) => _tiles.GetValueOrDefault(position);

    /// <summary>Puts a tile into a cell, or empties the cell if the tile is null.</summary>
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

    /// <summary>Updates the sprites of a cell and of all cells up to <paramref name="radius"/> cells away.</summary>
    public void RefreshTile(Vector2Int position, int radius = 0) => _picture.Refresh(position.x, position.y, radius);
}
