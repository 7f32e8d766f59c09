/*
 * Keeps the goals that still fit and draws the others from what is left. Take and Draw share lists
 * that only shrink, so an instance serves for one Renew: a second would find its own tiles already
 * claimed.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the goals of a level at random, each for a different kind of tile. If no kind is left, the goal counts any tile.</summary>
sealed class BlastGoalChoice(BlastLevel level)
{
    readonly List<FileId> _tiles = [.. level.tiles];
    readonly List<BlastObstacleTileData> _obstacles = [.. level.data.GetObstacles()];
    readonly bool _hasEffects = level.data.GetEffects().Any();

    /// <summary>Replaces the goals that don't fit the level's configuration.</summary>
    public void Renew()
    {
        var wanted = level.data.goals;
        var slots = new BlastGoal?[wanted.Length];
        // Kept goals claim their kinds before anything is drawn, so no draw can repeat them. If
        // two goals name the same tile, the later one stays.
        for (int i = level.goals.Count - 1; i >= 0; i--)
            if (i < wanted.Length && level.goals[i].Type == wanted[i].type && Take(level.goals[i]))
                slots[i] = level.goals[i];
        level.goals.Clear();
        for (int i = 0; i < wanted.Length; i++)
            level.goals.Add(slots[i] ?? Draw(wanted[i].type));
    }

    /// <summary>
    /// Only tiles and garden beds are used up. The other types just need something to count.
    /// </summary>
    bool Take(BlastGoal goal) => goal.Type switch
    {
        BlastGoalType.RandomTile => _tiles.Remove(goal.Id),
        BlastGoalType.EliminateAnyObstacle => _obstacles.Count > 0,
        BlastGoalType.ClearAnyEffect => _hasEffects,
        BlastGoalType.GrowRandomItem => _obstacles.RemoveAll(obstacle => obstacle.fileId == goal.Id) > 0,
        _ => level.tiles.Count > 0,
    };

    BlastGoal Draw(BlastGoalType type)
    {
        var beds = _obstacles.OfType<BlastGardenBedTileData>().ToArray();
        // None is a valid draw, for types that ignore the id. Null means nothing fits.
        FileId? drawn = type switch
        {
            BlastGoalType.RandomTile when _tiles.Count > 0 => _tiles[RNG.Instance.To(_tiles.Count)],
            BlastGoalType.GrowRandomItem when beds.Length > 0 => beds[RNG.Instance.To(beds.Length)],
            BlastGoalType.EliminateAnyObstacle when _obstacles.Count > 0 => FileId.None,
            BlastGoalType.ClearAnyEffect when _hasEffects => FileId.None,
            _ => null,
        };
        // This type differs from the wanted one, unless that is AnyTile, so a later renewal draws
        // again.
        if (drawn is not { } id)
            return BlastGoal.AnyTile;
        var goal = new BlastGoal(id, type);
        Take(goal);
        return goal;
    }
}
