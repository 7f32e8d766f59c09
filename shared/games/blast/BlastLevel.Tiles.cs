namespace Corvane;

// The tiles on the board, and how they behave.
public abstract partial class BlastLevel
{
    /// <summary>The behaviour of each kind of tile, by its id, and the level's record for which the behaviours were created.</summary>
    /// <remarks>A patch from the server can change the record. The behaviours are null for kinds of tiles that this level doesn't use.</remarks>
    (BlastLevelData? Of, ITileBehavior?[] ById) _behaviors;

    public bool AnyBoosters => data.GetBoosters().Any();

    public BlastTileData? GetTileData(BlastTile tile) => data.tiles![tile.Id];

    public BlastTileData? GetTileData(Vector2Int position) => GetTileData(GetTile(position));

    public BlastTileEffectData? GetTileEffectData(BlastTile tile) => tile.HasEffect ? data.effects?[tile.EffectId] : null;

    public BlastTileEffectData? GetTileEffectData(Vector2Int position) => GetTileEffectData(GetTile(position));

    /// <summary>Returns the positions of all tiles of class <typeparamref name="T"/>. If several kinds have this class, only the first is included.</summary>
    public Vector2Int[] GetTilePositions<T>() where T : BlastTileData =>
        data.tiles!.elements.OfType<T>().FirstOrDefault() is { } tile && field != null ? [.. field.GetTilePositions(tile)] : [];

    /// <summary>Returns the positions of all effects of class <typeparamref name="T"/>. If several kinds have this class, only the first is included.</summary>
    public Vector2Int[] GetEffectPositions<T>() where T : BlastTileEffectData =>
        data.effects!.elements.OfType<T>().FirstOrDefault() is { } effect && field != null ? [.. field.GetEffectPositions(effect)] : [];

    /// <summary>Returns the behaviour of a tile. Null for an empty cell, or for a tile that doesn't belong to this level.</summary>
    public ITileBehavior? GetTileBehavior(BlastTile tile)
    {
        if (_behaviors.Of != data)
            _behaviors = (data, CreateBehaviors());
        return _behaviors.ById[(int)tile.Id];
    }

    public ITileBehavior? GetTileBehavior(Vector2Int position) => GetTileBehavior(GetTile(position));

    /// <summary>Returns whether the tile in a cell can move. Also returns true for an empty cell.</summary>
    public bool CanMoveTile(Vector2Int position) => GetTileBehavior(position)?.CanMove ?? true;

    BlastTile GetTile(Vector2Int position) => field?.GetTile(position) ?? BlastTile.Empty;

    ITileBehavior?[] CreateBehaviors()
    {
        var behaviors = new ITileBehavior?[BlastTile.IdCount];
        foreach (var tile in data.GetTiles().Concat(data.GetObstacles()))
            behaviors[(int)tile.fileId] = tile switch
            {
                BlastBoxObstacleTileData => new BoxObstacleBehavior(),
                BlastGardenBedTileData bed => new GardenBedBehavior(bed),
                _ => new TileBehavior(),
            };
        return behaviors;
    }
}
