using System.Collections.Concurrent;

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
    static readonly ConcurrentDictionary<int, Vector2Int[]> Steps = [];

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
        foreach (var step in GetSteps(radius))
            if (CheckCanPlace(entity, (target + step).ToVector2()))
            {
                position = target + step;
                return true;
            }
        position = MathUtils.Round(entity.position);
        return false;
    }

    /// <summary>To all cells of a square, the nearest first; of those equally far, column by column.</summary>
    internal static Vector2Int[] GetSteps(int radius) => Steps.GetOrAdd(radius, static radius =>
        [.. new RectInt(-radius, -radius, 2 * radius, 2 * radius).Cells.OrderBy(step => step.x * step.x + step.y * step.y)]);
}
