namespace Corvane;

/// <summary>Defines how a kind of tile behaves on a puzzle board.</summary>
public interface ITileBehavior
{
    /// <summary>Whether the tile can fall, slide to the side and be shuffled.</summary>
    bool CanMove { get; }

    /// <summary>Whether a click can remove the tile.</summary>
    bool CanRemove { get; }

    /// <summary>Returns whether the next hit collects the tile.</summary>
    bool CanCollect(BlastLevel level, Vector2Int tilePosition);

    /// <summary>Changes the tile's state after a hit.</summary>
    void ChangeState(BlastLevel level, Vector2Int tilePosition);

    /// <summary>Returns the amount that collecting the tile adds to the goals.</summary>
    int GetScoreCount();
}

/// <summary>The behaviour of ordinary tiles and bonus tiles.</summary>
sealed class TileBehavior : ITileBehavior
{
    public bool CanMove => true;
    public bool CanRemove => true;

    public bool CanCollect(BlastLevel level, Vector2Int tilePosition) => true;

    public void ChangeState(BlastLevel level, Vector2Int tilePosition)
    {
    }

    public int GetScoreCount() => 1;
}

sealed class BoxObstacleBehavior : ITileBehavior
{
    public bool CanMove => false;
    public bool CanRemove => false;

    public bool CanCollect(BlastLevel level, Vector2Int tilePosition) => level.field![tilePosition].State == 0;

    public void ChangeState(BlastLevel level, Vector2Int tilePosition)
    {
        var box = level.field![tilePosition];
        if (box.State > 0)
            level.field[tilePosition] = box.WithState((byte)(box.State - 1));
    }

    public int GetScoreCount() => 1;
}

sealed class GardenBedBehavior(BlastGardenBedTileData bed) : ITileBehavior
{
    public bool CanMove => false;
    public bool CanRemove => false;

    public bool CanCollect(BlastLevel level, Vector2Int tilePosition) => level.field![tilePosition].State >= bed.states.Length - 1;

    public void ChangeState(BlastLevel level, Vector2Int tilePosition)
    {
        var tile = level.field![tilePosition];
        int next = tile.State + 1;
        level.field[tilePosition] = tile.WithState((byte)(next < bed.states.Length ? next : 0));
    }

    public int GetScoreCount() => bed.scoreCount;
}
