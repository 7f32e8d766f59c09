namespace Corvane;

// Finds the configuration and the behaviour of tiles on the board. Cells outside the board count as empty.
public abstract partial class BlastLevel
{
    /// <summary>The behaviours of the level's tiles. Null until they are needed.</summary>
    LevelTileBehaviors? _tileBehaviors;

    /// <summary>Whether the player can create boosters in this level by removing large blocks of tiles.</summary>
    public bool AnyBoosters => data.GetBoosters().Any();

    /// <summary>Returns the configuration of a tile, or null for an empty cell.</summary>
    public BlastTileData? GetTileData(BlastTile tile) => data.tiles?[tile.Id];

    public BlastTileData? GetTileData(Vector2Int position) => GetTileData(GetTile(position));

    /// <summary>Returns the configuration of the effect in a cell, or null if the cell has none.</summary>
    public BlastTileEffectData? GetTileEffectData(BlastTile tile) => tile.HasEffect ? data.effects?[tile.EffectId] : null;

    public BlastTileEffectData? GetTileEffectData(Vector2Int position) => GetTileEffectData(GetTile(position));

    /// <summary>Returns the behaviour of a tile. Null for an empty cell, or for a tile that doesn't belong to this level.</summary>
    public ITileBehavior? GetTileBehavior(BlastTile tile)
    {
        // A patch from the server can replace the level's configuration.
        if (_tileBehaviors == null || _tileBehaviors.Level != data)
            _tileBehaviors = new(data);
        return _tileBehaviors[tile.Id];
    }

    public ITileBehavior? GetTileBehavior(Vector2Int position) => GetTileBehavior(GetTile(position));

    /// <summary>Returns whether the tile in a cell can move. Also returns true for an empty cell.</summary>
    public bool CanMoveTile(Vector2Int position) => GetTileBehavior(position)?.CanMove ?? true;

    BlastTile GetTile(Vector2Int position) => field?.GetTile(position) ?? BlastTile.Empty;
}
