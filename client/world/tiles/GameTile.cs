namespace Corvane.World;

/// <summary>What covers a cell of the ground. The files in <c>content/tiles</c> hold them all.</summary>
/// <remarks>It may look at its neighbours to know how it looks itself.</remarks>
public abstract class GameTile : DataAsset
{
    /// <summary>Nothing can stand on it.</summary>
    public bool unpassable;

    /// <summary>All pictures that it can show.</summary>
    protected virtual IEnumerable<TileSprite> Sprites => [];

    /// <summary>The tile with its pictures.</summary>
    public static async Task<GameTile> Load(string name)
    {
        var tile = await App.Assets.LoadAsync<GameTile>(name);
        await tile.Load();
        return tile;
    }

    /// <summary>What is seen of it at a place. Null for nothing.</summary>
    public virtual TileSprite? GetTileData(Vector2Int position, GameTileMap map) => null;

    /// <summary>It came to a place, or leaves it: shows all cells anew that look different now.</summary>
    public virtual void RefreshTile(Vector2Int position, GameTileMap map) => map.RefreshTile(position);

    protected virtual Task Load() => Task.WhenAll(Sprites.Select(sprite => sprite.Load()));
}
