namespace Corvane;

// Finds the best move, for developers and for simulations that measure the difficulty of levels.
public abstract partial class BlastLevel
{
    /// <summary>Returns the position of a tile whose removal helps the goals most. Null if no tile can be removed.</summary>
    /// <remarks>Chooses between equally good tiles with the profile's random numbers. So only requests and simulations may call this, not screens.</remarks>
    public Vector2Int? GetBestToRemove()
    {
        var needed = NeedGoals.ToArray();
        int?[] scores = new int?[field!.width * field.height];
        Vector2Int? first = null;
        var best = new List<Vector2Int>();
        int bestScore = 1;
        foreach (var (tile, position) in field.TilesAndPositions)
        {
            if (!CanRemove(tile, position))
                continue;
            first ??= position;
            if (scores[CellOf(position)] is not { } value)
            {
                var group = new List<Vector2Int>();
                field.CollectSameNeighbors(tile.Id, position, group);
                value = GetGoalGain(group, needed);
                foreach (var cell in group)
                    scores[CellOf(cell)] = value;
            }
            if (value < bestScore)
                continue;
            if (value > bestScore)
                best.Clear();
            bestScore = value;
            best.Add(position);
        }
        return best.Count > 0 ? best.Shuffle()[0] : first;

        int CellOf(Vector2Int position) => position.x + position.y * field.width;
    }

    /// <summary>Returns how much progress towards the given goals the player would make by removing a group of tiles.</summary>
    int GetGoalGain(List<Vector2Int> group, BlastGoal[] needed)
    {
        var piece = GetTileData(group[0]);
        int count = needed.Any(goal => goal.Is(piece)) ? group.Count : 0;
        if (group.Count > 1)
        {
            foreach (var cell in group)
                count += Count(goal => goal.Is(GetTileEffectData(cell)));
            foreach (var obstacle in FindObstaclesBeside(group))
                count += Count(goal => goal.Is(GetTileData(obstacle)));
        }
        return count * GetMultiplier(group);

        int Count(Func<BlastGoal, bool> counts) => needed.Count(counts);
    }
}
