namespace Corvane.World;

/// <summary>A kind of ground for the cells of the farm, such as a road. The files in <c>content/tiles</c> define all of them.</summary>
/// <remarks>The sprite of a tile can depend on its neighbours.</remarks>
public abstract class GameTile : DataAsset
{
    /// <summary>Whether the tile blocks its cell, so that nothing can be placed there.</summary>
    public bool unpassable;

    /// <summary>All sprites that the tile can show. They are loaded together with it.</summary>
    protected virtual IEnumerable<TileSprite> Sprites => [];

    public static async Task<GameTile> Load(string name)
    {
        var tile = await App.Assets.LoadAsync<GameTile>(name);
        await tile.Load();
        return tile;
    }

    /// <summary>Returns the sprite for a cell, or null to show nothing.</summary>
    public virtual TileSprite? GetTileData(Vector2Int position, GameTileMap map) => null;

    /// <summary>Updates all cells whose sprites change when this tile is placed in a cell or removed from it.</summary>
    public virtual void RefreshTile(Vector2Int position, GameTileMap map) => map.RefreshTile(position);

    protected virtual Task Load() => Task.WhenAll(Sprites.Select(sprite => sprite.Load()));
}
