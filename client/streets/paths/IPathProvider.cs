using Corvane.World;

namespace Corvane.Streets;

/// <summary>Knows the ways between the things of a scene.</summary>
public interface IPathProvider
{
    /// <summary>The points of the way in the world; none when no way leads there.</summary>
    Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to);

    /// <summary>Where somebody of that kind stands who has come to the entity.</summary>
    /// <param name="moveType">Who comes.</param>
    /// <param name="entity">To whom.</param>
    /// <param name="pathDir">The direction of the road there.</param>
    Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir);
}
