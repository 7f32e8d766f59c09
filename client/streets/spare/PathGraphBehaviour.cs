using Corvane.Farm;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds paths in scenes without streets. All people and vehicles use the same simple graph.</summary>
public sealed class PathGraphBehaviour : Component, IPathProvider
{
    ILookup<EntityBehaviour?, PathNode>? _nodesByEntity;

    public PathGraph graph { get; init; } = new();

    /// <summary>Returns the shortest path from a random node beside one entity to a random node beside the other one. Empty if there is none.</summary>
    public Task<IReadOnlyList<Vector3>> GetPath(MovableMoveType moveType, EntityBehaviour from, EntityBehaviour to) =>
        Task.FromResult<IReadOnlyList<Vector3>>([.. graph.FindPath(GetNode(from), GetNode(to)).Select(node => node.position)]);

    /// <summary>Returns the position of a random node beside an entity, or zero if there is none. The direction is always zero: nodes have none.</summary>
    public Vector3 GetPathPosition(MovableMoveType moveType, EntityBehaviour entity, out Vector3 pathDir)
    {
        pathDir = default;
        return GetNode(entity)?.position ?? default;
    }

    /// <summary>Returns a random node that is beside an entity and passes the test, or null if there is none.</summary>
    public PathNode? GetNode(EntityBehaviour entity, Func<PathNode, bool>? predicate = null)
    {
        PathNode[] nodes = [.. Init()[entity].Where(node => predicate == null || predicate(node))];
        return nodes.Length == 0 ? null : nodes.GetVornRandomElement();
    }

    /// <summary>Returns the nodes beside each entity. Finds them only the first time, so entities that are created later have none.</summary>
    ILookup<EntityBehaviour?, PathNode> Init() => _nodesByEntity ??= graph.nodes
        .Where(node => node.nearbyEntity != SceneId.None)
        .ToLookup(node => node.nearbyEntity.As<EntityBehaviour>());
}
