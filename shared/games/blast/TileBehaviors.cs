namespace Corvane;

/// <summary>What the rules of the puzzle do with a kind of piece.</summary>
public interface ITileBehavior
{
    /// <summary>It falls, slides and is shuffled.</summary>
    bool CanMove { get; }

    /// <summary>A tap can take it.</summary>
    bool CanRemove { get; }

    /// <summary>The next hit collects it.</summary>
    bool CanCollect(BlastLevel level, Vector2Int tilePosition);

    /// <summary>It was hit.</summary>
    void ChangeState(BlastLevel level, Vector2Int tilePosition);

    /// <summary>What collecting it counts for the goals.</summary>
    int GetScoreCount();
}

/// <summary>Ordinary pieces and bonuses.</summary>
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
