namespace Corvane;

// Finds the best move, for developers and for simulations that measure the difficulty of levels.
public abstract partial class BlastLevel
{
    /// <summary>Returns the position of a tile whose removal helps the goals most. Null if no tile can be removed.</summary>
    /// <remarks>Chooses between equally good tiles with the profile's random numbers. So only requests and simulations may call this, not screens.</remarks>
    public Vector2Int? GetBestToRemove()
    {
        var removable = GetRemovableTiles();
        if (removable.Count == 0)
            return null;
        int best = removable.Max(tile => tile.Gain);
        if (best == 0)
            return removable[0].Position; // No tile helps directly, but removing any can bring useful ones together.
        return removable.Where(tile => tile.Gain == best).Select(tile => tile.Position).ToList().Shuffle()[0];
    }

    /// <summary>Returns the positions of all tiles that can be removed, each with the progress that this brings towards the open goals.</summary>
    List<(Vector2Int Position, int Gain)> GetRemovableTiles()
    {
        var needed = NeedGoals.ToArray();
        var removable = new List<(Vector2Int, int)>();
        // All tiles of a group bring the same progress, so it is calculated only once.
        var gains = new Dictionary<Vector2Int, int>();
        foreach (var (tile, position) in field!.TilesAndPositions)
        {
            if (!CanRemove(tile, position))
                continue;
            if (!gains.TryGetValue(position, out int gain))
            {
                var group = new List<Vector2Int>();
                field.CollectSameNeighbors(tile.Id, position, group);
                gain = GetGoalGain(group, needed);
                foreach (var cell in group)
                    gains[cell] = gain;
            }
            removable.Add((position, gain));
        }
        return removable;
    }

    /// <summary>Estimates how much the removal of a group would add to the scores of the given goals.</summary>
    int GetGoalGain(List<Vector2Int> group, BlastGoal[] needed)
    {
        var piece = GetTileData(group[0]);
        int count = needed.Any(goal => goal.Is(piece)) ? group.Count : 0;
        // A single tile is a bonus tile. Its removal doesn't hit the obstacles around it, and the effect in its cell, such as a bubble, counts for no goal.
        if (group.Count > 1)
        {
            foreach (var cell in group)
                count += needed.Count(goal => goal.Is(GetTileEffectData(cell)));
            foreach (var obstacle in FindObstaclesBeside(group))
                count += needed.Count(goal => goal.Is(GetTileData(obstacle)));
        }
        return count * GetMultiplier(group);
    }
}
