namespace Corvane;

/// <summary>
/// What a tap changed on a board, for those who show it. Pieces that fall, and new ones that come from above, follow from
/// the board as it is afterwards.
/// </summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class BlastFieldChanges
{
    /// <summary>What left the board.</summary>
    public BlastTilePosition[] removedTiles = [];

    /// <summary>Beds that were harvested.</summary>
    public BlastTilePosition[] grownTiles = [];

    /// <summary>Obstacles that were hit and stay, as they are now.</summary>
    public BlastTilePosition[] affectedTiles = [];

    /// <summary>Holes below obstacles that were filled from the side, in that order.</summary>
    public List<BlastTileReplacedInfo> replaced = [];

    /// <summary>Closes the holes that a hit leaves.</summary>
    internal static BlastFieldChanges ReplaceTiles(BlastLevel level, BlastHits hits)
    {
        foreach (var position in hits.Affected)
            level.GetTileBehavior(position)?.ChangeState(level, position);
        return new()
        {
            removedTiles = Describe(hits.Removed),
            grownTiles = Describe(hits.Grown),
            affectedTiles = Describe(hits.Affected),
            replaced = BlastTileReplaceFinder.ReplaceRemoved(level, hits.Removed),
        };

        BlastTilePosition[] Describe(List<Vector2Int> positions) =>
            [.. positions.Select(position => new BlastTilePosition(position, level.field![position].value))];
    }
}

/// <summary>A piece that came from the side.</summary>
/// <param name="position">The hole that it fills.</param>
/// <param name="pathPoints">The cells that it came through, the first one being where it was.</param>
/// <param name="isCreated">It wasn't on the board before.</param>
[SharedSerializable]
public readonly record struct BlastTileReplacedInfo(Vector2Int position, List<Vector2Int> pathPoints, bool isCreated);

/// <summary>Cells that a tap reaches.</summary>
sealed class BlastHits
{
    /// <summary>What lies there leaves the board.</summary>
    public readonly List<Vector2Int> Removed = [];

    /// <summary>Beds that are harvested. They are affected, too.</summary>
    public readonly List<Vector2Int> Grown = [];

    /// <summary>Obstacles that stay.</summary>
    public readonly List<Vector2Int> Affected = [];
}
