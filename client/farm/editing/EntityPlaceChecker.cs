using System.Collections.Concurrent;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Decides whether an entity may stand at a position. If several components of the entity's object implement this, all of them must agree.</summary>
public interface IEntityPlaceChecker
{
    /// <summary>Returns whether the entity may stand at a position.</summary>
    /// <param name="position">The corner of the entity's area with the smallest coordinates, in farm cells.</param>
    bool OnCheckCanPlace(Vector2 position);
}

/// <summary>Finds free positions for entities on the farm.</summary>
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

    /// <summary>Finds the free position that is nearest to the entity's current one.</summary>
    /// <inheritdoc cref="TryFindPositionNear(PlayerEntityBehaviour, Vector2Int, int, out Vector2Int)"/>
    public static bool TryFindPositionNear(PlayerEntityBehaviour entity, int radius, out Vector2Int position) =>
        TryFindPositionNear(entity, MathUtils.Round(entity.position), radius, out position);

    /// <summary>Finds the free position that is nearest to a target. Positions are the corners with the smallest coordinates, in farm cells.</summary>
    /// <param name="position">The free position, or the entity's current one if there is none.</param>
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

    /// <summary>Finds the nearest free position where this entity and the others of the farm don't hide each other.</summary>
    /// <remarks>If there is none, finds the nearest free one where this entity is visible, otherwise the nearest free one.</remarks>
    /// <inheritdoc cref="TryFindPositionNear(PlayerEntityBehaviour, Vector2Int, int, out Vector2Int)"/>
    public static bool TryFindVisiblePositionNear(PlayerEntityBehaviour entity, Vector2Int target, int radius, out Vector2Int position)
    {
        Vector2Int? visible = null, free = null;
        foreach (var step in GetSteps(radius))
        {
            position = target + step;
            if (!CheckCanPlace(entity, position.ToVector2()))
                continue;
            free ??= position;
            if (IsHidden(entity, position.ToVector2()))
                continue;
            if (!HidesAnother(entity, position.ToVector2()))
                return true;
            visible ??= position;
        }
        position = visible ?? free ?? MathUtils.Round(entity.position);
        return free != null;
    }

    /// <summary>Returns whether the entity is hidden behind another one of the farm, or hides another one.</summary>
    public static bool IsInTheWay(PlayerEntityBehaviour entity) => IsHidden(entity, entity.position) || HidesAnother(entity, entity.position);

    /// <summary>Returns whether another entity of the farm would hide the centre of this one from the player. Crops don't hide other fields.</summary>
    static bool IsHidden(PlayerEntityBehaviour entity, Vector2 position) =>
        GameScenePlayerMap.Get()!.PlayerEntities.Any(other => other.HasCells && Hides(other, other.position, entity, position));

    static bool HidesAnother(PlayerEntityBehaviour entity, Vector2 position) =>
        GameScenePlayerMap.Get()!.PlayerEntities.Any(other => other.HasCells && Hides(entity, position, other, other.position));

    /// <summary>Returns whether an entity would hide the centre of another one, if both were at these positions.</summary>
    static bool Hides(PlayerEntityBehaviour front, Vector2 frontPosition, PlayerEntityBehaviour back, Vector2 backPosition)
    {
        // Crops are temporary, and a new field must stay in line with the others.
        if (front is FarmEntityBehaviour && back is FarmEntityBehaviour || front.View.Alive() is not { } view)
            return false;
        // The view in front may be elsewhere, and above the ground while the player moves it. Instead of the view, the ray moves by this distance.
        var offset = view.Object.WorldPosition - GetMiddle(front, frontPosition);
        return view.IsBoxHit(new(GetMiddle(back, backPosition) + new Vector3(0, back.Data.height / 2, 0) + offset, WorldCameraController.ToCamera));
    }

    /// <summary>Returns the middle of the ground that the entity would cover at a position, in world units.</summary>
    static Vector3 GetMiddle(PlayerEntityBehaviour entity, Vector2 position) =>
        FieldSpace.ToWorld(position + entity.RectInt.ToFloatRect().Size / 2);

    /// <summary>Returns the offsets from the centre of a square to all its cells, the nearest first. The radius is half the side length, in cells.</summary>
    internal static Vector2Int[] GetSteps(int radius) => Steps.GetOrAdd(radius, static radius =>
        [.. new RectInt(-radius, -radius, 2 * radius, 2 * radius).Cells.OrderBy(step => step.x * step.x + step.y * step.y)]);
}
