namespace Corvane.Tests;

/// <summary>Plays the tile puzzle like an average player, for whom the levels are tuned.</summary>
/// <remarks>
/// Notices only some of the groups, mostly large ones, and removes the one that helps the goals most. Thinks one move ahead only if no
/// group helps.
/// </remarks>
sealed class AveragePuzzlePlayer(BlastLevel level, Random random)
{
    /// <summary>If no group helps the goals, the player thinks one move ahead, but only for this number of randomly chosen groups.</summary>
    const int Patience = 9;

    /// <summary>The maximum number of shuffles in a row. If the board still has no group to remove, the level is faulty.</summary>
    const int MostShuffles = 10;

    /// <summary>The unfinished goals, with the number of missing tiles and a weight that is higher for rare tiles.</summary>
    (BlastGoal goal, int left, double weight)[] _open = [];

    /// <summary>Plays one round.</summary>
    /// <returns>Whether the player has won.</returns>
    public bool Play()
    {
        level.Start();
        for (int shuffles = 0; !level.CanComplete;)
        {
            if (level.moves < 1)
                return false;
            if (FindBonus() is { } bonus)
                Tap(bonus);
            else if (FindGroups(level.field!) is { Count: > 0 } groups)
            {
                var group = Choose(groups);
                Tap(group[random.Next(group.Count)]);
                shuffles = 0;
            }
            else
            {
                Assert.True(++shuffles <= MostShuffles, $"{level.data.name} has no group to remove after {MostShuffles} shuffles");
                level.ReshuffleField();
            }
        }
        return true;
    }

    void Tap(Vector2Int cell) => Assert.NotNull(level.RemoveTile(cell.x, cell.y, TransactionSource.BlastBonusReward));

    Vector2Int? FindBonus()
    {
        foreach (var (tile, position) in level.field!.TilesAndPositions)
            if (level.GetTileData(tile) is BlastBonusTileData)
                return position;
        return null;
    }

    List<List<Vector2Int>> FindGroups(BlastField field)
    {
        var groups = new List<List<Vector2Int>>();
        var seen = new HashSet<Vector2Int>();
        foreach (var (tile, position) in field.TilesAndPositions)
        {
            if (seen.Contains(position) || level.GetTileData(tile) is not BlastScoreTileData)
                continue;
            var group = new List<Vector2Int>();
            field.CollectSameNeighbors(tile.Id, position, group);
            seen.UnionWith(group);
            if (group.Count > 1)
                groups.Add(group);
        }
        return groups;
    }

    List<Vector2Int> Choose(List<List<Vector2Int>> groups)
    {
        var seen = groups.Where(group => random.NextDouble() < 0.3 + 0.1 * group.Count).ToArray();
        if (seen.Length == 0)
            seen = [groups[random.Next(groups.Count)]];
        if (random.NextDouble() < 0.05)
            return seen[random.Next(seen.Length)];

        random.Shuffle(seen);
        _open = [.. level.GetProgress().Where(goal => goal.score < goal.limit).Select(goal => (goal.goal, goal.limit - goal.score, goal.goal.Type switch
        {
            BlastGoalType.AnyTile => 1,
            BlastGoalType.RandomTile => 1.5,
            _ => 4,
        }))];
        var (best, value) = seen.Select(group => (group, value: Rate(level.field!, group))).MaxBy(rated => rated.value);
        return value > 0 ? best : seen.Take(Patience).MaxBy(RateWhatFollows)!;
    }

    /// <summary>Returns how much the removal of a group helps the unfinished goals. Rare tiles count more.</summary>
    double Rate(BlastField field, List<Vector2Int> group)
    {
        var piece = level.GetTileData(field[group[0]]);
        int effects = 0, factor = 1;
        foreach (var cell in group)
            if (level.GetTileEffectData(field[cell]) is { } effect)
            {
                effects++;
                factor = Math.Max(factor, (effect as BlastMultiplierBoosterData)?.multiplier ?? 1);
            }

        double sum = 0;
        foreach (var (goal, left, weight) in _open)
        {
            int gain = goal.IsEffectGoal ? effects : goal.Is(piece) ? group.Count * factor : 0;
            sum += Math.Min(gain, left) * weight;
            if (goal.Type is BlastGoalType.AnyTile or BlastGoalType.RandomTile)
                continue;
            foreach (var obstacle in FindObstacles(field, group))
                if (goal.Is(level.GetTileData(obstacle)) || goal.Is(level.GetTileEffectData(obstacle)))
                    sum += weight / (level.GetTileData(obstacle) is BlastBoxObstacleTileData ? 2 : 2.5);
        }
        return sum;
    }

    IEnumerable<BlastTile> FindObstacles(BlastField field, List<Vector2Int> group)
    {
        var seen = new HashSet<Vector2Int>();
        foreach (var cell in group)
            foreach (var offset in BlastField.neighbors)
                if (field.GetTile(cell + offset) is var tile && level.GetTileData(tile) is BlastObstacleTileData && seen.Add(cell + offset))
                    yield return tile;
    }

    /// <summary>Returns the rating of the best next move after a group is removed. New tiles aren't considered, since players can't foresee them.</summary>
    double RateWhatFollows(List<Vector2Int> group)
    {
        var field = new BlastField(level.field!.width, level.field.height);
        foreach (var (tile, position) in level.field.TilesAndPositions)
            field[position] = tile;
        foreach (var cell in group)
            field[cell] = BlastTile.Empty;
        foreach (int column in group.Select(cell => cell.x).Distinct())
            Fall(field, column);
        return FindGroups(field).Select(next => Rate(field, next)).DefaultIfEmpty(0).Max();
    }

    void Fall(BlastField field, int column)
    {
        int free = field.height - 1;
        for (int y = free; y >= 0; y--)
        {
            var tile = field[column, y];
            if (level.GetTileData(tile) is BlastObstacleTileData)
                free = y - 1;
            else if (!tile.IsEmpty)
            {
                (field[column, y], field[column, free]) = (field[column, y].WithPiece(BlastTile.Empty), field[column, free].WithPiece(tile));
                free--;
            }
        }
    }
}
