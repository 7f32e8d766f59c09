namespace Corvane;

// What lies on the board, and how it behaves.
public abstract partial class BlastLevel
{
    /// <summary>By the numbers of the pieces; those that this level doesn't use have none.</summary>
    ITileBehavior?[] _tileBehaviors = [];

    /// <summary>A patch can bring another configuration.</summary>
    BlastLevelData? _behaviorsOf;

    public bool AnyBoosters => data.GetBoosters().Any();

    public BlastTileData? GetTileData(BlastTile tile) => data.tiles![tile.Id];

    public BlastTileData? GetTileData(Vector2Int position) => GetTileData(GetTile(position));

    public BlastTileEffectData? GetTileEffectData(BlastTile tile) => tile.HasEffect ? data.effects?[tile.EffectId] : null;

    public BlastTileEffectData? GetTileEffectData(Vector2Int position) => GetTileEffectData(GetTile(position));

    /// <summary>Where pieces of the first such kind lie.</summary>
    public Vector2Int[] GetTilePositions<T>() where T : BlastTileData =>
        data.tiles!.elements.OfType<T>().FirstOrDefault() is { } tile && field != null ? [.. field.GetTilePositions(tile)] : [];

    /// <summary>Where the first such effect lies.</summary>
    public Vector2Int[] GetEffectPositions<T>() where T : BlastTileEffectData =>
        data.effects!.elements.OfType<T>().FirstOrDefault() is { } effect && field != null ? [.. field.GetEffectPositions(effect)] : [];

    /// <summary>None for a piece that doesn't belong to this level.</summary>
    public ITileBehavior? GetTileBehavior(BlastTile tile)
    {
        if (_behaviorsOf != data)
            (_behaviorsOf, _tileBehaviors) = (data, CreateBehaviors());
        return _tileBehaviors[(int)tile.Id];
    }

    public ITileBehavior? GetTileBehavior(Vector2Int position) => GetTileBehavior(GetTile(position));

    /// <summary>Also true for an empty cell.</summary>
    public bool CanMoveTile(Vector2Int position) => GetTileBehavior(position)?.CanMove ?? true;

    BlastTile GetTile(Vector2Int position) => field?.GetTile(position) ?? BlastTile.Empty;

    ITileBehavior?[] CreateBehaviors()
    {
        var behaviors = new ITileBehavior?[16];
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
