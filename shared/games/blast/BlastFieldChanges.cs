namespace Corvane;

/// <summary>The changes of a puzzle board after a move, for the client's animations.</summary>
/// <remarks>Falling tiles and new ones from above aren't listed, because they follow from the new state of the board.</remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class BlastFieldChanges
{
    /// <summary>The tiles that were removed from the board.</summary>
    public BlastTilePosition[] removedTiles = [];

    /// <summary>The garden beds (<see cref="BlastGardenBedTileData"/>) that were harvested.</summary>
    public BlastTilePosition[] grownTiles = [];

    /// <summary>The obstacles that were hit but are still on the board, with their new states.</summary>
    public BlastTilePosition[] affectedTiles = [];

    /// <summary>The tiles that have moved from the side into gaps below obstacles, in the order of their moves.</summary>
    public List<BlastTileReplacedInfo> replaced = [];

    /// <summary>Applies a move to the board: changes the obstacles that were hit, removes tiles and fills the gaps.</summary>
    internal static BlastFieldChanges ReplaceTiles(BlastLevel level, BlastHits hits)
    {
        foreach (var position in hits.Affected)
            level.GetTileBehavior(position)?.ChangeState(level, position);
        var changes = new BlastFieldChanges
        {
            removedTiles = Describe(hits.Removed),
            grownTiles = Describe(hits.Grown),
            affectedTiles = Describe(hits.Affected),
        };
        // This removes the tiles, so they must already be described.
        changes.replaced = BlastTileReplaceFinder.ReplaceRemoved(level, hits.Removed);
        return changes;

        BlastTilePosition[] Describe(List<Vector2Int> positions) =>
            [.. positions.Select(position => new BlastTilePosition(position, level.field![position].value))];
    }
}

/// <summary>A tile that has moved from the side into a gap below an obstacle.</summary>
/// <param name="position">The cell of the gap.</param>
/// <param name="pathPoints">The cells through which the tile has moved, beginning with the one where it started.</param>
/// <param name="isCreated">Whether the tile is new on the board.</param>
[SharedSerializable]
public readonly record struct BlastTileReplacedInfo(Vector2Int position, List<Vector2Int> pathPoints, bool isCreated);

/// <summary>The cells that a move affects.</summary>
sealed class BlastHits
{
    /// <summary>The cells whose tiles leave the board.</summary>
    public readonly List<Vector2Int> Removed = [];

    /// <summary>The garden beds (<see cref="BlastGardenBedTileData"/>) that are harvested. They are also listed in <see cref="Affected"/>.</summary>
    public readonly List<Vector2Int> Grown = [];

    /// <summary>The obstacles that are hit but stay on the board, including the harvested garden beds.</summary>
    public readonly List<Vector2Int> Affected = [];
}
