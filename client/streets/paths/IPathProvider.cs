using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds paths between the entities of a scene.</summary>
public interface IPathProvider
{
    /// <summary>Returns the points of a path, in the world. Empty if there is no path.</summary>
    Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to);

    /// <summary>Returns the position on the street at which paths to an entity end, in the world, and the direction of the road there.</summary>
    Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir);
}
