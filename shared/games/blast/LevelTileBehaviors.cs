namespace Corvane;

/// <summary>The behaviours of all kinds of tiles that a level of the puzzle uses.</summary>
sealed class LevelTileBehaviors
{
    readonly ITileBehavior?[] _byId = new ITileBehavior?[BlastTile.IdCount];

    public LevelTileBehaviors(BlastLevelData level)
    {
        Level = level;
        foreach (var tile in level.GetTiles().Concat(level.GetObstacles()))
            _byId[(int)tile.fileId] = CreateBehavior(tile);
    }

    public BlastLevelData Level { get; }

    /// <summary>The behaviour of a kind of tile. Null for <see cref="FileId.None"/>, and for kinds that the level doesn't use.</summary>
    public ITileBehavior? this[FileId tile] => _byId[(int)tile];

    static ITileBehavior CreateBehavior(BlastTileData tile) => tile switch
    {
        BlastBoxObstacleTileData => new BoxObstacleBehavior(),
        BlastGardenBedTileData bed => new GardenBedBehavior(bed),
        // An obstacle without a case above would fall and disappear like an ordinary tile.
        _ => new TileBehavior(),
    };
}
