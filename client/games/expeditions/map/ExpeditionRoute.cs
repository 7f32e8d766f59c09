namespace Corvane.Games;

/// <summary>The route to the nearest of several entities on a map.</summary>
/// <param name="Targets">The nearest entities, sorted by distance.</param>
/// <param name="Path">The cells from the avatar to the first target, without the avatar's own cell. Obstacles may still block some of them.</param>
/// <param name="Obstacle">The obstacle that must be cleared first. Null if there is none, or if the first target isn't under clouds.</param>
public sealed record ExpeditionRoute(IReadOnlyList<ExpeditionEntityBehaviour> Targets, IReadOnlyList<Vector2Int> Path, ExpeditionObstacleBehaviour? Obstacle)
{
    /// <summary>The maximum number of <see cref="Targets"/>. With more, the player couldn't tell their signs apart.</summary>
    const int MostTargets = 5;

    /// <summary>The entities that get a sign: the targets and, if there is one, the obstacle.</summary>
    public IEnumerable<ExpeditionEntityBehaviour> Signs => Obstacle == null ? Targets : Targets.Append(Obstacle);

    /// <summary>Finds the route to the nearest of several entities.</summary>
    /// <param name="passSize">The minimum width of a path, in cells.</param>
    /// <param name="from">The avatar's cell.</param>
    /// <param name="things">The entities. The player needs only one of them.</param>
    /// <returns>Null if none of the entities is left on the map.</returns>
    public static ExpeditionRoute? Find(ExpeditionSceneGrid grid, int passSize, Vector2Int from, IEnumerable<ExpeditionEntityBehaviour> things)
    {
        var targets = ChooseTargets(from, things);
        if (targets is not [var nearest, ..])
            return null;
        var finder = new WidePathFinder(grid, passSize, from);
        var path = finder.FindPath(ExpeditionSceneGrid.GetWorldToCellPosition(nearest.Object.WorldPosition));
        // A discovered target has a free path, so nothing must be cleared for it.
        return new(targets, path, nearest.IsDiscovered ? null : finder.FindObstacle(path, targets));
    }

    /// <summary>Returns the nearest discovered entities. If all are under clouds, returns only one, which is enough to show the direction.</summary>
    static ExpeditionEntityBehaviour[] ChooseTargets(Vector2Int from, IEnumerable<ExpeditionEntityBehaviour> things)
    {
        var start = ExpeditionSceneGrid.GetCellCenter(from);
        ExpeditionEntityBehaviour[] sorted = [.. things.Where(thing => thing is { IsDestroyed: false, Spawned: true })
            .OrderBy(thing => Vector3.Distance(start, thing.Object.WorldPosition) * thing.Data.distanceCoef)];
        ExpeditionEntityBehaviour[] discovered = [.. sorted.Where(thing => thing.IsDiscovered).Take(MostTargets)];
        return discovered.Length > 0 ? discovered : [.. sorted.Take(1)];
    }
}
