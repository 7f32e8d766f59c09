namespace Corvane.Farm;

/// <summary>May forbid an entity to stand somewhere. Any component on the entity's object can.</summary>
public interface IEntityPlaceChecker
{
    /// <param name="position">Of its first cell.</param>
    bool OnCheckCanPlace(Vector2 position);
}

/// <summary>Finds places where entities may stand.</summary>
public static class EntityPlaceChecker
{
    public static bool CheckCanPlace(PlayerEntityBehaviour entity, Vector2 position)
    {
        foreach (var component in entity.Object.Components)
            if (component is IEntityPlaceChecker checker && !checker.OnCheckCanPlace(position))
                return false;
        return true;
    }

    /// <summary>Around where it is.</summary>
    /// <inheritdoc cref="TryFindPositionNear(PlayerEntityBehaviour, Vector2Int, int, out Vector2Int)"/>
    public static bool TryFindPositionNear(PlayerEntityBehaviour entity, int radius, out Vector2Int position) =>
        TryFindPositionNear(entity, MathUtils.Round(entity.position), radius, out position);

    /// <summary>The nearest place for its first cell.</summary>
    /// <param name="entity">What looks for a place.</param>
    /// <param name="target">Where it would like to stand.</param>
    /// <param name="radius">How far to look, in cells.</param>
    /// <param name="position">Where it is, when there is no place.</param>
    public static bool TryFindPositionNear(PlayerEntityBehaviour entity, Vector2Int target, int radius, out Vector2Int position)
    {
        position = MathUtils.Round(entity.position);
        int best = int.MaxValue;
        for (int x = target.x - radius; x < target.x + radius; x++)
            for (int y = target.y - radius; y < target.y + radius; y++)
            {
                int distance = (x - target.x) * (x - target.x) + (y - target.y) * (y - target.y);
                if (distance < best && CheckCanPlace(entity, new(x, y)))
                    (position, best) = (new(x, y), distance);
            }
        return best < int.MaxValue;
    }
}
